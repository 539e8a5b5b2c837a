/*
 * Plans a park trip and chooses what is done there. GoToPark starts at most one trip a level; from
 * then on TendPark gives one step at a time, judged afresh from the park's state, until nothing is
 * left and it goes home. Buying is bounded by shares of SpareCoins and by _piecesThisTrip, which
 * EnterPark resets. A piece waiting to be placed is dealt with before anything else.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Building;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Park;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Journeys.Playthrough;

// Once a level, a trip to the park: the well is emptied, and some of the spare coins become land and decorations.
internal sealed partial class Gardener
{
    private const int MostPiecesATrip = 3;

    private int _levelOfParkTrip, _piecesThisTrip;

    private Move? GoToPark() => FeatureManager.IsUnlocked(FeatureType.Park) && TutorialManager.IsComplete(TutorialStep.Park)
        && game.User.Level > _levelOfParkTrip
            ? new("park", EnterPark)
            : null;

    /// <summary>What there is to do in the park, which is also where the lesson leaves the player waiting.</summary>
    private Move? TendPark()
    {
        // Comes before the check for an active park, so the player waits for the lesson instead of
        // turning to other moves.
        if (TutorialManager.IsUnderWay(TutorialStep.Park) && Gardens.ActiveKind is null)
        {
            return new("lesson", () => Pass(Thought), "wait");
        }

        if (ParkManager.Instance is not { ParkActive: true, World: { } park })
        {
            return null;
        }

        // The order is the priority. An open placement must be settled before the next click on
        // the park, and stored pieces are used before new ones are bought. Among affordable
        // decorations the most popular wins, and going home is the last resort, so this is not
        // null inside the park.
        return ParkManager.Instance.Placement is { } placement ? new("place", () => PutDown(park, placement), placement.Cells)
            : park.WishingWell.CollectButton.IsUsable ? new("well", () => game.Click(park.WishingWell.CollectButton))
            : park.Ground.Land.Extensions.FirstOrDefault(land => IsWorthBuying(park, land)) is { } plot
                ? new("land", () => BuyLand(plot), plot.Id)
            : Decorations.FirstOrDefault(piece => piece.Stored > 0 && HasRoom(park, piece)) is { } stored
                ? new("shed", () => game.TakeFromStore(stored.Data.Name), stored.Id)
            : Decorations.Where(piece => IsWorthBuying(park, piece)).MaxBy(piece => piece.Data.Popularity) is { } wanted
                ? new("decoration", () => BuyForPark(wanted), wanted.Id)
            : new("home", game.LeavePark);
    }

    private static IEnumerable<ParkPiece> Decorations =>
        Config.ParkDecoration.Values.Select(data => new ParkPiece(data, ParkDecorationType.decoration));

    /// <summary>
    /// Tries every cell as the corner of an area of the piece's width and height, and stops at the
    /// first that CheckCells accepts. Without this a piece could be bought that fits nowhere.
    /// </summary>
    private static bool HasRoom(ParkWorld park, ParkPiece piece) =>
        park.Ground.Cells.Cells().Any(cell => park.Ground.CheckCells(new(cell, new(piece.Data.Width, piece.Data.Height))));

    /// <summary>
    /// With 1000 spare coins a piece may cost up to 200. Pieces from the shed do not count towards
    /// MostPiecesATrip.
    /// </summary>
    private bool IsWorthBuying(ParkWorld park, ParkPiece piece) =>
        piece is { IsUnlocked: true, IsAtLimit: false, Data.Currency: CurrencyIds.Money }
        && _piecesThisTrip < MostPiecesATrip && piece.Data.Amount <= SpareCoins / 5 && HasRoom(park, piece);

    /// <summary>
    /// Land may take a third of the spare coins, more than a decoration's fifth, and has no limit
    /// per trip.
    /// </summary>
    private bool IsWorthBuying(ParkWorld park, DataParkExtension land) =>
        land.IsBuyable && !park.Ground.Land.IsBought(land) && land.UnlockLevel <= game.User.Level && land.CurrencyAmount <= SpareCoins / 3;

    private void BuyLand(DataParkExtension land)
    {
        // Aims at the middle of the plot: a StartX of 10 and a WidthX of 4 give cell 12.
        game.ClickCell(land.StartX + (land.WidthX / 2), land.StartY + (land.WidthY / 2));
        game.Click(game.Screen<UIBuyExtension>().Prices.SoftButton);
        game.WaitUntilClosed<UIBuyExtension>();
        Pass(Glance);
    }

    private void EnterPark()
    {
        // The level is noted only after the park has been entered, so a failed entry leaves the
        // trip due.
        game.EnterPark();
        (_levelOfParkTrip, _piecesThisTrip) = (game.User.Level, 0);
    }

    private void BuyForPark(ParkPiece piece)
    {
        game.BuyDecoration(piece.Data.Name);
        _piecesThisTrip++;
    }

    /// <summary>
    /// The piece is not moved about: where it stands it is either confirmed or, if the cells are
    /// taken, given up.
    /// </summary>
    private void PutDown(ParkWorld park, Placement placement) =>
        game.Click(park.Ground.CheckCells(placement.Cells) ? game.ParkMenu.ApplyButton : game.ParkMenu.DeclineButton);
}
