/*
 * Turns the filter a player picks into the decoration types to list, and fills the drop-down menus
 * of shop and inventory. Both screens hand their refresh method to AddFilters and call Kinds
 * inside it.
 */
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Decorations;

/// <summary>The filters of the shop and the inventory. Their names are text keys.</summary>
public enum DecorationInventoryType { All, Path, Ground, Decoration, ContestDecoration }

/// <summary>What the filters let through.</summary>
internal static class DecorationFilter
{
    /// <summary>
    /// All falls to the last arm. The order there counts, as callers gather the pieces type by type
    /// in this order.
    /// </summary>
    public static ParkDecorationType[] Kinds(this DecorationInventoryType filter) => filter switch
    {
        DecorationInventoryType.Path => [ParkDecorationType.path],
        DecorationInventoryType.Ground => [ParkDecorationType.ground],
        DecorationInventoryType.Decoration => [ParkDecorationType.decoration],
        DecorationInventoryType.ContestDecoration => [ParkDecorationType.contestdecoration],
        _ => [ParkDecorationType.decoration, ParkDecorationType.ground, ParkDecorationType.path, ParkDecorationType.contestdecoration],
    };

    /// <summary>
    /// Entries appear in the order of the arguments, so the first one is the screen's starting
    /// filter.
    /// </summary>
    public static void AddFilters(
        this DropDownMenu menu, Action<DecorationInventoryType> chosen, params DecorationInventoryType[] filters) =>
        Array.ForEach(filters, filter => menu.AddDropDownEntry(() => chosen(filter), $"{filter}".Translate()));
}
