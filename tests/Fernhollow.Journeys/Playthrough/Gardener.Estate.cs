/*
 * Decides what coins are spent on and which garden comes next. Invest tries blockers, a new
 * garden, storage and rain in that order and returns the first move it can afford. Stroll notes
 * the crops of the garden being left, sets when to look at it again and enters the one longest
 * due. Buying and entering both find their row through GardenRow. The times in _nextLook are in
 * time played and are shared with the herb, monster and bee gardens.
 */
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Journeys.Garden;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Journeys.Playthrough;

// What coins are spent on, and the walk from garden to garden.
internal sealed partial class Gardener
{
    /// <summary>
    /// The garden id under which GardenRow finds the row that sells a new garden.
    /// </summary>
    private const int BuyRow = 0;

    private static readonly TimeSpan Round = TimeSpan.FromMinutes(3);

    /// <summary>
    /// Keyed by garden. A missing entry reads as zero, which is due at once, and TimeSpan.MaxValue
    /// means no further look.
    /// </summary>
    private readonly Dictionary<int, TimeSpan> _nextLook = [];

    private static GardenManager Gardens => GardenManager.Instance;

    /// <summary>The coins that no quest is waiting for.</summary>
    private long SpareCoins => game.Coins - QuestNeeds(NeededType.Currency).Sum(need => need.Amount);

    private Move? Invest() => ClearBlocker() ?? BuyGarden() ?? EnlargeStorage() ?? StrengthenRain();

    private Move? ClearBlocker()
    {
        var cheapest = game.Fields
            .Where(field => field is { IsFree: false, IsEventClearing: false, FieldBlockedState: not FieldBlockedState.BlockedTent })
            .MinBy(Price);
        // Stumps and stones can wait and get half the spare coins; other blockers may even use
        // coins a quest needs. With 1000 coins and 400 of them for a quest, a stump may cost 300
        // and another blocker 1000.
        return cheapest is not null && Price(cheapest) <= (CanWait(cheapest) ? SpareCoins / 2 : game.Coins)
            ? new("blocker", () => Clear(cheapest), cheapest.FieldId)
            : null;

        static int Price(Field field) => new BlockerRemoval(field).PriceIn(CurrencyIds.Money);
        static bool CanWait(Field field) => field.FieldBlockedState is FieldBlockedState.BlockedStump or FieldBlockedState.BlockedStone;
    }

    private void Clear(Field blocked)
    {
        var screen = game.AskAbout(blocked);
        game.Wait(1.5);
        var gift = "button_free_summer_storm".Translate();
        // The free removal is taken when the screen offers it, and the slow one otherwise.
        game.Click(game.ShownTexts(screen).Contains(gift) ? gift : "Slow removal", screen);
        game.WaitUntilClosed<UIEventPopUpFree>();
    }

    private Move? EnlargeStorage() => Plants.FirstOrDefault(IsWorthEnlarging) is { } plant
        ? new("storage", () => Enlarge(plant), plant.Id)
        : null;

    /// <summary>
    /// Looks just at plants of the present biome whose storage is short of room. The present
    /// level's entry holds the price of the next, which has to exist.
    /// </summary>
    private bool IsWorthEnlarging(DataProduct plant)
    {
        var (levels, level) = (Config.OrderedStorage[plant.Id], game.User.Products[plant.Id].Level);
        return plant.Biome == FieldManager.ActualBiome.Id && !HasRoom(plant) && levels.ContainsKey(level + 1)
            && levels[level].UpgradeCost <= SpareCoins / 3;
    }

    private void Enlarge(DataProduct plant)
    {
        game.Click(StorageRow(plant).UpgradeButton);
        game.Click(game.Screen<UIStorageUpgrade>().BuyButton);
        game.WaitUntilClosed<UIStorageUpgrade>();
    }

    /// <summary>
    /// Considers the first unbought garden of the present biome; if that is too dear, none is
    /// bought.
    /// </summary>
    private Move? BuyGarden() => FeatureManager.IsUnlocked(FeatureType.GardenSelection)
        && Gardens.GetUnboughtGarden(FieldManager.ActualBiome.Id) is [var garden, ..] && garden.CurrencyAmount <= SpareCoins
            ? new($"garden {garden.Id}", () => Buy(garden))
            : null;

    private void Buy(DataGarden garden)
    {
        game.Click(GardenRow(BuyRow, garden.Biome).BuyNewGardenButton);
        var shop = game.Screen<UIBuyGarden>();
        // The button can't be clicked while the garden's biome is not opened in the shop, so its
        // name is clicked first.
        if (!game.CanClick(shop.Prices.BuyButton))
        {
            game.ClickText(Config.Biomes[garden.Biome].Name, shop);
        }

        game.Click(shop.Prices.BuyButton);
        game.WaitUntilClosed<UIBuyGarden>();
    }

    /// <summary>Goes on to a garden that has not been seen for a while, and to each once more before leaving.</summary>
    private Move? Stroll()
    {
        _crops[Gardens.ActualGardenId] = [.. game.Fields.Select(field => field.GetPlantedProduct())];
        var again = diary.Played + Round;
        // With 20 minutes played and the sitting ending at 22, the next look would fall at 23 and
        // is moved to 22, so the garden is seen once more at the end. When no time is left, the
        // garden is done for this sitting.
        _nextLook[Gardens.ActualGardenId] = SecondsLeft <= 0 ? TimeSpan.MaxValue : again < _sittingEnds ? again : _sittingEnds;
        var due = Config.Garden.Keys
            .Where(id => SubModule_Garden.Instance.IsGardenUnlocked(id) && _nextLook.GetValueOrDefault(id) <= diary.Played).ToList();
        // The earliest time wins, so gardens not yet seen, at zero, come first.
        return due is [] ? null : new("stroll", () => Enter(due.MinBy(_nextLook.GetValueOrDefault)));
    }

    private void Enter(int gardenId)
    {
        game.Click(GardenRow(gardenId, Config.Garden[gardenId].Biome).ChangeGardenButton);
        // The id alone is not enough: the next move reads the fields, which have to be in play by
        // then.
        game.WaitUntil(() => Gardens.ActualGardenId == gardenId && Gardens.AreFieldsInPlay);
    }

    private GardenEntry GardenRow(int gardenId, int biome)
    {
        game.Click(IsVisiting ? VisitHud.GardenSelectionButton : MainUI.Instance.ChangeGardenButton);
        var (list, name) = (game.Screen<UIGardenSelection>(), Config.Biomes[biome].TranslatedName);
        // The list shows one biome at a time, so the menu is used if another is chosen and it can
        // be opened.
        if (list.DropDownMenu.Choice != name && game.CanClick(list.DropDownMenu.ExpandButton))
        {
            game.Click(list.DropDownMenu.ExpandButton);
            game.Click(name, list.DropDownMenu);
        }

        return game.ScrollUntil<GardenEntry>(list.Rows, row => row.GardenId == gardenId);
    }
}
