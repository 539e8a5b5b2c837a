/*
 * Gathers what differs between the three kinds of helper on the contest board: picture, outfit,
 * the house to choose from and the way a placed helper is marked. Of builds the set for a field
 * type, and the field button then works through its delegates without knowing the kind. A choice
 * in a house passes through Choose, which closes the house and hands on the id.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Core;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Board;

/// <summary>Where the fields for dwarfs, bees and snails differ.</summary>
/// <param name="Pick">Opens the helpers' house, and calls back with the id of the one chosen.</param>
/// <param name="Mark">Notes whether one of the player's own stands on the board.</param>
internal sealed record BoosterKind(Sprite? Silhouette, Func<int, Outfit> OutfitOf, Action<Action<int>> Pick, Action<int, bool> Mark)
{
    private const HelperUseCase UseCase = HelperUseCase.GuildContest;

    /// <summary>
    /// Types other than Dwarf and Bee get the snail set, so callers must ask for booster fields
    /// only. A new kind of helper needs its own case here. Each Mark does nothing if the player
    /// doesn't own a helper with that id.
    /// </summary>
    public static BoosterKind Of(GuildContestFieldType type) => type switch
    {
        GuildContestFieldType.Dwarf => new(
            Art.Get("MainElementsAtlas/icon_zwerg"),
            id => Wardrobe.OfDwarf(id),
            chosen => GameManager.OpenPopup<UISingingDwarfHouse>(new SingingDwarfHousePopUpData
            {
                UseCase = UseCase,
                SelectFirstUnused = true,
                Callback = dwarf => Choose<UISingingDwarfHouse>(dwarf?.DwarfId, chosen),
            }),
            (id, placed) => Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(id)?.PlacedInGardenId = Place(placed)),
        GuildContestFieldType.Bee => new(
            Art.Get("MainElementsAtlas/icon_biene"),
            id => Wardrobe.OfBee(id),
            chosen => GameManager.OpenPopup<UIBeeHouse>(
                new BeeHousePopUpData { UseCase = UseCase, Callback = bee => Choose<UIBeeHouse>(bee?.BeeId, chosen) }),
            (id, placed) => SubModule_Bees.Instance.GetOwnedBeeById(id)?.Placed = placed),
        _ => new(
            Art.Get("MainElementsAtlas/icon_schnecke"),
            id => Wardrobe.OfSnail(id),
            chosen => GameManager.OpenPopup<UISnailHouse>(
                new SnailHousePopUpData { UseCase = UseCase, Callback = snail => Choose<UISnailHouse>(snail?.SnailId, chosen) }),
            (id, placed) => SubModule_Snails.Instance.GetOwnedSnailById(id)?.Racing = Place(placed)),
    };

    /// <summary>Fetches all three rosters afresh, as when helpers have come back from the board without the player's doing.</summary>
    public static void LoadRosters()
    {
        // Helpers of all three kinds can stand on the board at once, so each module is asked for
        // its own overview.
        Submodule_MonsterPlants.Instance.GetSingingDwarfOverview();
        SubModule_Bees.Instance.GetBeeOverview();
        SubModule_Snails.Instance.GetSnailOverview();
    }

    /// <summary>
    /// Dwarfs and snails record their place as a nullable number, where null means free; bees have
    /// a plain flag and don't need this.
    /// </summary>
    private static int? Place(bool placed) => placed ? BoardRules.OnBoard : null;

    private static void Choose<THouse>(int? helperId, Action<int> chosen)
        where THouse : Screen, IPopup
    {
        // A null id means that nothing was chosen, and the guild may be gone by the time the
        // player picks. In both cases the house stays open and no move is posted.
        if (helperId is { } id && SubModule_Guild.Instance.Guild is not null)
        {
            // The house closes before the callback runs, because the callback starts the move on
            // the board beneath it.
            GameManager.PopUpModule.GetPopupOfType<THouse>()?.OnClickClose();
            chosen(id);
        }
    }
}
