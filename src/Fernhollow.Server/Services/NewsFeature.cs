/*
 * Answers one signed GET query with the news that is current for the player's language. List
 * checks the hash and the action, keeps the entries whose dates include now, picks a language and
 * lets Today thin out the undated entries. Entry is the shape of a row in the data file, and its
 * dates and addresses are converted on the way out.
 */
using System.Diagnostics.CodeAnalysis;
using System.Net;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Server.Content;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Services;

/// <summary>Answers the news query with the entries of the data file "News" that run now.</summary>
internal sealed class NewsFeature : ServerFeature
{
    internal const string FileName = "News";

    private const string DefaultLanguage = "en";
    /// <summary>
    /// Length of a turn in days: an undated entry shows on the first day, and the other two are
    /// off.
    /// </summary>
    private const int DaysToATurn = 3;

    public override void Map(Routes routes) => routes.MapPlain(HttpMethod.Get, "tv_partner/public/index.php", List);

    /// <summary>
    /// The hash is the lower-case hex MD5 of secret, game and language in this order, with missing
    /// parameters counted as empty. It is tested before the action, so a wrong hash gives 403
    /// whatever the action.
    /// </summary>
    [SuppressMessage("Security", "CA5351", Justification = "The protocol fixes the digest.")]
    private static Reply List(Session session, Incoming request)
    {
        var language = request.Query("language");
        var hash = MD5.HashData(Encoding.UTF8.GetBytes(session.Options.NewsSecret + request.Query("game") + language));
        if (!Secrets.AreEqual(request.Query("hash"), Convert.ToHexStringLower(hash)))
        {
            throw new Refusal(Errors.InvalidCredentials, HttpStatusCode.Forbidden);
        }

        Refuse.Unless(request.Query("action") == "getNews", Errors.InvalidRequest);
        var running = session.Data.Read<List<Entry>>(FileName).Where(entry => entry.RunsAt(session.Now)).ToLookup(entry => entry.Language);
        // A language falls back to English when none of its entries runs now, even if it has
        // entries for other dates. If English has none either, the lookup gives an empty sequence
        // and the answer is an empty list.
        var spoken = running[language is not null && running.Contains(language) ? language : DefaultLanguage];
        return Reply.Json(Today([.. spoken], session.Now).Select(entry => new
        {
            start = Seconds(entry.Start) ?? 0,
            end = Seconds(entry.End) ?? int.MaxValue,
            heading = entry.Heading,
            text = entry.Text,
            url = Address(session, entry.Url),
            url_text = entry.UrlText,
            img_path = Address(session, entry.Image),
        }));
    }

    // Entries without dates take turns, with days off in between: a page that is no longer news only keeps the player from the garden.
    private static IEnumerable<Entry> Today(List<Entry> running, DateTime now)
    {
        // One date is enough to keep an entry out of the rotation.
        var lasting = running.FindAll(entry => entry is { Start: null, End: null });
        // Day 19998 since the epoch gives turn 6666 and remainder 0, so with four undated entries
        // index 6666 % 4 = 2 is shown. Days 19999 and 20000 have remainders 1 and 2 and show none.
        var (turn, daysSince) = Math.DivRem((now - DateTime.UnixEpoch).Days, DaysToATurn);
        var today = lasting is [] || daysSince > 0 ? null : lasting[turn % lasting.Count];
        // Dated entries pass in their original order. Entry is a class without its own equality,
        // so entries with equal text still count as different ones.
        return running.Where(entry => entry == today || !lasting.Contains(entry));
    }

    /// <summary>
    /// Saturating keeps dates past the range of int at int.MaxValue instead of overflowing. Null
    /// stays null, so the caller can choose the open start or end.
    /// </summary>
    private static int? Seconds(DateTime? time) => time is { } utc ? int.CreateSaturating((utc - DateTime.UnixEpoch).TotalSeconds) : null;

    // A relative address names one of this server's own pages.
    private static string Address(Session session, string address) =>
        address.Length == 0 ? "" : new Uri(session.BaseUrl, address).AbsoluteUri;

    [ServerFile(FileName, IsList = true)]
    internal sealed class Entry
    {
        public string Language { get; init; } = DefaultLanguage;
        public DateTime? Start { get; init; }
        public DateTime? End { get; init; }
        public string Heading { get; init; } = "";
        public string Text { get; init; } = "";
        public string Url { get; init; } = "";
        public string UrlText { get; init; } = "";
        public string Image { get; init; } = "";

        /// <summary>
        /// Start is included and End is not, so one entry can end at the moment the next starts.
        /// Comparing with null gives false, and the negations turn that into an open end; writing
        /// Start &lt;= now instead would drop undated entries.
        /// </summary>
        public bool RunsAt(DateTime now) => !(Start > now) && !(End <= now);
    }
}
