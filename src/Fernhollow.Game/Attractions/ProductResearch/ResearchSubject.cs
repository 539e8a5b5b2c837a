using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>A product, and where the player's research of it stands at this moment.</summary>
public sealed record ResearchSubject(int ProductId)
{
    public DataProduct Product => ConfigManager.Config.Products[ProductId];

    public Research Record => SubModule_Research.Instance.ResearchOf(ProductId);

    /// <summary>The growing time now, and what the next step takes.</summary>
    public ResearchInfo Info => SubModule_Research.Instance.GetProductInfo(ProductId);

    /// <summary>None at the highest level.</summary>
    public ResearchInfo? NextInfo => SubModule_Research.Instance.GetInfo()?[ProductId].GetValueOrDefault(Record.Level + 1);

    /// <summary>What is left of its running research.</summary>
    public int SecondsLeft => Record.SecondsLeft(FernDateTime.UtcNow);

    public bool IsUnlocked => GameManager.User.HasUnlocked(ProductId);

    public bool HasSeeds => Record.Seeds >= Info.Seeds;

    /// <summary>Whether the timed research could be started and paid now.</summary>
    public bool IsAffordable => IsUnlocked && NextInfo is not null && HasSeeds && GameManager.User.HasCurrency(Info.Currency, Info.Price);
}
