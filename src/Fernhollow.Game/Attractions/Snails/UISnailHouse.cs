using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>Opens <see cref="UISnailHouse"/>.</summary>
public sealed record SnailHousePopUpData : HelperHousePopUpData<SnailsData>;

/// <summary>Lists the snails to level them, or picks one for any feature that needs it.</summary>
public sealed class UISnailHouse : Screen<SnailHousePopUpData>
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly EmptyMessage _noSnails = new("Snail_House_NoSnails");
    private Action<SnailsData?>? _callback;

    public CellList<SnailHouseEntry> Rows { get; } =
        new(() => new SnailHouseEntry(), SnailHouseEntry.RowHeight) { CellBreadth = Landscape ? 1100 : null, Alignment = Anchor.Top };

    private static SubModule_Snails Module => SubModule_Snails.Instance;

    /// <summary>Hands the opener a choice, or null for none; only the first call of an opening counts.</summary>
    public void InvokeCallback(SnailsData? snail)
    {
        var callback = _callback;
        _callback = null;
        callback?.Invoke(snail);
    }

    protected override Node Build() => new Dialog("Snail_House_Header", DialogSize.Large) { _balances, _noSnails, Rows.Grow() };

    protected override void Initialize()
    {
        Module.OnUpgradeSnail += HandleAnswer;
        Module.OnUpgradeSnailFail += _ => HandleAnswer();
        Module.OnSnailOverview += SetView;
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        AddCloseButtonSound();
    }

    protected override void OnOpened()
    {
        _callback = Data.Callback;
        SetView();
    }

    protected override void OnClosing() => InvokeCallback(null);

    protected override void OnHidden() => InvokeCallback(null);

    private void HandleAnswer()
    {
        StopAwaiting();
        SetView();
    }

    private void SetView()
    {
        if (!ActiveInScene)
        {
            return;
        }

        (_noSnails.Active, Rows.Active) = (Module.Snails.Count == 0, Module.Snails.Count > 0);
        Rows.Show(Module.Snails, (row, snail) =>
        {
            row.SetEntry(snail, Data.UseCase, Data.IsPlacing ? () => InvokeCallback(snail) : null);
            row.SetupLevelUp(snail, next => LevelUpgrade(snail, next));
        });
    }

    private void LevelUpgrade(SnailsData snail, DataSnailLevels next)
    {
        AwaitAnswer(showOverlay: false);
        Module.UpgradeSnail(snail.SnailId, CurrencyIds.Money, next.SCPrice, next.NeededSnails);
    }
}
