using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Game.Garden.Fields;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>A kind of garden in whose bed blockers come up and boost fields can be placed.</summary>
public abstract class TendedKind(ITendedModule module) : BedKind
{
    /// <summary>The shown garden, for the screens that only such a garden opens.</summary>
    public static TendedKind Shown =>
        Gardens.ActiveKind as TendedKind ?? throw new InvalidOperationException("No garden with blockers is shown.");

    public static IEnumerable<TendedKind> All => Gardens.Kinds.OfType<TendedKind>();

    public override bool HasBoostFields => true;

    public ITendedModule Module => module;

    public override void Initialize()
    {
        module.OnSummerStorm += RaiseRain;
        module.OnSummerStormFail += RaiseRainFail;
    }

    public override void Flush() => module.SendFieldBulks();

    public override string DescribeRain(string time) => $"-{time} {"Rainbow_Description".Translate()}";

    public override void BuyRain(int currency, int price)
    {
        FieldManager.WaterAllFields();
        module.StartSummerStorm(currency, price);
    }

    protected override void Leave()
    {
        BoostFieldsUI.Instance.Cancel();
        EventManager.Instance.StopSpreadAphids();
    }
}
