/*
 * Supplies the moves of a player in town: donating surplus harvest to a building, buying a plant
 * that a quest lacks, and searching for the hidden quest. The choosers only read the game's state
 * and return a Move or null; the clicking is left to the void methods, which run when the Move's
 * delegate is invoked. RunErrand puts a donation ahead of shopping. An amount to buy is fixed when
 * the move is chosen, whereas an amount to donate is worked out again when it is typed.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Journeys.Trade;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;

namespace Fernhollow.Journeys.Playthrough;

// Errands in the town. A lesson that speaks up ends the errand, which is then run again.
internal sealed partial class Gardener
{
    /// <summary>
    /// One trip has to bring at least this fraction of a level's score, unless less than that is
    /// missing.
    /// </summary>
    private const int TripsForABuilding = 3;

    private static SubModule_Shop Store => SubModule_Shop.Instance;

    /// <summary>
    /// GoShopping is not even evaluated while a donation is possible.
    /// </summary>
    private Move? RunErrand() => Donate() ?? GoShopping();

    /// <summary>With nothing better to do, pokes about in the bushes by the river.</summary>
    private Move? Explore() => FeatureManager.IsUnlocked(FeatureType.DailyQuest) && SecondsLeft > 0
        && !SubModule_Quest.Instance.ActualQuestLines.ContainsKey(QuestLineIds.HiddenQuestLineId)
            ? new("search", () => game.TapStranger(UICity.HiddenQuestNeededCount))
            : null;

    /// <summary>
    /// Goes below zero when the claims on a plant and the larder exceed the stock.
    /// </summary>
    private long Surplus(DataProduct plant) => game.Stock(plant.Id) - WantedOf(plant.Id) - Larder;

    private Move? Donate()
    {
        // A target without a next level yields null here, the comparison is then false, and the
        // target is passed over.
        var target = DonationManager.Instance.DonationData.Values.FirstOrDefault(target =>
            DonationManager.HasPrerequisite(target.Feature) && DonationManager.NextLevelOf(target)?.UnlockLevel <= game.User.Level);
        // For a level that needs 300 points, a plant must bring 100 at the start, but only 50 once
        // 250 have been given, since the smaller of remainder and third counts.
        return target is not null && Plants.MaxBy(Points) is { } plant && DonationManager.NextLevelOf(target) is { } level
            && Points(plant) >= Math.Min(
                level.NeededScore - DonationManager.ProgressOf(target).Amount, level.NeededScore / TripsForABuilding)
                ? new("donation", () => Donate(target, plant), $"{target.Feature} {plant.Id}")
                : null;

        long Points(DataProduct plant) => Surplus(plant) * plant.DonationScore;
    }

    private void Donate(DataDonation target, DataProduct plant)
    {
        var screen = game.Visit<UIDonation>(target.Feature);
        if (TutorialManager.IsUnderWay(TutorialStep.Donation))
        {
            return;
        }

        game.Click(screen.ProductButton);
        var picker = game.Screen<UIProductSelection>();
        // The pattern with var matches anything and only names the biome, so the menu is opened
        // just when another biome is showing.
        if (Config.Biomes[plant.Biome].TranslatedName is var biome && picker.DropDownMenu.Choice != biome)
        {
            game.Click(picker.DropDownMenu.ExpandButton);
            game.Click(biome, picker.DropDownMenu);
        }

        // A row without a product gives null, which equals no plant's id, so scrolling goes on
        // past it.
        game.Click(game.ScrollUntil<OneLineButton>(picker.CurrentList, row => row.GetProductInformation()?.Id == plant.Id));
        game.WaitUntilClosed<UIProductSelection>();
        // The whole surplus is given, even where the level needs less.
        game.Type(screen.InputField, $"{Surplus(plant)}");
        game.Click(screen.DonateButton);
        Pass(Glance + Thought);
    }

    /// <summary>Buys what a quest lacks of a plant that would not ripen in this sitting, if the coins can be spared.</summary>
    private Move? GoShopping()
    {
        // Until the store's lesson is complete, shopping waits for enough storage to hold the
        // carrots of that lesson; afterwards this room no longer matters.
        var canLearn = Config.Products[TutorialPartStore.Carrot].FreeStorageAmount >= TutorialPartStore.Units;
        if (!FeatureManager.IsUnlocked(FeatureType.Shop) || !(canLearn || TutorialManager.IsComplete(TutorialStep.Store)))
        {
            return null;
        }

        // With 20 needed, 3 kept back, 8 in stock and two fields of 5 growing, the lack is 20 + 3
        // - 8 - 10 = 5. It must fit into the storage that the growing 10 will leave, and cost at
        // most a quarter of the spare coins. An offer that is not up to date is let through here
        // and checked by Shop.
        return (
            from need in OpenQuests.SelectMany(Goods)
            join plant in Plants on need.Key equals plant.Id
            let lack = (int)(need.Value + SeedsKept - game.Stock(plant.Id) - (FieldsOf(plant.Id) * plant.HarvestAmount))
            where lack > 0 && lack <= plant.FreeStorageAmount - (FieldsOf(plant.Id) * plant.HarvestAmount)
            where plant.Duration > SecondsLeft && Store.GetPrice(plant, lack) <= SpareCoins / 4
            where !Store.IsUpToDate || Store.Offered(plant.Id) >= lack
            select new Move("shopping", () => Shop(plant, lack), plant.Id)).FirstOrDefault();
    }

    private void Shop(DataProduct plant, int amount)
    {
        game.OpenShelves();
        // Opening the shelves can start the lesson or show other amounts than the chooser knew, so
        // both are checked before paying.
        if (!TutorialManager.IsUnderWay(TutorialStep.Store) && Store.Offered(plant.Id) >= amount)
        {
            Pay(game.AskFor(plant.Id), amount);
        }
    }

    private void Pay(UIStoreDetail detail, int amount)
    {
        // Typing is spared when the field already holds the amount.
        if (detail.Amount.Value != amount)
        {
            game.Type(detail.Amount.InputField, $"{amount}");
        }

        // In the lesson the button comes a moment later, and with a page to read.
        if (game.CanClick(detail.BuyButton))
        {
            game.Click(detail.BuyButton);
            game.WaitUntilClosed<UIStoreDetail>();
        }
    }
}
