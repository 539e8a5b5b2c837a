/*
 * Lays out the contest overview and builds the small nodes that stand on its ladder. The dialog
 * holds two bodies, the standing of one contest and the list of coming ones, and the other half of
 * the class activates one of them on opening. Build runs once, while the static helpers are called
 * anew whenever the ladder is refilled.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.Contests;

public sealed partial class UIContestOverview
{
    private readonly Dialog _dialog = new(size: DialogSize.Medium);
    /// <summary>
    /// Shown when there is a contest, and hidden in favour of the coming events otherwise.
    /// </summary>
    private readonly Split _standing = [];
    private readonly ComingEvents _coming = new();
    private readonly Icon _emblem = new(IconSize.Huge);
    private readonly Label _description = new(TextStyle.Body);
    private readonly IconAmount _points = new();
    private readonly Label _spent = new(TextStyle.Hint, "cashback_spent");
    /// <summary>
    /// Begins with its caption; Build adds the button below it. Its active state also tells
    /// RefreshTimer whether a cashback is on show.
    /// </summary>
    private readonly Column _payout = [new Label(TextStyle.Hint, "cashback_payout")];
    private readonly Label _timer = new(TextStyle.Strong);
    private readonly PrizeLadder _ladder = new(Landscape ? 1380 : 1180);
    /// <summary>
    /// A child of the ladder but not of its rungs, so it outlives the refill that follows a
    /// collection.
    /// </summary>
    private readonly Particles _sparkles = new Particles(Sparkles.Burst).At(Anchor.Center);

    public IconButton InformationButton { get; } = new(KitArt.Info, side: 120) { Name = "Contest rules" };
    public TextButton CashbackButton { get; } = new TextButton(icon: SpriteService.IconOf(CurrencyIds.Premium)).Compact();

    protected override Node Build()
    {
        // Upright screens leave out the description and the emblem; their contents are still set
        // on each refresh.
        _description.Active = Landscape;
        // Taken out of the layout because it hangs on the corner of the dialog's frame, not in its
        // content.
        InformationButton.IgnoresLayout = true;
        InformationButton.At(Anchor.TopLeft, Anchor.Center, Gap.Large + Gap.Small, -Gap.Medium).SetParent(_dialog.Frame);
        return _dialog.With(
            _standing.With(
                new Section
                {
                    Spacing = Landscape ? Gap.Medium : Gap.Tiny,
                    Children =
                    [
                        new Row { Active = Landscape, Children = [new Spotlight(480) { _emblem }] },
                        _description,
                        new Row
                        {
                            Spacing = Gap.Large,
                            Alignment = Anchor.Top,
                            Children = [new Column { _spent, _points }, _payout.With(CashbackButton)],
                        },
                        new Row { new Pill { new Icon(IconSize.Tiny, KitArt.Clock), _timer } },
                    ],
                },
                _ladder.With(_sparkles)),
            _coming);
    }

    private static Label Need(int points) => new Label(TextStyle.Strong) { Text = CurrencyHelper.GetAmountFormated(points) }.OneLine();

    private static PlainButton Mark(int points, bool isReached, bool isCollected)
    {
        // Collected is tested before reached, so a tick replaces the open lock; a threshold that
        // is neither shows the closed one.
        var mark = new PlainButton { new Icon(IconSize.Small, isCollected ? KitArt.Done : isReached ? Unlocked : KitArt.Lock) };
        mark.Clicked.Add(() => FlyingTextService.Instance.SpawnFlyingText(CurrencyHelper.GetAmountFormated(points), mark));
        return mark;
    }

    private static Sprite? Unlocked => Art.Get("ContestNotificationAtlas/unlocked");

    /// <summary>
    /// A panel, not a button, since the tiers are not collected singly: the whole cashback has one
    /// button.
    /// </summary>
    private static Panel CashbackEntry(int percentage, bool isReached) =>
        new(isReached ? Plate.CardSelected : Plate.Card) { new Label(TextStyle.Amount) { Text = $"{percentage}%" }.OneLine() };
}
