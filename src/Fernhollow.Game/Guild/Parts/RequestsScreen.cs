using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>Which half of the requests is listed.</summary>
public enum GuildRequestTabName { Sent, Received }

/// <summary>The applications and invitations of one side, on a tab for those received and one for those sent.</summary>
public abstract class RequestsScreen<TRow>(string receivedKey, string sentKey) : Screen where TRow : Node, new()
{
    private readonly ChangeTabSystem _tabs = new();
    private readonly RowList<TRow> _rows = new("Guild_No_Requests");

    protected GuildRequestTabName Tab { get; private set; }

    /// <summary>The requests of both tabs.</summary>
    protected abstract List<GuildApplication> Requests { get; }

    protected sealed override Node Build() => new Dialog("Header_GuildRequest") { _tabs, _rows };

    protected override void Initialize()
    {
        _tabs.AddTabEntry(() => ChangeTab(GuildRequestTabName.Received), "", receivedKey.Translate());
        _tabs.AddTabEntry(() => ChangeTab(GuildRequestTabName.Sent), "", sentKey.Translate());
        GuildViews.Guilds.OnApplicationConfirm += (_, _) => RefreshView();
    }

    // The player may have been sent here by the number of all requests.
    protected sealed override void OnOpened() =>
        _tabs.SelectTabEntry(Requests is not [] && !Requests.Exists(request => IsOn(GuildRequestTabName.Received, request)) ? 1 : 0);

    /// <summary>Whether a request belongs on a tab.</summary>
    protected abstract bool IsOn(GuildRequestTabName tab, GuildApplication request);

    protected virtual void ChangeTab(GuildRequestTabName tab)
    {
        Tab = tab;
        RefreshView();
    }

    protected abstract void Fill(TRow row, GuildApplication request);

    protected void RefreshView()
    {
        if (ActiveInScene)
        {
            _rows.Show(Requests.Where(request => IsOn(Tab, request)), Fill);
        }
    }
}
