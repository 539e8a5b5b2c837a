using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>A house whose helpers are looked after, or lent to the feature that opened it for one.</summary>
public abstract class LendingHouse<THelper, TData> : Screen<TData>
    where THelper : OwnedKind
    where TData : HelperHousePopUpData<THelper>
{
    private Action<THelper?>? _callback;

    protected CurrencyInfoPart Balances { get; } = new();

    /// <summary>Hands the opener a choice, or null for none; only the first call of an opening counts.</summary>
    public void InvokeCallback(THelper? helper)
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke(helper);
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
    }

    protected override void OnOpened()
    {
        _callback = Data.Callback;
        SetView();
    }

    protected override void OnClosing() => InvokeCallback(null);

    protected override void OnHidden() => InvokeCallback(null);

    /// <summary>Lists the helpers as they are now, which a feature may have changed since the screen was opened.</summary>
    protected void SetView()
    {
        if (ActiveInScene)
        {
            ShowRows();
        }
    }

    protected abstract void ShowRows();

    /// <summary>A purchase was answered, whether it was granted or not.</summary>
    protected void HandleAnswer()
    {
        StopAwaiting();
        SetView();
    }
}
