using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Quests.Levels;

/// <summary>Tells the player their level, and what the next one takes and brings.</summary>
public sealed partial class UILevelPreview : Screen
{
    private const float LeastFill = 0.05f;

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened() => SetLevelPreview();

    private void SetLevelPreview()
    {
        var (level, experience, levels) = (GameManager.User.Level, GameManager.User.Experience, ConfigManager.Config.Levels);
        _rosette.Level = level;
        _level.Text = $"{level}";
        _title.Text = LevelRosette.TitleOf(level);
        _experience.Text = CurrencyHelper.GetAmountFormated(experience);
        _highest.Active = level >= levels.Count;
        _next.Active = !_highest.Active;
        if (_highest.Active)
        {
            return;
        }

        var step = levels[level];
        // One grant raises one level at most, so the experience can already exceed what the next takes.
        var missing = CurrencyHelper.GetAmountFormated(Math.Max(0, step.NeededXp - experience));
        _nextTitle.Text = $"{"Level".Translate()} {level + 1} - {LevelRosette.TitleOf(level + 1)}";
        _rewards.Show(step.ShownRewards(), useAnimation: true, playSound: true);
        _bar.Value = Math.Max(LeastFill, (float)experience / step.NeededXp);
        _missing.Text = $"{"LevelPreview_MissingXp".Translate()} {missing} {"Short_Xp".Translate()}";
    }
}
