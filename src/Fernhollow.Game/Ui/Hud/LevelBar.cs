/*
 * Draws the level's star, progress bar and title, with sizes that derive from the width given to
 * the constructor. Show writes the level and experience into them and has to be called again after
 * a change; Celebrate only plays the effects and alters no value.
 */
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>The player's level on a star, beside the way to the next one and the level's title.</summary>
public sealed class LevelBar : PlainButton
{
    private const float LeastFill = 0.05f, StarShare = 0.27f;

    private readonly Image _star = new(SpriteService.IconOf(CurrencyIds.Experience));
    private readonly Label _number = new Label(TextStyle.Number).OneLine();
    private readonly Particles _sparkles = new(Sparkles.Burst);

    public LevelBar(float width)
    {
        var star = StarShare * width;
        // The bar reaches under the star by 0.3 of its size: a width of 400 gives a star of 108
        // and a bar of 324.4, which starts at 75.6.
        var barWidth = width - 0.7f * star;
        LevelSlider = new ProgressBar(0.42f * star).IgnoreLayout().Wide(barWidth).At(Anchor.Right, y: Gap.Tiny);
        var titleWidth = width - 0.9f * star;
        TitleText.IgnoreLayout().AtMost(titleWidth).At(Anchor.Right, Anchor.Top, -titleWidth / 2, -0.15f * star);
        _star.Sized(star).At(Anchor.Left).With(_number.Fill(new Insets(0, 0.08f * star, 0, 0)), _sparkles);
        this.Sized(width, star).With(new Node { LevelSlider, TitleText, _star }.Sized(width, star));
    }

    public ProgressBar LevelSlider { get; }
    public Label LevelText => LevelSlider.Label;
    public Label TitleText { get; } = new Label(TextStyle.Caption).OneLine();

    public void Show(int level, long experience)
    {
        var needed = ConfigManager.Config.Levels.GetValueOrDefault(level)?.NeededXp ?? 0;
        // A little progress stays visible: 10 of 1000 would be 0.01 and is raised to 0.05. A level
        // without an entry or a need, such as one past the end of the table, shows a full bar.
        LevelSlider.Value = needed > 0 ? Math.Max((float)experience / needed, LeastFill) : 1;
        _number.Text = $"{level}";
        LevelText.Text = $"{"Level".Translate()} {level}";
        TitleText.Text = $"TitleLevel{level}".Translate();
    }

    public void Celebrate()
    {
        _sparkles.Play();
        _star.Punch();
    }
}
