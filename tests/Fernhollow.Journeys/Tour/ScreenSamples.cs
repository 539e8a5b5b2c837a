/*
 * Supplies the popup data with which a screen can be opened outside its usual course. For reads
 * the type of the screen's Data property and searches the samples of garden and shop, town, park
 * and guild for the first that fits. The samples are built from the running game's configuration,
 * user, customers and offers, so a game must have been started before For is called. Offer and
 * Special look up premium offers by name for several of them.
 */
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Community.People.Highscores;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Guild.Bank;
using Fernhollow.Game.Guild.Board;
using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Guild.Joining;
using Fernhollow.Game.Guild.Management;
using Fernhollow.Game.Guild.Members;
using Fernhollow.Game.Guild.Quests;
using Fernhollow.Game.Guild.Talk;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Services.CrossPromotion;
using Fernhollow.Game.Services.News;
using Fernhollow.Game.Trade.Balloon;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Quests;
using Fernhollow.Model.Trade;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Journeys.Tour;

/// <summary>Something for each screen to show to the player of the <see cref="LateProfile"/>.</summary>
internal static class ScreenSamples
{
    /// <summary>
    /// Used for the ordinary event samples; the monster event screen gets a field of its own in
    /// For.
    /// </summary>
    public const int StonyField = 0;
    public const FeatureType Unbuilt = FeatureType.BiomeHouse;

    /// <summary>
    /// Looked up by Offer, so it must match the name of an offer exactly.
    /// </summary>
    public const string HeldOffer = "GuardBundle";

    /// <summary>
    /// Serves as a key of Config.Products and as the item of market and guild samples, so a product
    /// with this id has to be configured.
    /// </summary>
    private const int Carrot = 1;
    /// <summary>
    /// Fills plain texts and translation keys alike, wherever a sample needs some wording.
    /// </summary>
    private const string Text = "fff_text";

    /// <summary>
    /// A screen without a Data property needs nothing and gets null. The screens named here come
    /// before the search because they share their data type with other screens and would get the
    /// wrong example, such as the Conductor instead of the DwarfTrio. In the search a sample of a
    /// derived type fits as well, and the first one wins, so order matters. If none fits, a public
    /// constructor without parameters is tried; if there is none either, the exception names the
    /// screen and the type to add.
    /// </summary>
    public static IPopupData? For(Type screen) => screen.GetProperty("Data")?.PropertyType switch
    {
        null => null,
        _ when screen == typeof(UISpecialQuestDetail) => new QuestDetailPopupData
        {
            QuestId = Config.LicenseQuestId,
            QuestLineId = Config.SnailQuestLine,
            SpecialQuestType = SpecialQuestType.Snail,
        },
        _ when screen == typeof(UITripleDwarfInformation) => Special("DwarfTrio"),
        _ when screen == typeof(UIMonsterEventPopUp) => new EventPopupData(FieldBlockedState.BlockedStone, LateProfile.StonyMonsterField, BlockerKey: 1),
        var data => OfGardenAndShop().Concat(OfTown()).Concat(OfPark()).Concat(OfGuild()).FirstOrDefault(data.IsInstanceOfType)
            ?? (IPopupData?)data.GetConstructor([])?.Invoke([])
            ?? throw new InvalidOperationException($"{screen.Name} needs an example of its {data.Name} in {nameof(ScreenSamples)}."),
    };

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// Falls back to the last configured contest when none is running now, so that contest screens
    /// can be shown on any day.
    /// </summary>
    private static DataParkContest Contest => Config.ActiveContest(Time.UtcNow) ?? Config.ParkContest.Values.Last();

