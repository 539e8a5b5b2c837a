using Fernhollow.Server.Community.Honours;

namespace Fernhollow.Server.Community;

/// <summary>Finding other players, and reporting what they wrote.</summary>
internal sealed class PeopleFeature : ServerFeature
{
    private const int MostResults = 25;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls.SearchUser, Search);

        // A save blob is its owner's alone, so a look-up that names one gets the public record too.
        routes.Map(ApiCalls.UserInfo, (player, request) => Describe(player.Session.Players.Known(request.UserId)));
        routes.Map(ApiCalls.ReportContent, Report);
    }

    private static FoundUser Search(Player player, UserSearch request) => PlayerNames.CheckSearch(request.Search) is { } error
        ? throw new Refusal(error)
        : new([.. player.Session.Players.Search(request.Search, except: player, MostResults).Select(Describe)]);

    private static SearchedUser Describe(Player player) => new(player.Id, player.PublicFace);

    // TODO(community): refuse a message that the player cannot see, and keep the report with it.
    private static ReportContentResponseData Report(Player player, ReportContentRequestData request)
    {
        Refuse.Unless(request.ContentType is "conversation" or "guild_chat", Errors.InvalidRequest);
        return new(new Uri(player.Session.BaseUrl, Pages.Report).AbsoluteUri);
    }
}
