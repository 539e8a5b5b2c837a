using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Board;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild;

/// <summary>The game's copy of the player's guild, and every call about guilds.</summary>
public sealed partial class SubModule_Guild : SubModule<SubModule_Guild>
{
    public event Action? OnOverviewLoad, OnLoadUserRequests, OnLoadTopGuild;
    public event Action<string>? OnOverviewLoadFail, OnLoadUserRequestsFail, OnLoadTopGuildFail;
    public event Action<GuildRecord[]>? OnSearchGuild;
    public event Action<GuildRecord>? OnLoadGuild, OnLoadUserGuild;
    public event Action<string>? OnSearchGuildFail, OnLoadGuildFail, OnLoadUserGuildFail;

    /// <summary>Null while the player has none.</summary>
    public GuildRecord? Guild { get; private set; }

    public GuildRecord[] TopGuilds { get; private set; } = [];

    public GuildQuestData? GuildQuestInProgress { get; private set; }
    public int GuildQuestConfigId { get; private set; }
    public int? GuildNextQuestId { get; private set; }
    public int PreviousQuestId { get; private set; }

    /// <summary>The donors of the running quest, the most generous first.</summary>
    public List<GuildDonationMember> GuildMembersDonation { get; private set; } = [];

    public bool ContestRewardsAvailable { get; private set; }

    /// <summary>The guild, for all that only a member can reach.</summary>
    public GuildRecord OwnGuild => Guild ?? throw new InvalidOperationException("The player has no guild.");

    private GuildIdData OwnId => new(OwnGuild.Id);

    public void LoadGuildOverview() => Post(ApiCalls_Guild.GuildOverview, HandleLoadGuildOverview, HandleLoadGuildOverviewFail);

    public void LoadUserRequests() => Post(
        ApiCalls.LoadUserGuildRequests,
        answer =>
        {
            UserGuildApplications = answer.Applications;
            OnLoadUserRequests?.Invoke();
        },
        error => OnLoadUserRequestsFail?.Invoke(error));

    public void LoadTopGuilds() => Post(
        ApiCalls_Guild.GuildTop,
        answer =>
        {
            TopGuilds = answer.Guilds;
            OnLoadTopGuild?.Invoke();
        },
        error => OnLoadTopGuildFail?.Invoke(error));

    public void LoadGuildlessMethods()
    {
        LoadUserRequests();
        LoadTopGuilds();
    }

    public void SearchGuild(string phrase)
    {
        if (Passes(GuildRules.CheckSearch(phrase), OnSearchGuildFail))
        {
            Post(ApiCalls_Guild.GuildSearch, new(phrase),
                answer => OnSearchGuild?.Invoke(answer.Guilds),
                error => OnSearchGuildFail?.Invoke(error));
        }
    }

    /// <summary>Loads any guild's record. It is kept only if it is the player's own, and none is held yet.</summary>
    public void LoadGuild(string guildId) => Post(
        ApiCalls_Guild.GuildLoad, new(guildId),
        guild =>
        {
            Guild ??= User.HasGuild ? guild : null;
            OnLoadGuild?.Invoke(guild);
        },
        error => OnLoadGuildFail?.Invoke(error));

    public void LoadUserGuild() => Post(
        ApiCalls.LoadUserGuild,
        guild =>
        {
            Guild = guild;
            OnLoadUserGuild?.Invoke(guild);
        },
        error => OnLoadUserGuildFail?.Invoke(error));

    protected override void OnRegister()
    {
        SubModule_Notification.Instance.OnGuildNotification += HandleGuildNotification;
        if (ConfigManager.Instance.HasConfig)
        {
            LoadGuild();
        }
        else
        {
            ConfigManager.Instance.OnConfigLoaded += LoadGuild;
        }
    }

    /// <summary>The first load: the player's own guild, if there is one, and the lists that others choose from.</summary>
    private void LoadGuild()
    {
        Initialized = !User.HasGuild;
        if (User.HasGuild)
        {
            LoadGuildOverview();
        }

        LoadGuildlessMethods();
    }

    private void HandleLoadGuildOverview(GuildOverviewResponseData overview)
    {
        Guild = overview.Guild;
        GuildMembers = overview.Members;
        GuildRanks = overview.Ranks;
        GuildRankDefault = GuildRanks.Find(rank => rank.Default) ?? GuildRankDefault;
        GuildApplications = overview.Applications;
        LastGuildApplicationUpdate = FernDateTime.UtcNow;
        GuildNewsFeed = overview.News;
        GuildChatMessages = overview.Messages;
        GuildMembersDonation = overview.Donations;
        ContestRewardsAvailable = overview.ContestRewards;
        SetQuest(overview.GuildQuestInProgress);
        User.HasGuild = Initialized = true;
        OnOverviewLoad?.Invoke();
    }

    private void HandleLoadGuildOverviewFail(string error)
    {
        OnOverviewLoadFail?.Invoke(error);
        if (!Initialized)
        {
            // The player was removed while the game loaded, and the loading screen would wait for ever.
            Backend.RaiseNeedReload(error);
        }
    }

    private void ForgetGuild()
    {
        Guild = null;
        User.HasGuild = false;
        GuildTrophies = [];
        BoosterKind.LoadRosters();
        LoadGuildlessMethods();
    }

    /// <summary>Whether a check found nothing; what it did find goes to the fail event and to the player.</summary>
    private bool Passes(string? fault, Action<string>? failed)
    {
        if (fault is not null)
        {
            failed?.Invoke(fault);
            Backend.RaiseError(fault);
        }

        return fault is null;
    }
}
