using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Model.Quests.Config;

/// <summary>A special quest whose row names at most one product, as a number in place of a list.</summary>
public abstract class DataSingleProductQuest : DataSpecialQuests
{
    public new int? NeededProductId { get; init; }
    public new int? NeededProductAmount { get; init; }

    public override List<NeedItem> Needs() =>
        [.. base.Needs(), .. new NeedList().With(NeededType.Product, NeededProductId, NeededProductAmount)];
}
