using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>Opens <see cref="UISnailHouse"/>.</summary>
public sealed record SnailHousePopUpData : HelperHousePopUpData<SnailsData>;

/// <summary>Lists the snails to level them, or picks one for any feature that needs it.</summary>
public sealed class UISnailHouse : LendingHouse<SnailsData, SnailHousePopUpData>
{
    private readonly EmptyMessage _noSnails = new("Snail_House_NoSnails");

    public CardList<SnailHouseEntry> Rows { get; } = new(() => new SnailHouseEntry(), SnailHouseEntry.RowHeight);

    private static SubModule_Snails Module => SubModule_Snails.Instance;

    protected override Node Build() => new Dialog("Snail_House_Header", DialogSize.Large) { Balances, _noSnails, Rows.Grow() };

    protected override void Initialize()
    {
        base.Initialize();
        Module.OnUpgradeSnail += HandleAnswer;
        Module.OnUpgradeSnailFail += _ => HandleAnswer();
        Module.OnSnailOverview += SetView;
    }

    protected override void ShowRows()
    {
        (_noSnails.Active, Rows.Active) = (Module.Snails.Count == 0, Module.Snails.Count > 0);
        Rows.Show(Module.Snails, (row, snail) =>
        {
            row.SetEntry(snail, Data.UseCase, Data.IsPlacing ? () => InvokeCallback(snail) : null);
            row.SetupLevelUp(snail, next => AwaitAnswerTo(
                () => Module.UpgradeSnail(snail.SnailId, CurrencyIds.Money, next.SCPrice, next.NeededSnails)));
        });
    }
}
