/*
 * Opens the rankings popup and hands the requested measure to its HighscoreView. OpenHighscores
 * wraps the measure in HighscorePopupData, and OnOpened passes it to View.Show, which replaces the
 * tab and measure left from an earlier opening.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Community.People.Highscores;

/// <summary>Opens the rankings on one measure.</summary>
public sealed record HighscorePopupData(HighscoreType HighscoreType) : IPopupData;

/// <summary>The rankings.</summary>
public sealed class UIHighscores : Screen<HighscorePopupData>
{
    public HighscoreView View { get; } = new();

    public static void OpenHighscores(HighscoreType type) => GameManager.OpenPopup<UIHighscores>(new HighscorePopupData(type));

    protected override Node Build() => new Dialog("Header_Highscores") { View }.WithRibbon(Palette.Gold);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened() => View.Show(Data.HighscoreType);
}
