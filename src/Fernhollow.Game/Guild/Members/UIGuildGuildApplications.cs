/*
 * Splits the guild's open requests between a tab for received applications and a tab for sent
 * invitations. IsOn decides which tab a request belongs to, and Fill draws it through
 * SetGuildApplication. Changing the tab also reloads a list that has grown old, and
 * OnApplicationsLoad then refreshes the view.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Members;

/// <summary>The applications that the guild has received, and the invitations that it has sent.</summary>
public sealed class UIGuildGuildApplications()
    : RequestsScreen<UserEntry>("Tab_ReceivedRequest_Guild", "Tab_SentRequest_Guild"), IMemberScreen
{
    private static readonly TimeSpan StaleAfter = TimeSpan.FromSeconds(60);

    protected override List<GuildApplication> Requests => Guilds.GuildApplications;

    protected override void Initialize()
    {
        base.Initialize();
        Guilds.OnApplicationsLoad += RefreshView;
    }

    protected override void ChangeTab(GuildRequestTabName tab)
    {
        base.ChangeTab(tab);
        // Switching to and fro within 60 seconds of the last update asks the server for nothing
        // new.
        if (FernDateTime.UtcNow - Guilds.LastGuildApplicationUpdate > StaleAfter)
        {
            Guilds.LoadApplications();
        }
    }

    /// <summary>
    /// Compares two truths: the Sent tab takes invitations, the other tab takes what is no
    /// invitation.
    /// </summary>
    protected override bool IsOn(GuildRequestTabName tab, GuildApplication request) =>
        request.IsInvitation == (tab == GuildRequestTabName.Sent);

    protected override void Fill(UserEntry row, GuildApplication request) => row.SetGuildApplication(request);
}