    /// <summary>
    /// The whole list is built on each call, even if its first entry fits. One entry that cannot be
    /// made, for example for want of an offer, therefore fails every screen that gets as far as the
    /// search.
    /// </summary>
    private static IEnumerable<IPopupData> OfGardenAndShop()
    {
        // The bundle and the booster are shared by several samples; the time lies an hour ahead,
        // so that the event to be skipped is not over yet.
        var (bundle, booster, soon) = (Offer(HeldOffer), Offer("GoldBooster"), Time.UtcNow.AddHours(1));
        // The daily login takes seven offers, named Day1 to Day7. Each customer adds two samples,
        // of which For only ever returns the first of a type; without customers there are none,
        // and For goes on to the constructor.
        return
        [
            new ErrorTextPopupData { ErrorText = Text },
            new InfoTextPopupData { TranslationKey = Text },
            new EventPopupData(FieldBlockedState.BlockedStone, StonyField, BlockerKey: 1),
            new SkipEventPopupData(FieldBlockedState.BlockedStone, StonyField, soon),
            new GardenSelectionPopUpData(GardenType.Normal),
            new Game.Garden.Overview.GardenIdData(GardenRules.FirstGarden, GardenType.Normal),
            new GardenIconSelectionData(new UISetGarden()),
            new BuyGardenPopupData { GardenType = GardenType.Normal, IsShowAll = true },
            new ProductSelectionPopupData { SelectionType = ProductSelectionType.Product },
            new SummerrainPopUpData(SummerrainType.Normal),
            new UpgradeStorageData { Id = Carrot },
            new StoreDetailPopupData { ProductId = Carrot },
            new LastSeedsPopupData(Config.Products[Carrot]),
            new BoosterPopupData(booster),
            OpenBoosterPopupData.Of(booster, [new() { Currencies = new() { [CurrencyIds.Money] = 100 } }]),
            new DailyLoginPopupData(Enumerable.Range(1, 7).ToDictionary(day => day, day => Offer($"Day{day}")), 0, default),
            new BoughtSelectionPopupData(new InventoryItem(bundle.Id, 1), bundle),
            new InventoryItemPopupData(bundle.Id, default),
            PaymentPopupData.Pending,
            new PaymentRewardPopupData(bundle, 0),
            new LocalStorePopupData(new Product(new("gems", ProductType.Consumable), 1, "1", "EUR", "Gems", "Gems"), () => { }),
            new PassInfoPopupData(Text, Text, Text, []),
            new PremiumProductPreviewPopupData(bundle.Products, 1, bundle.Name),
            new ProductInformationPopupData(Offer("Vip")),
            new DwarfOfferPopupData(Offer("Absence")),
            new PremiumOfferTriggerPopupData(Config.PremiumOfferTrigger.Values.First()),
            new LevelupPopupData { DataLevel = Config.Levels[GameManager.User.Level] },
            new QuestDetailPopupData { QuestId = LateProfile.Quest, QuestLineId = 1 },
            new FakeVideoPopupData(null, ""),
            new FernNewsPopUpData([new()]),
            new SimplePopupData { HeaderTranslationTag = Text, DescriptionTranslationTag = Text, PriceCurrency = CurrencyIds.Money },
            .. CustomerManager.Instance.Customer.Values.Select(customer => new CustomerPopupData(customer)),
            .. CustomerManager.Instance.Customer.Values.Select(customer => new CustomerRewardPopupData(customer)),
        ];
    }

    /// <summary>
    /// Runs lazily, unlike the garden and park lists: it stops at the sample that fits, so a later
    /// one that cannot be made does no harm to the earlier ones.
    /// </summary>
    private static IEnumerable<IPopupData> OfTown()
    {
        var (user, level) = (GameManager.User, Config.RaceTrackLevels.Values.First());
        // The offer comes from somebody other than the player, since it is to be shown as one to
        // buy.
        var seller = new UserData { UserName = LateProfile.MateName };
        var offer = new MarketOffer { ItemId = Carrot, ItemAmount = 20, PriceAmount = 3, UserData = seller };
        yield return new DonationPopupData { Feature = Unbuilt };
        // The achievements of one group are the steps of one achievement, so the first group is
        // passed as a whole.
        yield return new AchievementInformationPopUpData([.. Config.Achievements.Values.GroupBy(step => step.AchievementGroup).First()]);
        // Gives every badge type a count of 1, so that none is missing from the dictionary.
        yield return new BadgeInfoPopUpData(user.UserName, Enum.GetValues<BadgeType>().ToDictionary(badge => badge, _ => 1));
        yield return new MuseumPopupData(user.Id);
        yield return new ShowcasePopupData(new("", Config.PlayerTrophies.Keys.First(), Time.UtcNow, Slot: 0));
        yield return new HighscorePopupData(HighscoreType.Experience);
        yield return new ChatPopupData(new Person(Conversation.System, "", 0));
        yield return new UserSelectionPopupData(UserSelectionType.NewMessage, _ => { });
        yield return new MarketPopUpData(UIMarket.SearchTab);
        yield return new MarketOfferPopupData(offer);
        // Bought in full: the amount equals the 20 that the offer holds.
        yield return new MarketOfferBoughtPopUpData(offer.Item, AmountBought: 20, HasBoughtRequestedAmount: true);
        // The track is looked up from the level, so that the two belong together.
        yield return new SnailRacePopupData(Config.RaceTracks[level.TrackId], level);
        yield return new SnailRaceFinishPopUpData(Distance: 40, SCReward: 100, XPReward: 10) { IsWon = true, SnailId = 1 };
        yield return new SnailProductionFinishPopUpData(DropReward: 5, IsNewHighscore: true);
        yield return new MedicineSelectionPopupData();
        yield return new PairGameRewardsData(Config.Pairs.Values.First());
        // Starts now and ends in an hour, which leaves production time to be skipped.
        yield return new SkipMedicineProductionPopupData(new(1) { MedicineId = 1, Start = Time.UtcNow, End = Time.UtcNow.AddHours(1) });
        // The example for any screen with this data type, except for the one that For treats
        // apart.
        yield return Special("Conductor");
        yield return new PremiumDwarfPopUpData(PremiumDwarfType.Conductor);
        yield return new FullscreenPopUpData(Time.UtcNow, Time.UtcNow.AddDays(2), "#74b843", Texture: null, IsEnd: true);
        yield return new CrossPromotionPopupData([], _ => { }, () => { });
        // This sample needs the city itself. While the city is not shown it is left out, and For
        // falls through to the constructor or the exception.
        if (UICity.Shown is { } city)
        {
            yield return new MajorCustomerPopUpData(city.BalloonIsLanded, city);
        }
    }

