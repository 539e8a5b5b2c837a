using Fernhollow.Game.Community.People.Highscores;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Guild.Board;

/// <summary>The rankings from their first measure on. The overview opens <see cref="UIHighscores"/> on the contest instead.</summary>
public sealed class UIGuildContestHighscores : Screen
{
    private readonly HighscoreView _view = new();

    protected override Node Build() => new Dialog("Header_Highscores") { _view };

    protected override void OnOpened() => _view.Show(HighscoreType.Experience);
}
