/*
 * Lets the player pay to clear a blocked field of the shown garden, on one card for coins or on
 * one for gems. Opening the screen finds the event for the field's blocked state, prices both
 * cards and ties each button to Remove. A purchase starts the clearing on the stage, logs it,
 * takes the currency, tells the garden's module and closes the screen.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants.Config;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>Offers to remove a stump or a stone of a monster or bee garden, for coins or for gems; either is quick.</summary>
public sealed class UIMonsterEventPopUp : Screen<EventPopupData>
{
    private readonly Dialog _dialog = new();
    private readonly RemovalCard _coins = new("Remove for coins", Plate.Card), _gems = new("Remove for gems", Plate.CardPremium);

    protected override Node Build() => _dialog.With(new Row { Spacing = Gap.Medium, Children = [_coins, _gems] });

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        // Both buttons keep this manager, so a purchase goes to the garden that was shown on
        // opening.
        var manager = ChoirManager.Shown ?? throw new InvalidOperationException("No monster or bee garden is shown.");
        var rule = ConfigManager.Config.Events[(int)Data.FieldBlockedState];
        _dialog.Title.Text = rule.EventName;
        Offer(_coins, $"GardenHelper_{rule.Id}", CurrencyIds.Money);
        Offer(_gems, $"GardenHelper_{rule.Id}_all", CurrencyIds.Premium);

        void Offer(RemovalCard card, string picture, int currency)
        {
            // The price depends on how many blockers the garden has lost already. It is worked out
            // once and handed on to Remove, so the amount taken is the one on the button.
            var price = ConfigManager.Config.GetMonsterBlockerPrice(Data.FieldBlockedState, manager.Garden.RemovedBlockers, currency);
            card.Show(picture, seconds: 0);
            card.Button.SetButton(() => Remove(manager, currency, price), currency, price);
        }
    }

    private void Remove(ChoirManager manager, int currencyId, int currencyAmount)
    {
        MonsterGardenStage.Instance.Fields[Data.FieldId].StartClearField();
        GameManager.GameStats.LoggingHandler.Log(
            1, currencyAmount, currencyId, LogAction.GardenHelper, LogTarget.GardenHelper_Remove, $"{Data.FieldBlockedState}");
        GameManager.Instance.StartElfSong();
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
        manager.Module.RemoveBlocker(manager.Garden.GardenId, Data.FieldId, currencyId);
        OnClickClose();
    }
}
