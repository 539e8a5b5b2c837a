using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.Requests;
using Fernhollow.Game.Services.Reminders;
using Fernhollow.Server.Services;
using Fernhollow.Server.Tests.Protocol;
using Fernhollow.Testing;
using SkiaSharp;

namespace Fernhollow.Journeys.Fixture;

// What the journey's story tells: calls, pictures, and each screen as it closes. Upright it would be the same story.
public sealed partial class Play
{
    /// <summary>The game's own saves say nothing of what the player did.</summary>
    private static readonly HashSet<string> s_untoldCalls = [.. DeclaredCalls.Refreshes, ApiCalls_Player.UpdateBlobs.Path];

    private static readonly string[] s_noted = ["action", "target", "item", "value", "money", "currency"];

    /// <summary>Runs differ by a fiftieth at most, in the leaves of the town.</summary>
    private const float UnseenDifference = 0.08f;

    private const string PaymentPath = "mobile/directPay";

    private bool IsTold => Story.IsTold && _settings.Landscape;

    /// <summary>Adds the screen in front or, if none is open, the place.</summary>
    public void Tell(string name)
    {
        if (IsTold)
        {
            Story.Show(name, Outline.Of(FindAll<Game.Ui.Screens.Screen>().FindLast(screen => !screen.IsClosing) ?? Root));
        }
    }

    /// <summary>Adds that a picture looks different from the small one that is kept of it, if it does.</summary>
    private void TellLook(string picture, Node[] except)
    {
        if (!Story.IsTold)
        {
            return;
        }

        var blanks = except.Select(node => (From: Host.Viewport.ToPixels(node.WorldBounds.Min), To: Host.Viewport.ToPixels(node.WorldBounds.Max)))
            .Select(corners => new SKRect(corners.From.X, corners.To.Y, corners.To.X, corners.From.Y));
        var seen = Thumbnail.Of(picture, blanks);
        var kept = Path.Combine(Storybook.Folder, "Pictures", Path.GetFileNameWithoutExtension(picture) + ".webp");
        var difference = File.Exists(kept) ? Thumbnail.Difference(File.ReadAllBytes(kept), seen) : 1;
        if (difference > UnseenDifference && Storybook.IsRenewed)
        {
            File.WriteAllBytes(kept, seen);
        }
        else if (difference > UnseenDifference)
        {
            Story.Tell($"  {picture} looks different from {kept} by {difference:0%}");
        }
    }

    private static void TellClosing(IPopup popup)
    {
        if (popup is Game.Ui.Screens.Screen screen and not UICity)
        {
            Story.Show($"{screen.GetType().Name} closes", Outline.Of(screen));
        }
    }

    private static string Unpacked(HttpContent? content)
    {
        using var body = new MemoryStream();
        content?.CopyTo(body, null, CancellationToken.None);
        return new BackendModuleGZipCompressor().Decompress(body.ToArray());
    }

    /// <summary>Adds the last picture, what the player is to be reminded of, and what the statistics have noted.</summary>
    /// <remarks>A tour of the screens begins many games, and no end of theirs says anything.</remarks>
    private void TellTheEnd()
    {
        if (IsTold && IsPlaying && BooksMustAgree)
        {
            Tell("at the end");
            Host.SetFocus(false);
            var reminders = PushNotificationManager.Instance.Notifications.Scheduled;
            Story.Tell($"reminders: {string.Join(", ", reminders.Select(due => $"\"{due.Title}\" in {(due.DeliveryTime - Clock.GetUtcNow().UtcDateTime).TotalMinutes:0} min"))}");
            Settle();
            Story.Show("statistics", OnServer(StatisticsFeature.Kept)
                .Where(record => record["action"] is { } action && $"{action}" != "FeatureUnlock")
                .Select(record => string.Join(' ', s_noted.Select(member => record[member]))));
        }
    }

    private void TellScreens()
    {
        if (IsTold)
        {
            GameManager.PopUpModule.EventPopupClosing -= TellClosing;
            GameManager.PopUpModule.EventPopupClosing += TellClosing;
        }
    }

    private HttpResponseMessage TellCall(string path, HttpRequestMessage request, Func<HttpResponseMessage> send)
    {
        var isSigned = Server.Routes.SignedPaths.Contains(path);
        if (!IsTold || !IsPlaying || s_untoldCalls.Contains(path) || !(isSigned || path == PaymentPath))
        {
            return send();
        }

        var (player, before) = (Credentials.PlayerId, Story.Stored(Server, Credentials.PlayerId));
        var response = send();
        var answer = path == ApiCalls.GetTransferCode.Path || (isSigned && !response.IsSuccessStatusCode) ? Unpacked(response.Content) : null;
        Story.TellCall(Server, player, path, isSigned ? Unpacked(request.Content) : "{}", before, answer, isRefused: !response.IsSuccessStatusCode);
        return response;
    }
}
