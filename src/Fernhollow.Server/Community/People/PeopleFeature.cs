using Fernhollow.Server.Community.Honours;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Community.People;

/// <summary>A kind of text that players may report. Every implementation is found.</summary>
internal interface IReportable
{
    string ContentType { get; }

    /// <summary>Null unless another player wrote it and the reader can see it.</summary>
    Reported? Find(Player reader, string contentId);
}

/// <summary>A text and its author.</summary>
internal sealed record Reported(string AuthorId, string Text);

/// <summary>Finding other players, and reporting what they wrote.</summary>
internal sealed class PeopleFeature : ServerFeature
{
    private const int MostResults = 25;
    private const int MostReports = 1000, MostReportsOfOne = 20;

    // A report holds a copy of the text, which outlasts the conversation and the reporter, but not its author's account.
    private const string Schema = """
        CREATE TABLE content_reports (
            type TEXT NOT NULL,
            content TEXT NOT NULL,
            reporter TEXT REFERENCES players (id) ON DELETE SET NULL,
            author TEXT NOT NULL REFERENCES players (id) ON DELETE CASCADE,
            text TEXT NOT NULL,
            time TEXT NOT NULL,
            UNIQUE (reporter, type, content));
        CREATE INDEX content_reports_by_author ON content_reports (author);
        """;

    private static readonly Lazy<Dictionary<string, IReportable>> Reportable =
        new(() => Discovery.All<IReportable>().ToDictionary(kind => kind.ContentType));

    public override History History => new("content-reports", Schema);

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls.SearchUser, Search);

        // A save blob is its owner's alone, so a look-up that names one gets the public record too.
        routes.Map(ApiCalls.UserInfo, (player, request) => Describe(player.Session.Players.Known(request.UserId)));
        routes.Map(ApiCalls.ReportContent, Report);
    }

    private static FoundUser Search(Player player, UserSearch request)
    {
        Refuse.With(PlayerNames.CheckSearch(request.Search));

        // Twice as many are read, since some will not suit.
        var found = player.Session.Players.Search(request.Search, except: player, 2 * MostResults);
        return new([.. found.Where(other => Suits(player, other, request.Type)).Take(MostResults).Select(Describe)]);
    }

    private static bool Suits(Player player, Player other, string? purpose) => purpose switch
    {
        "friend" => player.MayAsk(other),
        "guild" => !other.User.HasGuild && other.MayUse(FeatureType.Guild) && !player.IsBlockedWith(other),
        _ => !player.IsBlockedWith(other),
    };

    private static SearchedUser Describe(Player player) => new(player.Id, player.PublicFace);

    private static ReportContentResponseData Report(Player player, ReportContentRequestData request)
    {
        var content = Reportable.Value.GetValueOrDefault(request.ContentType)?.Find(player, request.ContentId);
        Refuse.If(content is null, "message_not_found");
        var isNew = player.Session.Database.Execute(
            "INSERT OR IGNORE INTO content_reports VALUES ($1, $2, $3, $4, $5, $6)",
            request.ContentType, request.ContentId, player.Id, content.AuthorId, content.Text, player.Now) > 0;
        if (isNew)
        {
            MakeRoom(player);
        }

        return new(new Uri(player.Session.BaseUrl, Pages.Report).AbsoluteUri);
    }

    // Whoever has reported most gives way, so that no number of accounts wipes out what the others have reported.
    private static void MakeRoom(Player reporter)
    {
        reporter.Session.Database.Execute(
            """
            DELETE FROM content_reports WHERE rowid IN (
                SELECT rowid FROM content_reports WHERE reporter = $1 ORDER BY rowid DESC LIMIT -1 OFFSET $2)
            """,
            reporter.Id, MostReportsOfOne);
        reporter.Session.Database.Execute(
            """
            DELETE FROM content_reports WHERE (SELECT count(*) FROM content_reports) > $1 AND rowid = (
                SELECT min(rowid) FROM content_reports GROUP BY reporter ORDER BY count(*) DESC, min(rowid) LIMIT 1)
            """,
            MostReports);
    }
}
