using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Boost;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>A kind of garden in whose bed blockers come up and boost fields can be placed.</summary>
public abstract class TendedKind : BedKind
{
    /// <summary>The skip of a removal was confirmed and paid: field and price.</summary>
    public event Action<int, int>? OnSkip;
    public event Action<string>? OnSkipFail;

    /// <summary>Clearing all blockers was confirmed and paid at this price.</summary>
    public event Action<int>? OnRemoveAll;
    public event Action<string>? OnRemoveAllFail;

    /// <summary>The shown garden, for the screens that only such a garden opens.</summary>
    public static TendedKind Shown =>
        Gardens.ActiveKind as TendedKind ?? throw new InvalidOperationException("No garden with blockers is shown.");

    public static IEnumerable<TendedKind> All => Gardens.Kinds.OfType<TendedKind>();

    public override bool HasBoostFields => true;

    /// <summary>The garden that a watched video is credited to, where the server needs to be told.</summary>
    public virtual int? VideoGardenId => null;

    public override string DescribeRain(string time) => $"-{time} {"Rainbow_Description".Translate()}";

    /// <summary>Queues the removal of a blocker.</summary>
    public abstract void ReportRemoval(FieldActionType action, int fieldId, int currencyId);

    /// <summary>Pays to finish a field's removal at once.</summary>
    public abstract void Skip(int fieldId);

    public abstract void RemoveAll();

    public abstract void PlaceBoostFields(int[] fieldIds);

    protected override void Leave()
    {
        BoostFieldsUI.Instance.Cancel();
        EventManager.Instance.StopSpreadAphids();
    }

    protected void RaiseSkip(int fieldId, int price) => OnSkip?.Invoke(fieldId, price);

    protected void RaiseSkipFail(string error) => OnSkipFail?.Invoke(error);

    protected void RaiseRemoveAll(int price) => OnRemoveAll?.Invoke(price);

    protected void RaiseRemoveAllFail(string error) => OnRemoveAllFail?.Invoke(error);
}
