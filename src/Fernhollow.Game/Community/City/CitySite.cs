using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

/// <summary>Where a building stands, in the units of the valley's drawing: from its upper left corner, y down.</summary>
public sealed record CitySite(FeatureType Feature, string NameKey, float X, float Y)
{
    /// <summary>The buildings that are only to be looked at.</summary>
    public static IReadOnlyList<CitySite> Inert { get; } =
    [
        new(FeatureType.Event, "Event", 740, 3900) { AnswerKey = "City_Bandstand" },
        new(FeatureType.GeneralShop, "GeneralShop", 950, 2180) { AnswerKey = "City_GeneralShop" },
    ];

    /// <summary>The text key of what a building says that has nothing to open.</summary>
    public string? AnswerKey { get; private init; }

    public Vector2 Place => Valley.Point(X, Y);
}
