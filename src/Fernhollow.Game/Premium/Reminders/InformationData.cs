using Fernhollow.Model.Core;

namespace Fernhollow.Game.Premium.Reminders;

/// <summary>What a reminder is about.</summary>
public enum InformationType { GardenProtection, Customer }

/// <summary>A reminder that something runs out, as it is kept in the save game.</summary>
/// <param name="RemainingTrigger">The seconds before the end at which it shows.</param>
public sealed record InformationData(
    InformationType InformationType, SpriteAtlasName SpriteAtlasName, string SpriteName, int[] RemainingTrigger, DateTime EndDate)
{
    public string HeaderTranslationText { get; init; } = "";
    public string DescriptionTranslationText { get; init; } = "";
    public Dictionary<int, bool> RemainingTriggerTriggered { get; init; } = [];

    public static InformationData OfProtection(string eventId, DateTime end) =>
        new(InformationType.GardenProtection, SpriteAtlasName.MainElementsAtlas, $"icon_{eventId}_on", [0, 300, 600], end)
        {
            HeaderTranslationText = $"Header_Information_{eventId}",
            DescriptionTranslationText = $"Description_InformationData_{eventId}",
        };

    /// <summary>Marks every point that has been reached, and tells whether one of them is new.</summary>
    public bool Fire(int remainingSeconds)
    {
        var due =
            Array.FindAll(RemainingTrigger, point => point >= remainingSeconds && !RemainingTriggerTriggered.GetValueOrDefault(point));
        Array.ForEach(due, point => RemainingTriggerTriggered[point] = true);
        return due is not [];
    }
}
