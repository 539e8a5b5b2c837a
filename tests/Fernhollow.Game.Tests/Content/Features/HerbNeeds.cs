/*
 * Asks for a name text by each herb's key and a product icon by each herb's Name.
 */
namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The herbs.</summary>
internal sealed class HerbNeeds : DataNeeds
{
    protected override IEnumerable<string> Texts =>
    [
        .. Config.Herbs.Keys.Select(id => $"HerbName_{id}"),
    ];

    protected override IEnumerable<string> Sprites =>
    [
        .. Config.Herbs.Values.Select(herb => $"ProductAtlas/Icon_{herb.Name}"),
    ];
}
