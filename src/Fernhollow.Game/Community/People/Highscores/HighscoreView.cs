/*
 * Shows one ranking, chosen by a measure in the drop-down and by a tab for the top or the player's
 * surroundings. Both choices end in GetHighscores, which stores the pair in _type and _top and
 * asks SubModule_Highscore. The answer returns through OnGetHighscore to RefreshHighscores, which
 * fills the list. While _type is null, choosing a tab asks for nothing.
 */
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Community.People.Highscores;

/// <summary>One ranking at a time: its top, or the part around the player.</summary>
public sealed class HighscoreView : Section
{
    private readonly RowList<HighscoreEntry> _list = new("Highscore_Empty");
    private HighscoreType? _type;
    private bool _top;

    public HighscoreView()
    {
        this.Grow().With(TabSystem, new Row { DropDownMenu.Grow().AtMost(1100) }, _list);
        foreach (var type in Enum.GetValues<HighscoreType>())
        {
            // Reads _top when the entry is chosen, so a change of measure keeps the current tab.
            DropDownMenu.AddDropDownEntry(() => GetHighscores(type, _top), $"highscore_type_{type}".Translate());
        }

        TabSystem.AddTabEntry(() => GetHighscores(_type, top: false), "", "Highscore_TabName_Player".Translate());
        TabSystem.AddTabEntry(() => GetHighscores(_type, top: true), "", "Highscore_TabName_Top".Translate());
        SubModule_Highscore.Instance.OnGetHighscore += RefreshHighscores;
    }

    public ChangeTabSystem TabSystem { get; } = new();
    public DropDownMenu DropDownMenu { get; } = new();

    /// <summary>The rows that are shown.</summary>
    public List<HighscoreEntry> Rows => _list.Rows;

    public void Show(HighscoreType type)
    {
        // The tab is chosen before the measure, so that only one list is asked for.
        _type = null;
        TabSystem.SelectTabEntry(0);
        DropDownMenu.Active = type != HighscoreType.Active_GuildContest;
        // The entries were added in the order of Enum.GetValues, so the position there is also the
        // entry's index.
        DropDownMenu.Select(Array.IndexOf(Enum.GetValues<HighscoreType>(), type));
        TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Highscores);
    }

    private void GetHighscores(HighscoreType? type, bool top)
    {
        (_type, _top) = (type, top);
        if (type is { } measure)
        {
            SubModule_Highscore.Instance.GetHighscores(measure, top);
        }
    }

    private void RefreshHighscores(HighscoreData data, HighscoreType type)
    {
        // An answer for a measure that the player has since left is dropped.
        if (!ActiveInScene || type != _type)
        {
            return;
        }

        _list.Show(data.Highscores, (row, highscore) => row.SetEntry(highscore, type));
        // The top list starts at its first row, even if the player is in it.
        var own = _top ? null : Rows.Find(entry => entry.IsOwn);
        After(Wait.EndOfFrame, own is null ? _list.ScrollToStart : () => _list.CenterOn(own));
    }
}
