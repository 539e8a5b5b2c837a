using Fernhollow.Model.Core;

namespace Fernhollow.Model.Quests;

/// <summary>The sum of a quest's needs, and how much of it the player has. A surplus in one need never makes up for another.</summary>
public readonly record struct QuestProgress(long NeededAmount, long ActualAmount)
{
    /// <summary>From 0 to 1; a quest without needs stays at 0.</summary>
    public float Progress => NeededAmount == 0 ? 0 : Math.Clamp((float)ActualAmount / NeededAmount, 0, 1);

    public static QuestProgress Of(IReadOnlyCollection<NeedItem> needs, Func<NeedItem, long> held) =>
        new(needs.Sum(need => (long)need.Amount), needs.Sum(need => Math.Min(held(need), need.Amount)));
}
