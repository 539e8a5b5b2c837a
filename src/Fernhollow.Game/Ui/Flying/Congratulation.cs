/*
 * Springs a ribbon of texts up to size, holds it, fades it out and destroys it.
 * StartPrizeTextAnimation may be called before Play to fill the ribbon's row with three counters.
 * DropPosition is read from the third counter's icon, so it needs the prizes added and the layout
 * rebuilt first.
 */
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Flying;

/// <summary>A headline and a word of praise in the middle of the window, perhaps over prizes that count up.</summary>
public sealed class Congratulation : Column
{
    private const float SpringSeconds = 0.35f, Widest = 1000, CountingDelay = 1;
    private const int CountingSteps = 30;

    private readonly Row _prizes = new() { Spacing = Gap.Large };
    private readonly IconAmount _drops = new(style: TextStyle.Number);

    internal Congratulation(string header, string praise)
    {
        BlocksHits = false;

        // On a ribbon of its own, since it appears over screens full of text.
        var ribbon = new Panel(Plate.Raised(Palette.Gold, 64)) { Padding = new Insets(Gap.Huge, Gap.Large), Spacing = Gap.Small };
        this.AtMost(Widest).With(
            new Sunbeams(4 * Gap.Huge),
            ribbon.With(new Label(TextStyle.Hero) { Text = header }, new Label(TextStyle.Title) { Text = praise }, _prizes));
    }

    internal Vector2 DropPosition => _drops.Icon.WorldCenter;

    internal void Play(float seconds, float scale = 1, Action? finished = null)
    {
        Scale = Vector2.Zero;
        this.ScaleTo(scale, SpringSeconds, Ease.OutBack);

        // A new level opens at once, and is not to be read through this.
        var (end, levelIsShown) = (Time.Now + seconds - SpringSeconds, Celebrations.IsLevelShown);
        // The wait ends SpringSeconds early to leave time for the fade: 2.5 seconds start it at
        // 2.15. A level already on show when Play began does not cut this short. The callback runs
        // before Destroy, and without one the sum is Destroy alone.
        After(
            Wait.Until(() => Time.Now >= end || (!levelIsShown && Celebrations.IsLevelShown)),
            () => this.FadeTo(0, SpringSeconds).Then(finished + Destroy));
    }

    internal void StartPrizeTextAnimation(int prize, int xp, int dropAmount, Sprite? dropIcon)
    {
        Count(new IconAmount(style: TextStyle.Number), SpriteService.IconOf(CurrencyIds.Money), prize, CurrencyHelper.GetAmountFormated);
        Count(new IconAmount(style: TextStyle.Number), SpriteService.IconOf(CurrencyIds.Experience), xp, CurrencyHelper.GetAmountFormated);
        Count(_drops, dropIcon, dropAmount, amount => $"{amount}");
    }

    private void Count(IconAmount counter, Sprite? icon, int amount, Func<long, string> format)
    {
        counter.Icon.Sprite = icon;
        counter.Label.Text = format(0);
        counter.Active = amount > 0;
        // Rounded up so that thirty steps suffice, with Min cutting off the excess: 100 counts by
        // 4 and is reached at step 25, 7 counts by 1 and is reached at step 7.
        var step = (long)Math.Ceiling((double)amount / CountingSteps);
        _prizes.Add(counter)
            .Tween(1, t => counter.Label.Text = format(Math.Min(amount, step * (int)(t * CountingSteps))), Ease.Linear)
            .Delayed(CountingDelay);
    }
}
