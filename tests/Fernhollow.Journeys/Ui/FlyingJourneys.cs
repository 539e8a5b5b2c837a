/*
 * Watches icons and texts fly across the screen, by letting game time pass and then counting what
 * has arrived or is still there. The icon journey keeps one running count of arrivals across
 * several spawns, so each expected number includes the earlier ones. The text journey checks
 * wording, position and disappearance.
 */
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Journeys.Ui;

public class FlyingJourneys
{
    private static SpawnFlyingIconsService Icons => SpawnFlyingIconsService.Instance;

    [Fact]
    public void Icons_are_capped_pooled_and_each_arrives_once_however_its_flight_ends()
    {
        using var game = Play.AfterTutorial();
        var (arrivals, carrot, target) = (0, SpriteService.IconOf(1), MainUI.Instance.StorageButton.WorldCenter);

        Icons.SpawnProducts(120, carrot, Vector2.Zero, target, () => arrivals++);
        // Shares the counter with the spawn of 120. A total of exactly 50 shows both the cap and
        // that zero icons report nothing.
        Icons.SpawnProducts(0, carrot, Vector2.Zero, target, () => arrivals++);
        var icons = game.FindAll<FlyingIcon>();
        game.Wait(0.2);
        // Switched off in mid-flight, this icon must still report its arrival, or the count would
        // stop at 49.
        icons[0].Active = false;
        game.Wait(1.5);
        Assert.Equal(50, arrivals);
        Assert.Equal(0, Vector2.Distance(target, icons[1].WorldPosition), 0.1f);

        Icons.SpawnProducts(1, carrot, Vector2.Zero, target, () => arrivals++, rotateAroundObject: true);
        game.Wait(2);
        var circling = Assert.Single(game.FindAll<FlyingIcon>());
        // The circling icon is one of the first batch, used again. It keeps 250 units from its
        // target and counts as arrived only after Abort.
        Assert.Contains(circling, icons);
        Assert.Equal(250, Vector2.Distance(target, circling.WorldPosition), 0.1f);
        Icons.Abort();
        game.Wait(0.8);
        Assert.Equal(51, arrivals);

        Icons.SpawnProducts(1, carrot, Vector2.Zero, target, () => arrivals++);
        game.Restart();
        // An icon still in the air at a restart is dropped without a report, so the count stays at
        // 51.
        Assert.Equal(51, arrivals);
    }

    [Theory, BothLayouts]
    public void Texts_stay_in_the_window_count_up_and_go(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var texts = FlyingTextService.Instance;
        texts.SpawnFlyingTextFinishMonsterPlant(
            1200, isNewHighscore: true, price: 1000, xpAmount: 7, dropAmount: 0, new Engine.Animation.Particles(new()), null);
        game.Wait(1.5);
        // The point lies far outside the window, and the text has to be moved back in to pass the
        // bounds check below.
        texts.SpawnCurrencyText(-5, CurrenciesEnum.Money, new Vector2(9000, 9000));
        game.Wait(0.6);

        var text = game.Find<FlyingText>();
        Assert.Equal("- 5 <sprite name=\"9000\">", text.Label.Text);
        Assert.True(Viewport.Current.Bounds.Contains(text.WorldBounds));
        Assert.Equal(["1,200", "A new record!", "1,000", "7"], game.ShownTexts(game.Find<Congratulation>()));
        game.Snapshot("flying-texts");

        game.Wait(2.6);
        Assert.Empty(game.FindAll<FlyingText>());
        Assert.Empty(game.FindAll<Congratulation>());
    }
}
