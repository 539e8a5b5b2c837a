/*
 * Lists the decorations on offer, with those the player has yet to unlock at the end. Opening the
 * screen selects the first filter, and RefreshView gathers the rows through Offered; a purchase
 * gathers them again under the same filter. Contest pieces must pass IsOnSaleInContest, and when
 * no piece is left a message with the reason takes the place of the list.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Foundation.Extensions;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Park.Management;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>All decorations, paths and grounds: those on sale first, the latest at the top, and then those still locked.</summary>
public sealed class UIDecorationShop : Screen
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly EmptyMessage _noContest = new();
    private DecorationInventoryType _filter;

    public DropDownMenu Filter { get; } = new();

    public CellList<DecorationShopEntry> List { get; } =
        new(() => new(), DecorationShopEntry.Length) { CellBreadth = DecorationCard.Breadth };

    protected override Node Build() => new Dialog("DecorationShop_Header", DialogSize.Large)
    {
        new Split { _balances, new Spacer { Active = Landscape }, Filter.Wide(620) },
        _noContest.Grow(),
        List,
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddShopCurrencies();
        Filter.AddFilters(
            RefreshView, DecorationInventoryType.All, DecorationInventoryType.Decoration, DecorationInventoryType.Ground,
            DecorationInventoryType.Path, DecorationInventoryType.ContestDecoration);
        SubModule_Park.Instance.EventBuyDecoration += () => RefreshView(_filter);
        SubModule_Park.Instance.EventIncrease += List.Reload;
    }

    protected override void OnOpened() => Filter.SelectFirst();

    /// <summary>
    /// Internal users get the pieces of all contests. Others need the contest feature unlocked and
    /// an active contest whose id is that of the piece.
    /// </summary>
    private static bool IsOnSaleInContest(DataParkDecoration data) => GameManager.User.IsInternal
        || (FeatureManager.IsUnlocked(FeatureType.ParkContests) && ContestManager.GetActiveContest()?.Id == data.ContestId);

    /// <summary>
    /// The first obstacle found is the one named: the level, then a missing contest, then the
    /// locked feature. If none applies, the contest has no decorations to show.
    /// </summary>
    private static string WhyNoContestPieces() =>
        !ContestManager.HasContestLevel ? $"{"Contest_Locked_By_Level".Translate()} {ConfigManager.Config.ContestLevel}"
        : ContestManager.GetActiveContest() is null ? "No_ActiveContest".Translate()
        : FeatureManager.IsUnlocked(FeatureType.ParkContests) ? "Contest_Without_Decorations".Translate()
        : "Contest_Not_Unlocked".Translate();

    /// <summary>
    /// Sorted within one type only, so under All the types stay in blocks. OrderBy is stable:
    /// pieces with the same unlock level keep their order from the config.
    /// </summary>
    private static IEnumerable<ParkPiece> Offered(ParkDecorationType type) => ConfigManager.Config.OrderedDecorations[type].Values
        .Where(data => type != ParkDecorationType.contestdecoration || IsOnSaleInContest(data))
        .OrderBy(data => data.UnlockLevel)
        .Select(data => new ParkPiece(data, type));

    private void RefreshView(DecorationInventoryType filter)
    {
        _filter = filter;
        var pieces = filter.Kinds().SelectMany(Offered).ToList();
        var marks = ParkManager.Instance.DecorationSaveData.DecorationShopSaveData;
        // Reverse puts the highest unlock level on top, while locked pieces keep rising order.
        // Within one type, unlocked levels 1, 3, 5 and locked 8, 9 come out as 5, 3, 1, 8, 9.
        // Under All it also turns the blocks of types around, so unlocked contest pieces lead.
        // marks.See is called only for pieces that can be bought, as && stops before it for the
        // rest.
        var rows = pieces.Where(piece => piece.IsUnlocked).Reverse().Concat(pieces.Where(piece => !piece.IsUnlocked))
            .Select(piece => new Row(piece, IsNew: piece is { IsUnlocked: true, MaximumReached: false } && marks.See(piece)));
        _noContest.Label.Text = WhyNoContestPieces();
        (_noContest.Active, List.Active) = (pieces.Count == 0, pieces.Count > 0);
        List.Show(rows, (entry, row) => entry.SetEntry(row.Piece, row.IsNew));
    }

    private sealed record Row(ParkPiece Piece, bool IsNew);
}
