/*
 * Shows a pass's texts and reward cards in a small dialog with one button. Build lays out the
 * nodes once as fields, and OnOpened fills them from the popup data on opening. The texts arrive
 * translated, so nothing is looked up here.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Premium.Shop;

/// <summary>The translated texts and the rewards of a pass, and what its button does besides closing.</summary>
public sealed record PassInfoPopupData(
    string HeaderText, string DescriptionText, string ButtonText, List<(Sprite Icon, int Amount)> Rewards, Action? ButtonMethod = null)
    : IPopupData;

/// <summary>Lists the rewards that a pass opens.</summary>
public sealed class UIPassInfoPopup : Screen<PassInfoPopupData>
{
    private readonly Dialog _dialog = new Dialog(size: DialogSize.Small).WithRibbon(Palette.Blue);
    private readonly Label _description = new(TextStyle.Body);
    private readonly Row _rewards = new() { Spacing = Gap.Medium };
    private readonly TextButton _okayButton = new();

    protected override Node Build() => _dialog.With(_description, _rewards, new ButtonRow { _okayButton });

    /// <summary>
    /// Data is read at the click, so the handler follows the data of the present opening. The
    /// optional action runs before the popup closes; without one the button merely closes.
    /// </summary>
    protected override void Initialize() => _okayButton.Clicked.Add(() =>
    {
        Data.ButtonMethod?.Invoke();
        OnClickClose();
    });

    protected override void OnOpened()
    {
        _dialog.Title.Text = Data.HeaderText;
        _description.Text = Data.DescriptionText;
        _okayButton.Text = Data.ButtonText;
        // The row outlives an opening, so the cards of the previous pass must go before new ones
        // are added.
        _rewards.DestroyChildren();
        foreach (var (icon, amount) in Data.Rewards)
        {
            var label = new Label(TextStyle.Heading) { Text = CurrencyHelper.GetAmountFormated(amount) };
            _rewards.Add(new Card { new Icon(IconSize.Large, icon), label });
        }
    }
}
