namespace Fernhollow.Game.Park;

/// <summary>What the park needs of the friend list.</summary>
// TODO(community): answer these from SubModule_Relationship.
internal static class ParkFriends
{
    /// <summary>The friends in whose parks rainbow coins still lie today.</summary>
    public static IEnumerable<string> WithCoins => [];

    public static void SetCollected(string friendId) { }

    public static void SetFriendCollected(string friendId) { }
}
