/*
 * Draws the popularity level on a heart and fills a bar towards the next configured level. It
 * listens to no events, so its owner has to call Refresh when popularity changes.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Park.Hud;

/// <summary>The popularity level on a heart, beside the way to the next one.</summary>
public sealed class PopularityBar : Node
{
    private const float LeastFill = 0.05f;

    private readonly Label _level = new Label(TextStyle.Number).OneLine();

    public PopularityBar(float width, float heart)
    {
        Slider = new ProgressBar(0.46f * heart) { Shade = Palette.Red }.Wide(width - 0.7f * heart).At(Anchor.Right);
        this.Sized(width, heart).With(Slider, Heart.Sized(heart).At(Anchor.Left).With(_level.Fill(new Insets(0, 0, 0, 0.06f * heart))));
    }

    public Image Heart { get; } = new(ParkArt.Heart);

    public ProgressBar Slider { get; }

    public void Refresh()
    {
        var level = ParkManager.GetActualPopuplationData();
        _level.Text = $"{level.Level}";
        // Levels are looked up by number, so a missing entry for the following one means the top
        // is reached and the bar is simply full.
        if (ConfigManager.Config.ParkPopularity.GetValueOrDefault(level.Level + 1) is { } next)
        {
            // Both figures count from the current level's threshold: with thresholds 100 and 300
            // and a highest popularity of 150, that is 50 of 200, a quarter.
            var progress = SubModule_Park.Instance.HighestPopularity - level.Popularity;
            var span = next.Popularity - level.Popularity;
            // A share of 0.05 or less is drawn as empty, while the label still gives the true
            // figures.
            Slider.Value = progress / span > LeastFill ? progress / span : 0;
            Slider.Label.Text = CurrencyHelper.OutOf((long)progress, (long)span);
        }
        else
        {
            Slider.Value = 1;
            Slider.Label.Text = "ParkPopularity_Max_Reached".Translate();
        }
    }
}
