/*
 * Spends spare coins on helpers, one move at a time. TrainHelpers tries its steps in order and
 * takes the first that yields a move, so copies already owned are used for levels before more
 * cards are bought. Levels and cards alike may cost no more than a third of SpareCoins, which
 * keeps one purchase from using up the purse. Buying is further held to once a level for each
 * offer, while training has no such limit.
 */
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Journeys.Community;
using Fernhollow.Journeys.Premium;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Journeys.Playthrough;

// Cards of dwarfs, bees and snails from the shop, and the levels that their copies pay for.
internal sealed partial class Gardener
{
    private Move? TrainHelpers() =>
        Train<UISingingDwarfHouse, SingingDwarfData, SingingDwarfHousePopUpData>(
            FeatureType.DwarfHouse, Submodule_MonsterPlants.Instance.SingingDwarfs)
        ?? Train<UIBeeHouse, BeeData, BeeHousePopUpData>(FeatureType.BeeHouse, SubModule_Bees.Instance.Bees)
        ?? TrainSnail()
        ?? BuyCards(FeatureType.DwarfHouse, "DwarfPack")
        ?? BuyCards(FeatureType.BeeHouse, "BeePack")
        ?? BuyCards(FeatureType.SnailHouse, "SnailBooster");

    /// <summary>
    /// Takes the first helper in the roster that has a next level, enough copies for it and an
    /// affordable price. With 900 spare coins, a step of 300 passes and one of 301 does not. A
    /// helper without a next step fails the pattern and is passed over.
    /// </summary>
    private Move? Train<THouse, THelper, TData>(FeatureType house, List<THelper> roster)
        where THouse : HelperHouse<THelper, TData>
        where THelper : OwnedHelper
        where TData : HelperHousePopUpData<THelper>, new() =>
        FeatureManager.IsUnlocked(house) && roster.Find(helper =>
            helper.LevelStep(Config, helper.Level + 1) is { } next && helper.Amount >= next.Copies() && next.SCPrice <= SpareCoins / 3)
            is { } pupil
            ? new("training", Detail: (house, pupil.Id), Make: () =>
            {
                var rows = game.Visit<THouse>(house).Rows;
                // The row is sought by the helper's id while scrolling, since the roster's order
                // need not be that of the rows.
                game.Click(game.ScrollUntil<HelperHouseEntry>(rows, row => row.Helper?.Id == pupil.Id).LevelUpButton);
                game.Settle();
            })
            : null;

    /// <summary>
    /// Follows the same rules as Train, but snails count their copies in NeededSnails and are known
    /// by SnailId, so they cannot go through the generic method.
    /// </summary>
    private Move? TrainSnail() => SubModule_Snails.Instance.Snails.Find(snail =>
        snail.LevelStep(Config, snail.Level + 1) is { } next && snail.Amount >= next.NeededSnails && next.SCPrice <= SpareCoins / 3)
        is { } pupil && FeatureManager.IsUnlocked(FeatureType.SnailHouse)
        ? new("training", Detail: (FeatureType.SnailHouse, pupil.SnailId), Make: () =>
        {
            var rows = game.Visit<UISnailHouse>(FeatureType.SnailHouse).Rows;
            game.Click(game.ScrollUntil<SnailHouseEntry>(rows, row => row.SnailId == pupil.SnailId).LevelUpButton);
            game.Settle();
        })
        : null;

    /// <summary>
    /// The unlock check comes first, so the offer's price is not looked up for a locked house.
    /// </summary>
    private Move? BuyCards(FeatureType house, string offer) =>
        FeatureManager.IsUnlocked(house) && OfferVerbs.OfferNamed(offer).Prices[1][CurrencyIds.Money] <= SpareCoins / 3
            ? OnceALevel($"cards {offer}", () =>
            {
                game.Click(MainUI.Instance.PremiumButton);
                game.ChooseTab(game.Find<ChangeTabSystem>(within: game.Screen<UIPremiumShop>()), UIPremiumShop.BoosterTab);
                // An offer that cannot be bought is left alone. OnceALevel has noted the attempt
                // by then, so it is not repeated before the next level.
                if (game.Entry(offer).BuyButton is { Interactable: true } button)
                {
                    game.Click(button);
                    game.Settle();
                }
            })
            : null;
}
