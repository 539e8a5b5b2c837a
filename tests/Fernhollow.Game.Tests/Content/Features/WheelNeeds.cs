namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The wheel's rosettes and the pictures on the gift house's shelves.</summary>
internal sealed class WheelNeeds : DataNeeds
{
    protected override IEnumerable<string> Sprites =>
    [
        .. Enumerable.Range(1, 3).Select(rank => $"WheelOfFortune/rank_{rank}"),
        .. ((string[])["code", "login", "send", "video", "invite"]).Select(shelf => $"GiftHouse/{shelf}"),
    ];
}
