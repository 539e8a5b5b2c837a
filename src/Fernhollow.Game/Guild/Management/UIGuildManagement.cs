using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Management;

/// <summary>Runs the guild, on a tab for each of the two rights that the player holds. The guild's bank pays for everything.</summary>
public sealed class UIGuildManagement : Screen, IMemberScreen
{
    private readonly GuildButton _card = new();
    private readonly ChangeTabSystem _tabs = new();
    private readonly UIGuildManagementMainView _main;
    private readonly UIGuildManagementRankView _ranks;

    public UIGuildManagement() => (_main, _ranks) = (new(Send), new(Send));

    protected override Node Build() => new Dialog("Guild_Management") { _card, _tabs, _main.Grow(), _ranks.Grow() };

    protected override void Initialize()
    {
        var refill = this.WhileShown(RefreshView);
        var answered = StopAwaiting + refill;
        Guilds.OnEditGuild += answered;
        Guilds.OnIncreaseMemberSlots += answered;
        Guilds.OnBuyQuestBoost += answered;
        Guilds.OnIncreaseRankSlots += answered + this.WhileShown(GuildManager.OpenAddRank);

        // A refusal mostly means that another member was quicker.
        var refused = answered + this.WhileShown(Guilds.LoadUserGuild);
        Guilds.OnEditGuildFail += _ => refused();
        Guilds.OnIncreaseMemberSlotsFail += _ => refused();
        Guilds.OnBuyQuestBoostFail += _ => refused();
        Guilds.OnIncreaseRankSlotsFail += _ => refused();

        Guilds.OnNotification += refill;
        Guilds.OnAddRank += refill;
        Guilds.OnEditRank += refill;
        Guilds.OnRankLoad += _ => refill();
        Guilds.OnLoadUserGuild += _ => refill();
    }

    protected override void OnOpened()
    {
        _tabs.ClearTabEntries();
        AddTab(MemberRight.edit_guild, "Guild_Management", _main);
        AddTab(MemberRight.manage_ranks, "Guild_Ranks", _ranks);
        _tabs.SelectTabEntry(0);
        RefreshView();

        // No notification tells of another member's new colour, rank slot or removed rank.
        Guilds.LoadUserGuild();
        Guilds.LoadGuildRanks(OwnGuild.Id);
    }

    private void AddTab(MemberRight right, string key, Node view)
    {
        if (Guilds.HasRight(right))
        {
            _tabs.AddTabEntry(() => (_main.Active, _ranks.Active) = (view == _main, view == _ranks), "", key.Translate());
        }
    }

    private void RefreshView()
    {
        _card.SetGuild(OwnGuild, GuildButtonType.Static);
        _main.SetView();
        _ranks.SetView();
    }

    private void Send(Action post)
    {
        AwaitAnswer();
        post();
    }
}

/// <summary>One thing that can be changed or bought: a picture, what it is and how it stands, and the control for it.</summary>
internal sealed class SettingRow<TControl> : ListRow where TControl : Node, new()
{
    public SettingRow(string? key, Sprite? picture)
    {
        Name = key ?? Name;
        Padding = new Insets(Gap.Medium, Gap.Tiny);
        Title = new Label(TextStyle.Strong, key).Left();
        this.With(new Image(picture).Sized(96), new Section { Spacing = 0, Children = [Title, Detail] }.Wide(0).Grow(), Control);
    }

    public Label Title { get; }
    public Label Detail { get; } = new Label(TextStyle.Hint).Left();
    public TControl Control { get; } = new();
}
