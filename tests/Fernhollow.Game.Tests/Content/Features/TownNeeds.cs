/*
 * Builds texts and pictures for the town's buildings, and texts for the features that donations
 * unlock.
 */
using Fernhollow.Game.Community.City;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The town's buildings and what they collect donations for.</summary>
internal sealed class TownNeeds : DataNeeds
{
    protected override IEnumerable<string> Texts =>
    [
        .. Sites.Select(site => site.NameKey),
        .. Config.Donation.Values
            .SelectMany(target => (string[])[$"Donation_FeatureHeader_{target.Feature}", $"Donation_FeatureDescription_{target.Feature}"]),
        .. Config.Donation.Values
            .SelectMany(target => (string[])[$"{target.Feature}", $"RewardEntry_Tooltip_FeatureUnlock_{target.Feature}"]),
    ];

    protected override IEnumerable<string> Sprites => Sites.Select(site => $"City/{site.Feature}");

    /// <summary>
    /// Joins the sites behind doors with the inert ones, so both kinds need a name and a City
    /// picture.
    /// </summary>
    private static IEnumerable<CitySite> Sites => CityDoor.All.Select(door => door.Site).Concat(CitySite.Inert);
}
