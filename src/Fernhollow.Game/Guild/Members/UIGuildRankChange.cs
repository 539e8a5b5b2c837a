using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Members;

/// <summary>The member who is to get another rank.</summary>
public sealed record GuildEditMemberPopupData(GuildMember GuildMember) : IPopupData;

/// <summary>Offers the other ranks, as far as the change of rights is the player's to make.</summary>
public sealed class UIGuildRankChange : Screen<GuildEditMemberPopupData>, IMemberScreen
{
    private readonly RowList<GuildChangeRankEntry> _ranks = new();

    protected override Node Build() => new Dialog("Guild_RankChange_Header", DialogSize.Small)
    {
        new Label(TextStyle.Body, "Guild_RankChange_Description"),
        _ranks.Grow(0).High(600),
    };

    protected override void Initialize() => Guilds.OnRankLoad += _ => this.WhileShown(SetView)();

    protected override void OnOpened()
    {
        SetView();

        // No notification tells of a rank that another member has removed.
        Guilds.LoadGuildRanks(OwnGuild.Id);
    }

    private void SetView()
    {
        var held = Guilds.GetRank(Data.GuildMember.RankId) ?? new();
        _ranks.Show(
            Guilds.GuildRanks.Where(rank => rank != held && GuildRules.MayMove(Guilds.HasRight, held, rank)),
            (row, rank) => row.SetEntry(rank, HandleButtonClick));
    }

    private void HandleButtonClick(string rankId)
    {
        GuildManager.Await(() => Guilds.EditMember(rankId, Data.GuildMember.UserId));
        OnClickClose();
    }
}

/// <summary>One rank to choose.</summary>
public sealed class GuildChangeRankEntry() : CardButton(Axis.Horizontal)
{
    private GuildRankEntryText Face => field ??= Add(new GuildRankEntryText());

    public void SetEntry(GuildRank rank, Action<string> choose)
    {
        Face.SetEntry(rank);
        Clicked.Set(() => choose(rank.Id));
    }
}
