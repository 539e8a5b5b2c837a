using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>The feature for which a house picks a helper, which decides how its strength is told.</summary>
public enum HelperUseCase { Monstergarden, Snailrace, Mine, GuildContest }

/// <summary>Opens the house of the dwarfs, the bees or the snails: to look after them or, with a callback, to pick one.</summary>
public abstract record HelperHousePopUpData<THelper> : IPopupData
    where THelper : OwnedKind
{
    public HelperUseCase UseCase { get; init; }

    /// <summary>Called once: with the choice, whereupon the caller closes the house, or with null if it closes without one.</summary>
    public Action<THelper?>? Callback { get; init; }

    /// <summary>Scrolls to the first helper who is free.</summary>
    public bool SelectFirstUnused { get; init; }

    public bool IsPlacing => Callback is not null;
}

/// <summary>Opens <see cref="UISingingDwarfHouse"/>.</summary>
public sealed record SingingDwarfHousePopUpData : HelperHousePopUpData<SingingDwarfData>;

/// <summary>Opens <see cref="UIBeeHouse"/>.</summary>
public sealed record BeeHousePopUpData : HelperHousePopUpData<BeeData>;
