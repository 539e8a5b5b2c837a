using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>The kind of garden that <see cref="UIGardenSelection"/> opens on.</summary>
public sealed record GardenSelectionPopUpData(GardenType GardenType) : IPopupData;

/// <summary>The garden that <see cref="UISetGarden"/> names; a contest's garden goes by the contest's id.</summary>
public sealed record GardenIdData(int GardenId, GardenType GardenType) : IPopupData;

/// <summary>The screen to which <see cref="UIGardenIconSelection"/> hands its choice.</summary>
public sealed record GardenIconSelectionData(UISetGarden UiSetGarden) : IPopupData;

/// <summary>Opens <see cref="UIBuyGarden"/> on the next garden of a kind, or on the choice of kinds.</summary>
public sealed record BuyGardenPopupData : IPopupData
{
    public GardenType GardenType { get; init; }

    /// <summary>Only for a normal garden.</summary>
    public int BiomeId { get; init; }

    public bool IsShowAll { get; init; }
}
