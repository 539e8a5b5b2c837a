using System.Globalization;
using System.Text.RegularExpressions;

namespace Fernhollow.Model.Services;

/// <summary>What a rewarded video is for, spelt as it travels.</summary>
public enum VideoAdType { removeBlockers, requestCustomer, dailyLoginBonus, gifthouseVideo, wheelOfFortune, dwarvenFavour }

/// <summary>The text that goes along with a rewarded video and tells the server what to credit.</summary>
/// <param name="Type">What the video is for.</param>
/// <param name="GardenId">The garden of a blocker or a customer; null for a blocker in the herb garden.</param>
/// <param name="EventId">The kind of blocker.</param>
/// <param name="FieldId">The blocked field.</param>
public sealed partial record VideoParameter(VideoAdType Type, int? GardenId = null, int? EventId = null, int? FieldId = null)
{
    /// <summary>Stands for the garden of a customer who is called to the animals' enclosures.</summary>
    public const int Enclosures = 0;

    [GeneratedRegex(@"^(?<code>[a-z]{2})(?:(?<garden>[0-9]{1,9})g)?(?:(?<event>[0-9]{0,9})e(?<field>[0-9]{0,9})f)?\z")]
    private static partial Regex Middle { get; }

    /// <summary>Reads the text, or gives null if it is malformed or made for another game or player.</summary>
    public static VideoParameter? Parse(string text, string gameId, string userId)
    {
        if (text.Length < gameId.Length + userId.Length)
        {
            return null;
        }

        var parts = Middle.Match(text[gameId.Length..^userId.Length]).Groups;
        var video = TypeOf(parts["code"].Value) is { } type
            ? new VideoParameter(type, Number(parts["garden"]), Number(parts["event"]), Number(parts["field"]))
            : null;

        // Writing it again checks both ids, and that the kind has exactly its own numbers.
        return video is not { Type: VideoAdType.requestCustomer, GardenId: null } && video?.Format(gameId, userId) == text ? video : null;
    }

    public string Format(string gameId, string userId) => gameId + Type switch
    {
        VideoAdType.removeBlockers when GardenId is null => $"hb{EventId}e{FieldId}f",
        VideoAdType.removeBlockers => $"tb{GardenId}g{EventId}e{FieldId}f",
        VideoAdType.requestCustomer => $"tc{GardenId}g",
        VideoAdType.dailyLoginBonus => "tl",
        VideoAdType.gifthouseVideo => "gh",
        VideoAdType.wheelOfFortune => "wf",
        VideoAdType.dwarvenFavour => "df",
        _ => throw new InvalidOperationException($"A video for {Type} has no code."),
    } + userId;

    private static VideoAdType? TypeOf(string code) => code switch
    {
        "tb" or "hb" => VideoAdType.removeBlockers,
        "tc" => VideoAdType.requestCustomer,
        "tl" => VideoAdType.dailyLoginBonus,
        "gh" => VideoAdType.gifthouseVideo,
        "wf" => VideoAdType.wheelOfFortune,
        "df" => VideoAdType.dwarvenFavour,
        _ => null,
    };

    private static int? Number(Group digits) => digits.Length == 0 ? null : int.Parse(digits.Value, CultureInfo.InvariantCulture);
}
