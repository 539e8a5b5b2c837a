/*
 * Shows the outcome of a finished race: the snail, the verdict, the distance and the two rewards.
 * The opener passes everything in as data, and the screen calculates nothing and sends no request.
 * OnOpened copies the data into controls that were built beforehand, and closing leads on to the
 * race house.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>How far the snail came, and what that paid.</summary>
public sealed record SnailRaceFinishPopUpData(float Distance, int SCReward, int XPReward) : IPopupData
{
    /// <summary>
    /// Decided by the opener, so the goal distance need not be known here.
    /// </summary>
    public required bool IsWon { get; init; }
    public required int SnailId { get; init; }
}

/// <summary>The result of a race, which is booked already. It leads back to the tracks.</summary>
public sealed class UISnailraceFinish : Screen<SnailRaceFinishPopUpData>
{
    private readonly Sunbeams _beams = new();
    private readonly SnailFigure _snail = new SnailFigure().Sized(400, 330);
    private readonly Label _verdict = new(TextStyle.Heading), _distanceText = new(TextStyle.Amount);
    private readonly IconAmount _coins = new(CurrencyIds.Money), _experience = new(CurrencyIds.Experience);
    private readonly TextButton _okayButton = new("Okay");

    protected override Node Build() => new Dialog("Header_SnailraceFinish")
    {
        new Split
        {
            new Spotlight { _beams, _snail },
            new Section
            {
                _verdict,
                new Row { Spacing = Gap.Small, Children = [new Label(TextStyle.Body, "Snailrace_DistanceDescription"), _distanceText] },
                new Label(TextStyle.Hint, "Snailrace_ReceiveDescription"),
                new Row { Spacing = Gap.Large, Children = [_coins, _experience] },
            },
        },
        new ButtonRow { _okayButton },
    }.WithRibbon(Palette.Gold);

    protected override void Initialize() => _okayButton.Clicked.Add(OnClickClose);

    protected override void OnOpened()
    {
        _snail.ChangeSkin(Data.SnailId);
        _beams.Active = Data.IsWon;
        _verdict.Text = (Data.IsWon ? "Snailrace_Won" : "Snailrace_Lost").Translate();
        // Groups the thousands and shows at most two decimals, in the player's culture: 1234.5
        // becomes 1,234.5 m in English, and 1200 gets no decimals.
        _distanceText.Text = Data.Distance.ToString("#,0.## m", GameManager.CurrentCulture);
        _coins.Label.Text = CurrencyHelper.GetAmountFormated(Data.SCReward);
        _experience.Label.Text = CurrencyHelper.GetAmountFormated(Data.XPReward);
    }

    /// <summary>
    /// Tied to closing itself rather than to the okay button. Open picks the target: the racecourse
    /// if a race is running, otherwise the list of tracks.
    /// </summary>
    protected override void OnClosing() => UISnailraceOverview.Open();
}
