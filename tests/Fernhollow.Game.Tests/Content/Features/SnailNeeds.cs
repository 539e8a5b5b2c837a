/*
 * Builds the names for snails, race tracks, rivals and snail products from configuration rows and
 * a few fixed number ranges.
 */
using Fernhollow.Game.Attractions.Snails;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The snails, their tracks and their rivals.</summary>
internal sealed class SnailNeeds : DataNeeds
{
    /// <summary>
    /// Rival names are numbered 1 to 8. Only a track unlocked by another track needs a requirement
    /// text.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.Snails.Keys.Select(id => $"SnailTitle_{id}"),
        .. Enumerable.Range(1, 8).Select(number => $"npcsnailname_{number}"),
        .. Config.RaceTracks.Values.Select(track => $"Snailrace_{track.Name}"),
        .. from track in Config.RaceTracks.Values where track.UnlockedByTrack is not null select $"Snailrace_requirement_{track.Name}",
        .. Config.SnailProductions.Values.Select(production => $"SnailProductionHouse_Entry_{production.ProductId}"),
    ];

    /// <summary>
    /// Backgrounds are named after the track's biome, so tracks in the same biome share their
    /// layers.
    /// </summary>
    protected override IEnumerable<string> Sprites =>
    [
        .. Config.SnailBodyParts.Values.Select(part => $"SnailAtlas/{part.FileName}"),
        .. Enumerable.Range(1, 3).Select(place => $"{Elements}/icon_highscore_{place}"),
        .. from track in Config.RaceTracks.Values
           from layer in Enumerable.Range(1, TrackScenery.LayerCount)
           select $"SnailRaceBackgrounds/{Config.Biomes[track.Biome].Name}_Layer{layer}",
    ];

    /// <summary>
    /// FigureOf is not used, as it would also ask for a skin; only the two animations are needed.
    /// </summary>
    protected override IEnumerable<Need> Figures =>
        Need.All(ContentKind.Animation, $"Snail/{SnailFigure.Idle}", $"Snail/{SnailFigure.Run}");
}
