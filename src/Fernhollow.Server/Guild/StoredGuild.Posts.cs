using Fernhollow.Model.Guild;
using Fernhollow.Server.Community.Honours;

namespace Fernhollow.Server.Guild;

// The news feed and the chat. A post is stored without its player's name and face, and goes with their account.
public sealed partial record StoredGuild
{
    private const int MostShown = 50, MostStored = 1000, LinesAMinute = 20;
    private const string NewsBoard = "news", ChatBoard = "chat";

    // The newest come first, except that one player's flood does not push out what others wrote this week.
    private const string PostsByWorth = """
        SELECT number FROM (
            SELECT number, entry, row_number() OVER (PARTITION BY player ORDER BY number DESC) AS place
            FROM guild_posts WHERE guild = $1 AND board = $2)
        ORDER BY place <= $3 / 2 AND entry ->> 'Created' > $4 DESC, number DESC
        """;

    /// <summary>Newest first.</summary>
    public List<GuildNews> News =>
        Posts<GuildNews>(NewsBoard, (news, face) => news with { Data = news.Data with { MemberData = face } });

    /// <summary>Newest first.</summary>
    public List<GuildMessage> Messages => Posts<GuildMessage>(ChatBoard, (message, face) => message with { UserData = face ?? new() });

    /// <summary>Writes an entry of the feed and tells the members.</summary>
    /// <param name="about">The member whom it names, or who wrote it.</param>
    public GuildNews AddNews(GuildNewsType type, GuildNewsData? data = null, Player? about = null)
    {
        if (type is GuildNewsType.new_member or GuildNewsType.member_left)
        {
            // Whoever comes and goes all day would push out everything else.
            Database.Execute(
                "DELETE FROM guild_posts WHERE guild = $1 AND board = $2 AND player = $3 AND entry ->> 'Type' = $4",
                Id, NewsBoard, about?.Id, $"{type}");
        }

        var news = new GuildNews(type, $"{Session.Now:O}", (data ?? new()) with { User = about?.Id });
        Post(NewsBoard, about, news);
        Tell(new() { Name = GuildEvents.NewNews }, except: type == GuildNewsType.news ? about : null);
        return news;
    }

    public void AddMessage(Player sender, string text, GuildMessageAdditionalData? gift = null)
    {
        Post(ChatBoard, sender, new GuildMessage(Session.NewId(), new(), sender.Id, text, Session.Now, gift));
        Tell(new() { Name = GuildEvents.NewChatMessage }, except: gift is null ? sender : null, MemberRight.use_guildchat);
    }

    /// <summary>Who wrote the newest line of the chat.</summary>
    internal string? LastSpeaker =>
        Database.Text("SELECT player FROM guild_posts WHERE guild = $1 AND board = $2 ORDER BY number DESC LIMIT 1", Id, ChatBoard);

    /// <summary>Whether a member has written more within the minute than anybody types.</summary>
    internal bool IsFlooding(Player member) => Database.Text(
        "SELECT entry FROM guild_posts WHERE guild = $1 AND board = $2 AND player = $3 ORDER BY number DESC LIMIT 1 OFFSET $4",
        Id, ChatBoard, member.Id, LinesAMinute - 1) is { } line
        && (Session.Now - Wire.Read<GuildMessage>(line).Created).Duration() < TimeSpan.FromMinutes(1);

    /// <summary>A line of the chat that can be reported: also one that later lines have pushed out.</summary>
    internal GuildMessage? FindLine(string id) => Database.Query(
        "SELECT entry FROM guild_posts WHERE guild = $1 AND board = $2 AND entry ->> 'Id' = $3",
        row => Wire.Read<GuildMessage>(row.GetString(0)), Id, ChatBoard, id).FirstOrDefault();

    private string LastWeek => $"{Session.Now.AddDays(-7):O}";

    private void Post(string board, Player? player, object entry)
    {
        Database.Execute(
            "INSERT INTO guild_posts (guild, board, player, entry) VALUES ($1, $2, $3, $4)", Id, board, player?.Id, Wire.Write(entry));

        // Only a line of the chat can still be asked for once it is no longer shown.
        Database.Execute(
            $"DELETE FROM guild_posts WHERE number IN ({PostsByWorth} LIMIT -1 OFFSET $5)",
            Id, board, MostShown, LastWeek, board == ChatBoard ? MostStored : MostShown);
    }

    private List<T> Posts<T>(string board, Func<T, UserData?, T> withFace)
    {
        var posts = Database.Query(
            $"SELECT player, entry FROM guild_posts WHERE number IN ({PostsByWorth} LIMIT $3) ORDER BY number DESC",
            row => (Player: row[0] as string, Entry: Wire.Read<T>(row.GetString(1))), Id, board, MostShown, LastWeek);
        var faces = posts.Select(post => post.Player).OfType<string>().Distinct()
            .ToDictionary(id => id, id => Session.Players.Known(id).PublicFace);
        return posts.ConvertAll(post => withFace(post.Entry, faces.GetValueOrDefault(post.Player ?? "")));
    }
}
