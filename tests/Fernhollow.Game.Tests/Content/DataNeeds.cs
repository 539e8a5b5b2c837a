using Fernhollow.Foundation.Consent;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Model.Trade;
using Fernhollow.Server.Content;

namespace Fernhollow.Game.Tests.Content;

/// <summary>The families of content whose names the game forms from the rows of its data and the members of its enumerations.</summary>
internal sealed class DataNeeds(GameData data)
{
    private const string Elements = "MainElementsAtlas";

    private static readonly string[] CustomerAnimations =
        ["idle_loop", "idle_ready", "walk", "walk_happy", "walk_angry", "happy", "angry", "happy_popup", "dance"];

    private static readonly RewardType[] RewardsWithTooltip =
    [
        RewardType.ProductUnlock, RewardType.Garden, RewardType.Seeds, RewardType.Trophy, RewardType.Avatar, RewardType.DecorationPart,
        RewardType.ParkExtension,
    ];

    private static readonly TutorialStep[] StepsWithoutLesson =
    [
        TutorialStep.Store, TutorialStep.Research, TutorialStep.Market, TutorialStep.Friends, TutorialStep.Museum, TutorialStep.Contracts,
        TutorialStep.Highscores, TutorialStep.Donation, TutorialStep.PremiumShop, TutorialStep.Park,
    ];

    private readonly FernConfigData _config = data.Config;

    public IEnumerable<Need> All =>
    [
        .. Need.All(ContentKind.Text, [.. GardenTexts, .. QuestTexts, .. ShopTexts, .. data.Offers.Values.SelectMany(TextsOf)]),
        .. Need.All(ContentKind.Text, EnumerationTexts),
        .. Need.All(ContentKind.Sprite, [.. GardenSprites, .. OtherSprites]),
        .. Figures,
        .. Need.All(ContentKind.Sound, Sounds),
    ];

    private IEnumerable<string> GardenTexts =>
    [
        .. _config.Products.Keys.Select(id => $"productName_{id}"),
        .. _config.Herbs.Keys.Select(id => $"HerbName_{id}"),
        .. _config.Biomes.Values.Select(biome => biome.Name),
        .. _config.Biomes.Values.Where(biome => biome.UnlockedByQuestId is not null).Select(biome => $"BiomeHouse_Entry_{biome.Name}"),
        .. _config.Events.Keys.Select(id => $"EventName{id}"),
        .. Pests.SelectMany(id => (string[])
            [$"Header_Information_{id}", $"Description_InformationData_{id}", $"Description_InformationData_{id}_Expired"]),
        .. _config.CustomerSkins.Values.Where(skin => skin.IsNormalCustomer).Select(skin => $"Customer_Greeting_{skin.Skin}"),
    ];

    private IEnumerable<string> QuestTexts =>
    [
        .. _config.Levels.Keys.Select(level => $"TitleLevel{level}"),
        .. _config.QuestLines.Keys.Select(DataQuestLine.NameKey),
        .. _config.Quests.Values.Concat<DataQuestBase>(_config.DailyQuests.Values)
            .SelectMany(quest => (string[])[quest.NameKey, quest.TextKey]),
        .. _config.FeatureUnlock.Values.Where(rule => rule.ShowInRewards)
            .Select(rule => $"RewardEntry_Tooltip_FeatureUnlock_{rule.Feature}"),
    ];

