using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>The kinds of entry in the product picker.</summary>
public enum ProductInformationType { Product, Drop, Monsterplant, Honey, Snailproduction, Animal, Herb }

/// <summary>One entry of the product picker.</summary>
/// <param name="Index">Its position in the list.</param>
/// <param name="Id">An animal's or a herb's id for those kinds, otherwise a product's.</param>
/// <param name="ButtonAction">What a click on it does.</param>
/// <param name="SelectionType">Its kind.</param>
/// <param name="DropType">Only a drop has one.</param>
public sealed record ProductInformation(int Index, int Id, Action? ButtonAction, ProductInformationType SelectionType, int? DropType);

/// <summary>Opens <see cref="UIProductSelection"/> for a purpose, in a view unless the player has chosen one for that purpose.</summary>
public sealed record ProductSelectionPopupData : IPopupData
{
    public ProductSelectionType SelectionType { get; init; }

    public ContentType ContentType { get; init; }
}
