using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Server.Services;
using Fernhollow.Server.Testing.Protocol;
using Fernhollow.Testing;

namespace Fernhollow.Journeys.Fixture;

// What the journey's story tells. Upright it would be the same, so of an upright one only the looks are told.
public sealed partial class Play
{
    private const string PaymentPath = "mobile/directPay";

    /// <summary>Two systems differ by 0.043 at most, in the largest letters.</summary>
    private const float UnseenDifference = 0.06f;

    /// <summary>The game's own saves say nothing of what the player did.</summary>
    private static readonly HashSet<string> s_untoldCalls = [.. DeclaredCalls.Refreshes, ApiCalls_Player.UpdateBlobs.Path];

    /// <summary>The members of a statistics record that make its line.</summary>
    private static readonly string[] s_noted = ["action", "target", "item", "value", "money", "currency"];

    private bool IsTold => Story.IsTold && _settings.Landscape;

    private Game.Ui.Screens.Screen? FrontScreen => FindAll<Game.Ui.Screens.Screen>().FindLast(screen => !screen.IsClosing);

    private List<string> Display => [.. FindAll<MainUI>().SelectMany(display => Outline.Of(display))];

    private List<string> Place => [.. Outline.Of(Root, without: FindAll<MainUI>().FirstOrDefault()), .. Display];

    /// <summary>Adds the screen in front or, if none is open, the place.</summary>
    public void Tell(string name)
    {
        if (IsTold)
        {
            Story.Show(name, FrontScreen is { } screen ? Outline.Of(screen) : Place);
        }
    }

    /// <summary>Adds that a picture looks different from the small one that is kept of it, if it does.</summary>
    private void TellLook(string picture, Node[] except)
    {
        if (!Story.IsTold)
        {
            return;
        }

        var seen = Thumbnail.Of(picture, Host.Viewport, except);
        var kept = Storybook.Picture(Path.GetFileNameWithoutExtension(picture) + ".webp");
        var isNew = !File.Exists(kept);
        var difference = isNew ? 1 : Thumbnail.Difference(File.ReadAllBytes(kept), seen);
        if (difference > UnseenDifference && Storybook.IsRenewed)
        {
            File.WriteAllBytes(kept, seen);
        }
        else if (difference > UnseenDifference)
        {
            Story.Tell(isNew ? $"  {picture} has no small copy yet" : $"  {picture} looks different from {kept} by {difference:0%}");
        }
    }

    /// <summary>Adds the screen that is open last, if any, and what the statistics have noted.</summary>
    /// <remarks>A tour of the screens begins many games, and no end of theirs says anything.</remarks>
    private void TellTheEnd()
    {
        if (IsTold && IsPlaying && BooksMustAgree)
        {
            if (FrontScreen is not null)
            {
                Tell("at the end");
            }

            Host.SetFocus(false);
            Settle();
            Story.Show("statistics", OnServer(StatisticsFeature.Kept)
                .Where(record => record["action"] is { } action && $"{action}" != "FeatureUnlock")
                .Select(record => string.Join(' ', s_noted.Select(member => record[member]))));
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
        var isRefused = isSigned && !response.IsSuccessStatusCode;
        Story.TellCall(
            Server, player, path,
            request: isSigned ? request.Content.Unpacked() : "{}",
            before,
            answer: isRefused || path == ApiCalls.GetTransferCode.Path ? response.Content.Unpacked() : null,
            isRefused);
        return response;
    }
}