    private IEnumerable<string> ShopTexts =>
    [
        .. _config.Currencies.Keys.Select(id => $"RewardEntry_Tooltip_Currency_{id}"),
        .. _config.CurrencyExchange.Values.Select(row => row.TargetCurrency).Append(CurrencyIds.Premium).Select(id => $"CurrencyName_{id}"),
        .. _config.UpgradeCards.Values.Select(card => $"CardName_{card.Name}"),
        .. _config.ShopCategories.Values.Where(tab => !tab.HideInOverview).Select(tab => $"ShopCategory_{tab.Name}"),
        .. _config.PaymentPackages.Values.Where(package => data.Offers.Values.All(offer => offer.PaymentPackage != package.Id))
            .Select(package => package.PackageName),
        .. _config.PremiumOfferTrigger.Values.Where(trigger => trigger.CurrencyExchangeId is not null).SelectMany(trigger => (string[])
            [$"BankOffer{trigger.CurrencyExchangeId}", $"BankOffer{trigger.CurrencyExchangeId}_SpeechBubble"]),
        .. Offers(_config.PremiumOfferTrigger.Values.Select(row => row.OfferId))
            .SelectMany(name => (string[])
                [$"PremiumOffer_{name}_SpeechBubble", $"PremiumOffer_Headline_{name}", $"PremiumOffer_Description_{name}"]),
        .. Offers(_config.PremiumOfferBlockers.Values.Select(row => row.PremiumOfferId)).Select(name => $"PremiumOffer_Headline_{name}"),
        .. Offers(_config.FreePremiumOffers.Values.Select(row => row.OfferId))
            .SelectMany(name => (string[])[$"FreeOffer_Headline_{name}", $"FreeOffer_{name}_SpeechBubble"]),
        .. Offers([_config.AbsenceBonusOfferId])
            .SelectMany(name => (string[])[$"AbsenceOffer_Greeting_{name}", $"PremiumOffer_Headline_{name}"]),
    ];

    private static IEnumerable<string> EnumerationTexts =>
    [
        .. Enum.GetNames<CurrenciesEnum>()
            .SelectMany(name => (string[])[$"Header_NotEnough_{name}", $"Description_NotEnough_{name}", $"Button_GoTo_{name}"]),
        .. RewardsWithTooltip.Select(kind => $"RewardEntry_Tooltip_{kind}"),
        .. Enum.GetValues<TutorialStep>().Except(StepsWithoutLesson).Select(step => $"QuestBubble_Tutorial_{step}"),
        .. Enum.GetNames<ConsentType>().Select(purpose => $"Consent_{purpose}"),
        .. Enum.GetNames<NotificationTypes>().Select(kind => $"settings_pushnotification_{kind}"),
        .. Enumerable.Range(0, 6).Select(stars => $"Description_Rating_{stars}Star"),
        .. typeof(Foundation.Portal.PortalLanguageEntry).GetProperties().Select(text => $"Portal_{text.Name}"),
    ];

    private IEnumerable<string> GardenSprites =>
    [
        .. _config.Products.Values.SelectMany(product => (string[])
        [
            $"ProductAtlas/Icon_{product.ProductName}",
            $"{Elements}/icon_{product.Id}",
            .. Enumerable.Range(1, 3).Select(stage => $"Garden_{_config.Biomes[product.Biome].Name}/{product.ProductName}_0{stage}"),
        ]),
        .. _config.Biomes.Values.Select(biome => biome.Name).SelectMany(name => (string[])
            [$"BiomeAtlas/Icon_Biome_{name}", $"Scenery/{name}", $"Garden_{name}/Ground_{name}", $"Garden_{name}/GroundDry_{name}"]),
        .. _config.Events.Keys.Select(id => $"ProductAtlas/Event{id}"),
        .. _config.Events.Values.Where(blocker => blocker.PriceCalculation != PriceCalculationType.Offer).Select(blocker => blocker.Id)
            .SelectMany(id => (string[])
                [$"GardenHelperAtlas/GardenHelper_{id}", $"GardenHelperAtlas/GardenHelper_{id}_all", $"{Elements}/icon_{id}_shield"]),
        .. Pests.Select(id => $"{Elements}/icon_{id}_on"),
        .. _config.Herbs.Values.Select(herb => $"ProductAtlas/Icon_{herb.Name}"),
        .. _config.DropTypes.Values.Select(drop => $"ProductAtlas/{drop.Icon}"),
        .. _config.Honeys.Values.Select(honey => $"HoneyAtlas/Icon_Honey_{_config.Products[honey.ProductId].ProductName}"),
        .. _config.MonsterPlants.Values
            .Select(plant => $"MonsterPlantsIconAtlas/Icon_Monsterpflanzen_{_config.Products[plant.ProductId].ProductName}"),
    ];

