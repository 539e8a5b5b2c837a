/*
 * Shows the guild's members under two headings, with buttons to invite players or to buy more
 * slots. SetView does all the filling. It runs at each opening, and again through WhileShown when
 * the guild or the shop reports a change while the screen is visible.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Members;

/// <summary>The members, with the leader and the co-leaders first.</summary>
public sealed class UIGuildMember : Screen, IMemberScreen
{
    private readonly RowList<UserEntry> _list = new();
    private readonly Label _leaders = new(TextStyle.Strong, "Guild_Leader"), _members = new(TextStyle.Strong, "Guild_Member");
    private readonly TextButton _add = new("Guild_Add_NewMember", icon: KitArt.Plus);
    private readonly TextButton _moreSlots = new("Guild_MoreMembers", ButtonStyle.Blue);

    protected override Node Build() =>
        new Dialog("Guild_Member_Management") { _list.With(_leaders, _members), new ButtonRow { _add, _moreSlots } };

    protected override void Initialize()
    {
        _add.Clicked.Add(() => GameManager.OpenPopup<UIGuildSearchUser>());
        _moreSlots.Clicked.Add(() => GameManager.OpenPopup<UIGuildBuyMoreMember>());

        var refill = this.WhileShown(SetView);
        Guilds.OnRemoveMember += refill;
        Guilds.OnEditMember += refill;
        Guilds.OnLoadMember += refill;
        Guilds.OnNotification += refill;
        Guilds.OnRankNotification += refill;
        Guilds.OnOverviewLoad += refill;
        // A purchase may have added slots, which changes the button that SetView offers below the
        // list.
        SubModule_Premium.Instance.OnBuy += (_, _, _) => refill();
    }

    protected override void OnOpened() => SetView();

    /// <summary>
    /// Leading means having no rank id, as the leader, or holding the protected co-leader rank. A
    /// rank that merely bears that name without being protected does not count.
    /// </summary>
    private static bool Leads(GuildMember member) =>
        member.RankId is null || Guilds.GetRank(member.RankId) is { Protected: true, Name: GuildRank.CoLeader };

    private void SetView()
    {
        // The leader sorts as 0, co-leaders as 1 and the rest as 2. The sort is stable, so members
        // within a group keep the order of the guild's list.
        var members = Guilds.GuildMembers.OrderBy(member => member.RankId is null ? 0 : Leads(member) ? 1 : 2).ToList();
        _list.Show(members, (row, member) => row.SetToGuildMember(member));

        var leading = members.Count(Leads);
        // The second heading is hidden when nobody would stand below it.
        _members.Active = leading < members.Count;
        // The headings share one parent with the rows, so every node is brought to the front in
        // turn to give the final order. With 2 leading out of 5 members that is: heading, rows 1
        // and 2, heading, rows 3 to 5. This relies on the leading members being sorted first.
        List<Node> inOrder = [_leaders, .. _list.Rows.Take(leading), _members, .. _list.Rows.Skip(leading)];
        inOrder.ForEach(node => node.BringToFront());

        // At most one of the two buttons shows: inviting needs room in the guild, buying slots
        // needs a full one and a next slot in the configuration.
        _add.Active = Guilds.HasRight(MemberRight.manage_applications) && !OwnGuild.IsFull;
        _moreSlots.Active = OwnGuild.IsFull && ConfigManager.Config.NextMemberSlot(OwnGuild) is not null;
    }
}
