using System.Diagnostics;
using Fernhollow.Engine.Device;
using Fernhollow.Engine.Scenes;
using Fernhollow.Foundation.Payment.Billing;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.DailyLogin;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.Payment.Screens;
using Fernhollow.Game.Premium.Payment.Store;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Services.News;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Customers.Screens;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Premium;

namespace Fernhollow.Benchmarks.Targets;

/// <summary>Opens every screen of the running game once, long enough to be drawn in full.</summary>
internal static class ScreenTour
{
    private const float SecondsOnShow = 0.5f, SecondsToClose = 0.25f;
    private const string Text = "fff_text";

    public static IEnumerator<Wait> Run(Action<Tour> report)
    {
        // These need a feature's quest or garden, which the player of the tour does not have.
        Type[] outOfReach = [typeof(UISpecialQuestDetail), typeof(UIMonsterEventPopUp), typeof(UIMonsterBlockerOffer)];
        var screens = typeof(Screen).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Screen)) && !type.IsAbstract).Except(outOfReach).ToList();
        var worstFrames = new Dictionary<string, double>();

        // With no rest between frames, the time from one to the next is what it cost.
        var usualRate = Application.TargetFrameRate;
        Application.TargetFrameRate = 10_000;
        foreach (var screen in screens)
        {
            var (frame, end) = (Stopwatch.StartNew(), Time.Real + SecondsOnShow);
            Log.Guard(screen, screen =>
            {
                GameManager.OpenPopup<Screen>(PathAttribute.Of(screen).Path, DataFor(screen), closeOthers: true);
                worstFrames[screen.Name] = 0;
            });
            while (Time.Real < end && worstFrames.TryGetValue(screen.Name, out var worst))
            {
                yield return Wait.Frame;
                worstFrames[screen.Name] = Math.Max(worst, frame.Elapsed.TotalMilliseconds);
                frame.Restart();
            }

            GameManager.PopUpModule.CloseAllPopups();
            yield return Wait.Seconds(SecondsToClose);
        }

        Application.TargetFrameRate = usualRate;
        report(new Tour(screens.Count, worstFrames));
    }

    private static IPopupData? DataFor(Type screen) => screen.GetProperty("Data")?.PropertyType switch
    {
        null => null,
        var data => Samples().FirstOrDefault(sample => sample.GetType() == data) ?? (IPopupData?)Activator.CreateInstance(data),
    };

    /// <summary>The arguments that cannot be left empty.</summary>
    private static IEnumerable<IPopupData> Samples()
    {
        var (bundle, booster, customer) = (Offer("GuardBundle"), Offer("GoldBooster"), CustomerManager.Instance.Customer.Values.Last());
        var (config, soon) = (ConfigManager.Config, Time.UtcNow.AddHours(1));
        return
        [
            new ErrorTextPopupData { ErrorText = Text },
            new InfoTextPopupData { TranslationKey = Text },
            new EventPopupData(FieldBlockedState.BlockedStone, BusyGarden.StonyField, BlockerKey: 0),
            new SkipEventPopupData(FieldBlockedState.BlockedStone, BusyGarden.StonyField, soon),
            new GardenSelectionPopUpData(GardenType.Normal),
            new Game.Garden.Overview.GardenIdData(GardenRules.FirstGarden, GardenType.Normal),
            new GardenIconSelectionData(new UISetGarden()),
            new BuyGardenPopupData { GardenType = GardenType.Normal, IsShowAll = true },
            new ProductSelectionPopupData { SelectionType = ProductSelectionType.Product },
            new SummerrainPopUpData(SummerrainType.Normal),
            new UpgradeStorageData { Id = BusyGarden.Carrot },
            new StoreDetailPopupData { ProductId = BusyGarden.Carrot },
            new LastSeedsPopupData(config.Products[BusyGarden.Carrot]),
            new BoosterPopupData(booster),
            new OpenBoosterPopupData([], "Gold", 0, booster.Id),
            new DailyLoginPopupData(Enumerable.Range(1, 7).ToDictionary(day => day, day => Offer($"Day{day}")), 0, default),
            new BoughtSelectionPopupData(new InventoryItem(bundle.Id, 1), bundle),
            new InventoryItemPopupData(bundle.Id, default),
            PaymentPopupData.Pending,
            new PaymentRewardPopupData(bundle, 0),
            new LocalStorePopupData(new Product(new("gems", ProductType.Consumable), 1, "1", "EUR", "Gems", "Gems"), () => { }),
            new PassInfoPopupData(Text, Text, Text, []),
            new PremiumProductPreviewPopupData(bundle.Products, 1, bundle.Name),
            new ProductInformationPopupData(Offer("Vip")),
            new DwarfOfferPopupData(bundle),
            new PremiumOfferTriggerPopupData(config.PremiumOfferTrigger.Values.First()),
            new LevelupPopupData { DataLevel = config.Levels[GameManager.User.Level] },
            new QuestDetailPopupData { QuestId = BusyGarden.Quest, QuestLineId = BusyGarden.QuestLine },
            new FakeVideoPopupData(null, ""),
            new FernNewsPopUpData([new()]),
            new CustomerPopupData(customer),
            new CustomerRewardPopupData(customer),
        ];
    }

    private static PremiumOffer Offer(string name) =>
        GameManager.SubModulePremium.Offers.Values.SelectMany(offers => offers).First(offer => offer.Name == name);
}

/// <summary>How many screens there are, and for each that opened the milliseconds of its worst frame.</summary>
internal sealed record Tour(int Screens, Dictionary<string, double> WorstFrames);
