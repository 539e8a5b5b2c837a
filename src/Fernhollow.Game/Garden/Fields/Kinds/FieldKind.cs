using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Fields.Kinds;

/// <summary>Where the fields of one kind of garden differ: what grows, what it costs and yields, and who hears of it.</summary>
internal abstract class FieldKind
{
    public abstract FieldType Type { get; }

    /// <summary>The biome whose ground is drawn.</summary>
    public virtual DataBiome Biome => Config.Biomes.Values.First();

    /// <summary>Why the chosen seeds cannot be planted here: they are of the wrong sort, or there are none left.</summary>
    public virtual string? Objection => null;

    protected static FernConfigData Config => ConfigManager.Config;

    /// <summary>Who hears of what is done here. Fields are built before there is any.</summary>
    protected abstract IBedModule Module { get; }

    /// <summary>The number under which the garden's record remembers a crop.</summary>
    public virtual int IdOf(DataProduct crop) => crop.Id;

    /// <summary>The full growing time in seconds.</summary>
    public abstract float DurationOf(DataProduct product);

    /// <summary>Books and reports a planting.</summary>
    /// <returns>What was planted, or null if nothing can be.</returns>
    public abstract DataProduct? Plant(int fieldId);

    public virtual void Water(int fieldId) => Report(FieldActionType.water, fieldId);

    /// <summary>Books and reports a harvest, unless there is no room for it.</summary>
    public abstract bool TryHarvest(Field field, DataProduct product, int multiplier);

    /// <summary>Whether a blocker can come up by itself at present.</summary>
    public bool IsExposedTo(FieldBlockedState blocker) => Module is ITendedModule tended && !tended.GetProtectionStatus((int)blocker);

    public void Report(FieldActionType action, int fieldId, int eventId = -1) =>
        Module.AddFieldAction(action, fieldId, eventId: eventId);

    public void SendReports() => Module.SendFieldBulks();

    protected static void Count<TKey>(Dictionary<TKey, int> counters, TKey key) where TKey : notnull =>
        counters[key] = counters.GetValueOrDefault(key) + 1;
}
