using Fernhollow.Model.Core;

namespace Fernhollow.Model.Community;

/// <summary>The calls of the museum.</summary>
public static class ApiCalls_Showcase
{
    public static readonly Call<None, ShowcaseObjects> Show = new("api/user/showcase/show");
}

/// <summary>The trophies that stand in a museum, and whether the viewer may collect its rainbow coins.</summary>
public sealed record ShowcaseObjects(ShowcaseObject[] Objects, bool CanCollect);

/// <summary>A trophy in its slot. One that was earned has no gift list.</summary>
public sealed record ShowcaseObject(string Id, int TrophyId, DateTime Created, int Slot, ShowcaseGiftEntry[]? GiftList = null);

/// <summary>Who gave a trophy, and when.</summary>
public sealed record ShowcaseGiftEntry(string UserId, DateTime Created, string UserName);
