namespace Fernhollow.Server.Core.Features;

/// <summary>The web pages that the game's links lead to, made from the fragments in the content folder.</summary>
internal sealed class PagesFeature : ServerFeature
{
    private const string Layout = "layout";

    public override void Map(Routes routes)
    {
        foreach (var path in Pages.All)
        {
            routes.MapPlain(HttpMethod.Get, path, (session, _) => Render(session, path));
        }

        // The game appends language, player and hash to the support address; this page needs none of them.
        routes.MapPlain(HttpMethod.Get, $"{Pages.Support}{{language}}/index.php", (session, _) => Render(session, Pages.Support));
    }

    private static Reply Render(Session session, string path) =>
        Reply.Text(Read(session, Layout).Replace("{content}", Read(session, Path.GetFileName(path.TrimEnd('/')))), "text/html");

    private static string Read(Session session, string name) =>
        File.ReadAllText(Path.Combine(session.Options.ContentFolder, "pages", $"{name}.html"));
}
