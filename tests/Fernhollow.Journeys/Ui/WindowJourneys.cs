/*
 * Checks that the garden and the settings stay usable when the window changes its size, and that
 * music switched off stays off over a restart. Both journeys go through the settings screen and
 * close it before they go on. The second quits and launches within the same game object, so the
 * choice has to outlive the running game.
 */
using Fernhollow.Engine.Audio;
using Fernhollow.Game.Services.Preferences;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Journeys.Services;

namespace Fernhollow.Journeys.Ui;

public class WindowJourneys
{
    [Theory]
    [InlineData(true, 960, 540)]
    [InlineData(true, 3840, 2160)]
    [InlineData(true, 1024, 768)]
    [InlineData(true, 1680, 720)]
    [InlineData(true, 1900, 400)]
    [InlineData(false, 420, 960)]
    [InlineData(false, 1280, 720)]
    public void The_garden_and_an_open_screen_follow_a_resize(bool landscape, int width, int height)
    {
        using var game = Play.AfterTutorial(Garden.FieldJourneys.Seasoned, landscape);
        var settings = game.OpenSettings();

        // Resized with the settings open, so the click on "Close" has to find the button at its
        // new place.
        game.Resize(width, height);
        game.Snapshot($"window-{width}x{height}-settings");
        game.Click("Close", settings);
        game.WaitUntilClosed<UISettings>();

        // Works the first and the last field. Exactly two fields in production show that both were
        // reached and no other was.
        game.Work(game.Fields[0]);
        game.Work(game.Fields[^1]);
        game.Snapshot($"window-{width}x{height}");
        Assert.Equal(2, game.Fields.Count(field => field.GetRemainingProductionTime() > 0));
    }

    [Fact]
    public void Music_that_is_switched_off_is_silent_from_the_first_frame_of_the_next_start()
    {
        using var game = Play.AfterTutorial();
        var settings = game.OpenSettings();
        Assert.Equal(0, Mixer.Current[Channel.Music]);

        game.ClickSetting(game.Find<ToggleEntry>(entry => game.ShownTexts(entry).Contains("settings_music".Translate())).Button);
        Assert.Equal(MixerChannel.Silent, Mixer.Current[Channel.Music]);
        game.Click("Close", settings);

        game.Quit();
        game.Launch();
        // A single step catches the first frame, before loading is done. The check after the start
        // shows that loading did not turn the music up again.
        game.Step();
        Assert.Equal(MixerChannel.Silent, Mixer.Current[Channel.Music]);
        game.WaitUntilPlaying();
        Assert.Equal(MixerChannel.Silent, Mixer.Current[Channel.Music]);
    }
}
