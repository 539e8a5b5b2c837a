/*
 * Lists the guild's ranks and offers a way to add another. SetView fills the rows from
 * Guilds.GuildRanks and picks one of three states for the last row: a free slot to use, a slot to
 * buy, or the maximum. Each GuildRankEntry opens its rank for editing or viewing and, if the
 * player may edit it, can remove it.
 */
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Management;

/// <summary>The guild's ranks, and the way to another.</summary>
public sealed class UIGuildManagementRankView : Section
{
    private readonly Action<Action> _send;
    private readonly RowList<GuildRankEntry> _rows = new();
    private readonly SettingRow<GuildCurrencyButton> _add = new("Guild_AddRank", GuildArt("Insignia_Own"));

    /// <param name="send">Posts a call, and locks the screen until its answer.</param>
    public UIGuildManagementRankView(Action<Action> send)
    {
        _send = send;
        this.With(new Label(TextStyle.Small, "Guild_Additional_Ranks"), _rows, _add);
    }

    public void SetView()
    {
        _rows.Show(Guilds.GuildRanks, (row, rank) => row.SetEntry(rank));
        // Only the last branch shows this line again; without the reset it would stay after a rank
        // was removed from a full guild.
        _add.Detail.Active = false;
        // Asked before the price, so that a guild uses the slot it has before it is offered
        // another.
        if (OwnGuild.HasFreeRankSlot(Guilds.GuildRanks))
        {
            // Paid for already: its rank was removed, or never saved.
            _add.Control.SetFreeButton(GuildManager.OpenAddRank, "PremiumOffer_ForFree".Translate(), right: MemberRight.manage_ranks);
        }
        else if (ConfigManager.Config.NextRankSlot(OwnGuild) is { } step)
        {
            // This buys only the slot. The management screen opens the form for the new rank once
            // the purchase is answered.
            _add.Control.SetButton(() => _send(Guilds.IncreaseRankSlots), step.UpgradeCurrency, step.UpgradePrice);
        }
        else
        {
            (_add.Detail.Active, _add.Detail.Text) = (true, "Guild_MaxRankReached".Translate());
            _add.Control.SetMaximum();
        }
    }
}

/// <summary>One rank, to look at or to change and remove.</summary>
public sealed class GuildRankEntry : ListRow
{
    private readonly GuildRankEntryText _name = new();
    private readonly TextButton _open = new TextButton().Compact();
    private readonly IconButton _remove = new(KitArt.Bin, ButtonStyle.Red, 120) { Name = "Remove" };

    public GuildRankEntry() => this.With(_name, _remove, _open);

    public void SetEntry(GuildRank rank)
    {
        // The same rule as MayEdit in UIGuildEditRank; the two must agree, or the button would
        // promise an edit that the screen refuses.
        var mayEdit = !rank.Protected && Guilds.HasRight(MemberRight.manage_ranks);
        _name.SetEntry(rank);
        _open.Text = (mayEdit ? "Guild_Edit_Rank" : "Guild_Show_Rank").Translate();
        _remove.Active = mayEdit;
        // Both cases open the same screen, which locks its own fields when the rank may only be
        // viewed.
        _open.SetButton(mayEdit ? ButtonStyle.Green : ButtonStyle.Blue, () => GuildManager.OpenEditRanks(rank));
        // The default rank is looked up at the click and may be missing, which the fallback
        // covers. Set replaces the handler for the rank that this row showed before.
        _remove.Clicked.Set(() => GuildManager.OpenRemoveRank(rank.Id, Guilds.GuildRankDefault?.Id ?? ""));
    }
}