    /// <summary>
    /// Built as a whole on each call, like the garden list. Should the decoration not be found, its
    /// entry is null, which fits no type and is passed over.
    /// </summary>
    private static IEnumerable<IPopupData> OfPark() =>
    [
        ParkPiece.Find(ParkDecorationType.decoration, ParkRules.FirstDecoration)!,
        new BuyExtensionPopupData(Config.ParkExtension.Values.First(land => land.IsBuyable).Id),
        new ContestInformationPopUpData(Contest),
        new ContestNewsPopUpData { Contest = Contest },
        new ParkNamingPopupData(new() { Id = ParkRules.FirstPark }, () => { }),
    ];

    /// <summary>
    /// Lazy like the town samples. The quest and the need are shared, so the donation and the quest
    /// screen show the same demand of 60 pieces.
    /// </summary>
    private static IEnumerable<IPopupData> OfGuild()
    {
        var (quest, need) = (Config.GuildQuests.Keys.First(), new NeededData(NeededType.Product, Carrot, amount: 60, sprite: null));
        yield return new GuildBankDonationPopupData(CurrencyIds.Money);
        yield return new GuildDonationPopupData(need, Progress: 0, _ => { });
        // Takes the last contest that has begun, whether or not it is over; if all of them lie
        // ahead, Last throws.
        yield return new GuildContestOverviewPopupData(Config.GuildContests.Values.Last(contest => contest.Start <= Time.UtcNow).Id);
        yield return new UiGuildMemberCurrencyPopupData(Offer("FriendPackage"));
        yield return new GuildApplicationData(OwnGuild);
        yield return new GuildEditColorPopupData((_, _) => { });
        yield return new GuildEditRankPopupData(new() { Name = "new_rank", Icon = 3 }, IsNew: true);
        // Is given the module's own method, whereas the other guild samples with a callback get
        // one that does nothing.
        yield return new GuildEditPopupData(Game.Guild.SubModule_Guild.Instance.EditGuildName, OwnGuild.Name);
        yield return new GuildLogoCreationPopupData(_ => { });
        yield return new GuildQuestPopupData(new() { ConfigId = quest }, need);
        yield return new GuildRewardPopupData(quest, Share: []);
        yield return new GuildChatPopupData(OwnGuild.Name, OwnGuild.Logo);
        // The last member of the list, which must not be empty.
        yield return new GuildEditMemberPopupData(Guilds.GuildMembers[^1]);
    }

    /// <summary>
    /// Goes from the offer to its payment package and takes the package name from there. An offer
    /// without a payment package throws here.
    /// </summary>
    private static SpecialDwarfPopupData Special(string name) =>
        new(Config.PaymentPackages[Offer(name).PaymentPackage!.Value].PackageName);

    /// <summary>
    /// Searches the offers of all groups as one sequence. The name must match in case as well; the
    /// first match wins, and an unknown name throws instead of giving null.
    /// </summary>
    private static PremiumOffer Offer(string name) =>
        SubModule_Premium.Instance.Offers.Values.SelectMany(offers => offers).First(offer => offer.Name == name);
}
