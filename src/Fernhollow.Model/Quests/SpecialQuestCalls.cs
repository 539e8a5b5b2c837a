using Fernhollow.Model.Core;

namespace Fernhollow.Model.Quests;

/// <summary>A feature's one quest line, declared once for both sides: what opens it, and its two calls.</summary>
public sealed class SpecialQuestCalls(SpecialQuestType type, FeatureType opensWith, string completePath, string startNextPath)
{
    public SpecialQuestType Type => type;

    public FeatureType OpensWith => opensWith;

    /// <summary>Hands in the quest that the line stands at.</summary>
    public Call<None, None> Complete { get; } = new(completePath);

    /// <summary>Starts the line or goes on with it, and is answered with the quest that it then stands at.</summary>
    public Call<None, QuestIdResponseData> StartNext { get; } = new(startNextPath);
}
