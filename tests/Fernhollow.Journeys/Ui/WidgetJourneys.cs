/*
 * Lays the small controls out in one dialog and works them in turn by clicks, a hold and direct
 * calls. The player starts with avatars 1 and 4 and wears 4, which the avatar buttons depend on. A
 * last picture shows the state that all the steps have left.
 */
using Fernhollow.Engine.Layout;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Journeys.Ui;

public class WidgetJourneys
{
    [Fact]
    public void The_small_widgets_work_under_the_pointer()
    {
        using var game = Play.AfterTutorial(player => (player.User.AvailableAvatars, player.User.EquippedAvatar) = ([1, 4], 4));
        var (slider, timer, entry) = (new KnobSlider(), new PerfectTimer(), new Entry());
        var (purse, star) = (new CurrencyInfoPart(), new RatingStar());
        var (plus, shape) = (new Store_ButtonPress(slider, Store_ButtonPress.ButtonAction.Increase), new PerfectButton(KitArt.Sparkle!));
        AvatarButton worn = new AvatarButton().Sized(200), foreign = new AvatarButton().Sized(200), unknown = new AvatarButton().Sized(200);
        game.Add(new Dialog("Header_InfoText") { SortingOrder = SortingOrders.Popups })
            .With(purse, new Row { worn, foreign, unknown, star, shape }, new Row { slider, plus, timer }, entry);
        purse.AddCurrencies(CurrencyIds.Money, CurrencyIds.RainbowCoins);
        star.EnableStar(4);

        // Avatar 4 is worn, 7 exists but is not owned and so is locked, and 99999 is unknown and
        // falls back to the default.
        worn.SetAvatar(4, null);
        foreign.SetAvatar(7, null);
        unknown.SetAvatar(99999, null);
        Assert.Equal((true, false, false, true), (worn.IsSelected, worn.IsLocked, foreign.IsSelected, foreign.IsLocked));
        Assert.Equal(User.DefaultAvatar, unknown.AvatarId);

        slider.SetRange(0, 100);
        plus.Intervall = 1;
        game.Hold(plus, 2.5);
        // A hold of 2.5 at an interval of 1 makes three steps, each one greater than the last.
        Assert.Equal(1 + 2 + 3, slider.Value);

        // Leading units that are zero are left out, but zeros after the first unit stay, as in
        // "1m0s". 90061 is 86400 + 3600 + 60 + 1, one of each unit.
        foreach (var (seconds, shown) in new[] { (59, "59s"), (60, "1m0s"), (86399, "23h59m59s"), (90061, "1d1h1m1s") })
        {
            timer.SetTimerText(seconds);
            Assert.Equal(shown, string.Concat(game.ShownTexts(timer)));
        }

        // Points are measured from the centre. 0.4 of the size lies inside the rectangle, whose
        // edge is at 0.5, but outside the sparkle's shape.
        Assert.Equal((true, false), (shape.Contains(Vector2.Zero), shape.Contains(0.4f * shape.Size)));

        var (unfolded, clicks) = (0, new List<int>());
        entry.EventButtonsUnfolded += index => unfolded = index;
        Array.ForEach([1, 2, 3], number => entry.SetSubButton(() => clicks.Add(number), "Cancel", "icon_gift", 5));
        // Drops the three buttons set before, so that the one set next is the single one found,
        // and its 6 is what the unfolding reports.
        entry.Reset();
        entry.SetSubButton(() => clicks.Add(4), "btn_ok", "icon_gift", 6);
        entry.Toggle();
        game.Click(Assert.Single(game.FindAll<SubButton>()));
        Assert.Equal((6, 4), (unfolded, Assert.Single(clicks)));
        game.Snapshot("widgets");
    }

    private sealed class Entry : SubButtonBase
    {
        public Entry() => Add(ButtonParent);
    }
}
