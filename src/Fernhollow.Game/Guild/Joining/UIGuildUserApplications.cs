/*
 * Lists the player's guild requests on two tabs by giving the base screen a source list, a filter
 * and a way to fill each row.
 */
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Joining;

/// <summary>The invitations that the player has received, and the applications that they have sent.</summary>
public sealed class UIGuildUserApplications() : RequestsScreen<GuildButton>("Tab_ReceivedRequest", "Tab_SentRequest")
{
    protected override List<GuildApplication> Requests => Guilds.UserGuildApplications;

    protected override void Initialize()
    {
        base.Initialize();
        Guilds.OnLoadUserRequests += RefreshView;
        Guilds.OnOverviewLoad += OnClickClose;
    }

    /// <summary>
    /// Both sides must agree: an invitation belongs to Received (true and true), a sent application
    /// to the other tab (false and false).
    /// </summary>
    protected override bool IsOn(GuildRequestTabName tab, GuildApplication request) =>
        request.IsInvitation == (tab == GuildRequestTabName.Received);

    protected override void Fill(GuildButton row, GuildApplication request) =>
        row.SetApplication(request, request.IsInvitation ? GuildButtonType.ReceivedRequest : GuildButtonType.SentRequest);
}
