namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The pictures on the gift house's shelves.</summary>
internal sealed class GiftHouseNeeds : DataNeeds
{
    protected override IEnumerable<string> Sprites =>
        ((string[])["code", "login", "send", "video", "invite"]).Select(shelf => $"GiftHouse/{shelf}");
}
