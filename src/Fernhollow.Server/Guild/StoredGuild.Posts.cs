using Fernhollow.Model.Guild;
using Fernhollow.Server.Community.Honours;

namespace Fernhollow.Server.Guild;

// The news feed and the chat. A post is stored without its player's name and face, and goes with their account.
public sealed partial record StoredGuild
{
    private const int MostPosts = 50, MostPastLines = 1000, LinesAMinute = 20;
    private const string NewsBoard = "news", ChatBoard = "chat", PastChat = "past chat";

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
        "SELECT entry FROM guild_posts WHERE guild = $1 AND board IN ($2, $3) AND player = $4 ORDER BY number DESC LIMIT 1 OFFSET $5",
        Id, ChatBoard, PastChat, member.Id, LinesAMinute - 1) is { } line
        && (Session.Now - Wire.Read<GuildMessage>(line).Created).Duration() < TimeSpan.FromMinutes(1);

    /// <summary>A line of the chat that can be reported: also one that later lines have pushed out.</summary>
    internal GuildMessage? FindLine(string id) => Database.Query(
        "SELECT entry FROM guild_posts WHERE guild = $1 AND board IN ($2, $3) AND entry ->> 'Id' = $4",
        row => Wire.Read<GuildMessage>(row.GetString(0)), Id, ChatBoard, PastChat, id).FirstOrDefault();

    private void Post(string board, Player? player, object entry)
    {
        Database.Execute(
            "INSERT INTO guild_posts (guild, board, player, entry) VALUES ($1, $2, $3, $4)", Id, board, player?.Id, Wire.Write(entry));

        // Whoever has more than half of what is shown makes room first.
        Database.Execute(
            """
            UPDATE guild_posts SET board = 'past ' || board WHERE number IN (
                SELECT number FROM (
                    SELECT number, row_number() OVER (PARTITION BY player ORDER BY number DESC) AS place
                    FROM guild_posts WHERE guild = $1 AND board = $2)
                ORDER BY place <= $3 / 2 DESC, number DESC LIMIT -1 OFFSET $3)
            """,
            Id, board, MostPosts);
        Database.Execute(
            """
            DELETE FROM guild_posts WHERE number IN (
                SELECT number FROM guild_posts WHERE guild = $1 AND board = $2 ORDER BY number DESC LIMIT -1 OFFSET $3)
            """,
            Id, $"past {board}", board == ChatBoard ? MostPastLines : 0);
    }

    private List<T> Posts<T>(string board, Func<T, UserData?, T> withFace)
    {
        var posts = Database.Query(
            "SELECT player, entry FROM guild_posts WHERE guild = $1 AND board = $2 ORDER BY number DESC",
            row => (Player: row[0] as string, Entry: Wire.Read<T>(row.GetString(1))), Id, board);
        var faces = posts.Select(post => post.Player).OfType<string>().Distinct()
            .ToDictionary(id => id, id => Session.Players.Known(id).PublicFace);
        return posts.ConvertAll(post => withFace(post.Entry, faces.GetValueOrDefault(post.Player ?? "")));
    }
}
