using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Garden;

/// <summary>A player's gardens with fields, the herb garden among them, and what holds for all of them.</summary>
public sealed class GardensState : IPlayerState
{
    public static string Key => "gardens";

    public Dictionary<int, OwnedGarden> Owned { get; init; } = [];

    /// <summary>The garden that the client loaded last.</summary>
    public int Shown { get; set; } = GardenRules.FirstGarden;

    /// <summary>The end of the protection against each kind of blocker.</summary>
    [BoughtUntil]
    public Dictionary<FieldBlockedState, DateTime> Protections { get; init; } = [];

    /// <summary>The day that <see cref="PaidStorms"/> counts.</summary>
    public DateTime StormDay { get; set; }

    /// <summary>The number of paid storms by currency.</summary>
    public Dictionary<int, int> PaidStorms { get; init; } = [];
}

/// <summary>One garden of a player.</summary>
public sealed class OwnedGarden
{
    public int Id { get; init; }

    /// <summary>The fields, by id.</summary>
    public Plot[] Plots { get; init; } = [.. Enumerable.Range(0, GardenRules.FieldCount).Select(_ => new Plot())];

    /// <summary>The time up to which the garden's history is fixed; no action can be dated before it.</summary>
    public DateTime SettledUntil { get; set; }

    /// <summary>The time up to which moles and aphids have had their chances.</summary>
    public DateTime PestsRolledAt { get; set; }

    /// <summary>Lets removals and rain take the course that they have taken by then.</summary>
    public void AdvanceTo(DateTime time) => Array.ForEach(Plots, plot => plot.AdvanceTo(time));

    public List<Plot> BlockedBy(FieldBlockedState kind) => [.. Plots.Where(plot => plot.Blocker?.Kind == kind)];
}