    private IEnumerable<string> OtherSprites =>
    [
        .. _config.Currencies.Keys.Concat([CurrencyIds.Experience, CurrencyIds.GuildPoints, CurrencyIds.GuildMemberSlots])
            .Select(id => $"{Elements}/icon_{id}"),
        .. _config.Icons.Values.Select(icon => $"{icon.SpriteAtlasName}/{icon.FileName}"),
        .. _config.Avatars.Values.SelectMany(avatar => (string[])[avatar.AvatarImage, avatar.BorderImage, avatar.BackgroundImage])
            .Select(name => $"AvatarAtlas/{name}"),
        .. _config.CustomerSkins.Values.Select(skin => $"CustomerAtlas/{skin.CustomerImage}"),
        .. _config.FeatureUnlock.Values.Select(rule => $"IconAtlas/Feature_{rule.Feature}"),
        .. Enum.GetNames<NoticePicture>().Select(picture => $"Notices/{picture.ToLowerInvariant()}"),
    ];

    private IEnumerable<Need> Figures =>
    [
        .. _config.CustomerSkins.Values.SelectMany(row => FigureOf("Customer", row.Skin, CustomerAnimations)),
        .. _config.NPCs.Values.SelectMany(row => FigureOf(row.File, row.SkinName, row.AnimationName, "talk", "happy")),
        .. _config.BuffAnimations.Values.SelectMany(row => FigureOf("Helper", row.SkinName, row.AnimationName)),
        .. _config.Animations.Values.SelectMany(row =>
            FigureOf("Helper", row.SkinName, row.Use, row.UsePremium, row.Walk, row.WalkPremium, row.WalkBack, row.WalkBackPremium)),
    ];

    private static IEnumerable<string> Sounds =>
    [
        .. Enum.GetNames<SoundName>(),
        .. Enum.GetNames<SoundNameElf>(),
        .. Enum.GetNames<SoundNameCustomer>(),
        .. Enum.GetNames<SoundNameDwarf>(),
        .. Enum.GetNames<SoundNameBGM>().Skip(1).SelectMany(theme => (string[])[theme, $"{theme}Layer", $"{theme}Elf"]),
    ];

    /// <summary>The blockers against which there is a protection.</summary>
    private IEnumerable<int> Pests => _config.Events.Values.Where(row => !string.IsNullOrEmpty(row.PremiumOfferId)).Select(row => row.Id);

    private static IEnumerable<Need> FigureOf(string rig, string skin, params string[] animations) =>
        [new(ContentKind.Skin, $"{rig}/{skin}"), .. Need.All(ContentKind.Animation, animations.Select(name => $"{rig}/{name}"))];

    private IEnumerable<string> Offers(IEnumerable<string?> ids) =>
        ids.OfType<string>().Where(id => id != "").Select(id => data.Offers[id].Name);

    private IEnumerable<string> TextsOf(PremiumOffer offer)
    {
        string[] goods = [.. offer.Products.SelectMany(TextsOf)];
        var name = $"PremiumOffer_{offer.Name}";
        return _config.ShopStyles[offer.Style].Name switch
        {
            _ when offer.IsIn(ShopCategory.DailyLoginBonus) => goods,
            _ when offer.IsIn(ShopCategory.OfferCalendar) => [.. goods, name],
            ShopStyle.Booster => [.. goods, name],
            ShopStyle.FreeBooster => [.. goods, name, $"{name}_Description"],
            ShopStyle.Special => [.. goods, name, $"{name}_SpecialContent"],
            _ => [.. goods, name, $"PremiumOffer_Description_{offer.Name}"],
        };
    }

    private static IEnumerable<string> TextsOf(PremiumProduct product) =>
    [
        $"PremiumOffer_{product.Name}",
        $"PremiumOffer_Description_{product.Type}",
        .. product.Entries.Select(entry => product.Type switch
        {
            PremiumProductType.Currencies => $"Description_Currencies_{Enum.Parse<CurrenciesEnum>(entry)}",
            PremiumProductType.AccountUpgrades or PremiumProductType.GardenEvents => $"Description_{product.Type}_{entry}",
            _ => $"Description_{product.Type}",
        }),
        .. product.Entries.Where(_ => product.Type == PremiumProductType.AccountUpgrades)
            .SelectMany(upgrade => (string[])[upgrade, $"PremiumOffer_{upgrade}"]),
    ];
}
