using Fernhollow.Model.Guild;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Community.Neighbours;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Storage;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Guild;

/// <summary>Founding, finding, loading, changing and ending a guild.</summary>
internal sealed class GuildFeature : ServerFeature, IOwner
{
    public override History History => Guilds.History;

    public override void Map(Routes routes)
    {
        routes.Map(GuildCreate, Create);
        routes.Map(GuildDelete, (player, request) => player.LeaderOf(request.GuildId).Disband());
        routes.Map(GuildEdit, Edit);
        routes.Map(GuildEditBuy, BuyEdit);
        routes.Map(GuildBuyQuestBoost, BuyQuestBoost);
        routes.Map(GuildOverview, Overview);
        routes.Map(GuildLoad, (player, request) => Guilds.Known(player.Session, request.GuildId).Describe(player));
        routes.Map(ApiCalls.LoadUserGuild, player => player.MemberOf(null).Describe(player));
        routes.Map(GuildTop, player => List(player, player.MayUse(FeatureType.Guild) ? GuildRankings.Top(player.Session) : []));
        routes.Map(ApiCalls_Guild.GuildSearch, Search);
    }

    public void Claim(Owners owners)
    {
        // A prize for the guild is lost on a player who has none; a purchase is refused.
        owners.Reward(RewardType.GuildPoints, (player, reward) => player.OwnGuild?.AddExperience(reward.Amount));
        owners.Upgrade(AccountUpgrades.GuildMemberUpgrade, (player, amount) => player.OwnGuild?.AddMemberSlots(amount, player));
        owners.Upgrade(AccountUpgrades.GuildRankUpgrade, AddRankSlots);
        owners.Upgrade(AccountUpgrades.FreeGuildRankUpgrade, AddRankSlots);
        owners.Category(ShopCategory.GuildMembers, (player, request) => Refuse.If(
            player.MemberOf(null).Charter.Record.AdditionalMemberSlots + request.Amount > player.Config.GuildMemberIncreasePrices.Count,
            "Guild_MaxMemberReached"));
    }

    // The heir is the longest-serving co-leader, or failing that member, but never a neighbour.
    public override void OnPlayerDeleting(Player player)
    {
        GuildApplications.DropAllOf(player);
        if (player.OwnGuild is not { } guild)
        {
            return;
        }

        if (guild.LeaderId == player.Id)
        {
            var charter = guild.Charter;
            var heir = guild.Seats.Where(seat => !seat.IsLeader)
                .OrderByDescending(seat => charter.KnownRank(seat.RankId!) is { Protected: true, Name: GuildRank.CoLeader })
                .Select(seat => player.Session.Players.Known(seat.PlayerId))
                .FirstOrDefault(MayLead);
            if (heir is null)
            {
                guild.Disband();
                return;
            }

            guild.HandOver(heir);
        }

        guild.Dismiss(player);
    }

    private static bool MayLead(Player player) => Neighbourhood.ProfileOf(player) is null;

    private static void AddRankSlots(Player player, int amount) => player.OwnGuild?.Amend(charter => charter.Record.RankCount += amount);

    private static GuildsData List(Player viewer, IEnumerable<StoredGuild> guilds) =>
        new([.. guilds.Select(guild => guild.Describe(viewer))]);

    private static GuildsData Search(Player player, GuildSearch request)
    {
        player.Require(FeatureType.Guild);
        Refuse.With(GuildRules.CheckSearch(request.Search));
        return List(player, Guilds.Search(player.Session, request.Search));
    }

    private static GuildOverviewResponseData Overview(Player player)
    {
        var guild = player.MemberOf(null);
        player.ForgetGuildEvents(GuildNotices.IsInOverview);

        return new(guild.Describe(player))
        {
            Ranks = guild.Charter.Ranks,
            Members = guild.DescribeMembers(),
            News = guild.News,
            GuildQuestInProgress = guild.Quest,
            Donations = guild.Donors,
            ContestRewards = GuildContestFeature.DueTo(player, guild) is not null,
            Applications = guild.Allows(player.Id, MemberRight.manage_applications) ? GuildApplications.Of(guild) : [],
            Messages = guild.Allows(player.Id, MemberRight.use_guildchat) ? guild.Messages : [],
        };
    }

    private static GuildRecord Create(Player player, GuildCreateData request)
    {
        player.Require(FeatureType.Guild);
        var name = TypedText.Unescape(request.Name).Trim();
        var description = Typed(request.Description);
        Refuse.With(GuildRules.CheckFounding(name, description, request.Tag));
        CheckLogo(request.Logo, player.Config);
        var record = new GuildRecord
        {
            Name = name,
            Tag = request.Tag,
            Description = description,
            Logo = request.Logo,
            Application = JoinMode(request.Application),
        };
        return player.Found(record).Describe(player);
    }

    private static GuildRecord Edit(Player player, GuildEditData request)
    {
        if (request.NewLeader is { } heirId)
        {
            // The rest of such a request only repeats what the leader's game holds.
            var led = player.LeaderOf(request.GuildId);
            var heir = player.Session.Players.Known(led.SeatOf(heirId).PlayerId);
            Refuse.If(heir == player, GuildRules.NothingChanged);
            Refuse.Unless(MayLead(heir), "guild_neighbour_cannot_lead");
            led.HandOver(heir);
            return led.Describe(player);
        }

        var guild = player.MemberOf(request.GuildId, MemberRight.edit_guild);
        var held = guild.Charter.Record;
        var description = request.Description is { } sent && sent != held.Description ? Typed(sent) : held.Description;
        var mode = string.IsNullOrEmpty(request.Application) ? held.Application : JoinMode(request.Application);
        Refuse.With(GuildRules.CheckDescription(description));
        Refuse.If(description == held.Description && mode == held.Application, GuildRules.NothingChanged);

        // A game repeats the value that it leaves alone, which would undo an edit that it has not heard of.
        var changesBoth = description != held.Description && mode != held.Application;
        Refuse.If(changesBoth && player.HasYetToHear(GuildEvents.Edit), "guild_changed_meanwhile");

        guild.Amend(charter => (charter.Record.Description, charter.Record.Application) = (description, mode));
        guild.Tell(new() { Name = GuildEvents.Edit, Description = description, Applications = mode });
        guild.AddNews(GuildNewsType.guild_edited);
        return guild.Describe(player);
    }

    private static GuildRecord BuyEdit(Player player, GuildEditBuyData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.edit_guild);
        var edits = PaidEdits(request, guild.Charter.Record, player.Config).ToList();
        Refuse.If(edits.Count == 0, GuildRules.NothingChanged);

        // A game asks for one change at a time, so another member has changed the rest since.
        Refuse.If(edits.Count > 1, "guild_changed_meanwhile");
        guild.Pay(edits[0].Currency, edits[0].Price, player);
        guild.Amend(charter => edits[0].Apply(charter.Record));

        var record = guild.Describe(player);
        guild.Tell(new() { Name = GuildEvents.BuyEdit, GuildName = record.Name, Tag = record.Tag, Logo = record.Logo });
        guild.AddNews(GuildNewsType.buy_edit);
        return record;
    }

    private static IEnumerable<PaidEdit> PaidEdits(GuildEditBuyData request, GuildRecord held, FernConfigData config)
    {
        if (TypedText.Unescape(request.Name).Trim() is var name && name != held.Name)
        {
            Refuse.With(GuildRules.CheckName(name));
            yield return new(config.NameEditCurrency, config.NameEditCurrencyAmount, record => record.Name = name);
        }

        if (request.Tag != held.Tag)
        {
            Refuse.With(GuildRules.CheckTag(request.Tag));
            yield return new(config.TagEditCurrency, config.TagEditCurrencyAmount, record => record.Tag = request.Tag);
        }

        if (request.Logo != held.Logo)
        {
            CheckLogo(request.Logo, config);
            yield return new(config.LogoEditCurrency, config.LogoEditCurrencyAmount, record => record.Logo = request.Logo);
        }

        if (request.BackgroundColor != held.BackgroundColor)
        {
            var color = config.GuildBackgrounds.Known(request.BackgroundColor);
            yield return new(CurrencyIds.Premium, held.PriceOf(color), record =>
                (record.BackgroundColor, record.UnlockedBackgroundColors) =
                    (color.Id, [.. held.UnlockedBackgroundColors.Union([color.Id])]));
        }
    }

    // A further level adds its hours to those that are left.
    private static GuildRecord BuyQuestBoost(Player player, BuyQuestBoostRequestData request)
    {
        var guild = player.MemberOf(null, MemberRight.edit_guild);
        var held = guild.Charter.Record;
        Refuse.Unless(request.Level == held.BoostLevel(player.Now) + 1, "guild_changed_meanwhile");
        var row = player.Config.GuildQuestBoosts.Values.FirstOrDefault(boost => boost.Level == request.Level)
            ?? throw new Refusal(Errors.MaxLevelReached);
        var end = (held.QuestBoost?.End > player.Now ? held.QuestBoost.End : player.Now).AddHours(row.DurationHours);

        guild.Pay(CurrencyIds.Premium, row.Price, player);
        guild.Amend(charter => charter.Record.QuestBoost = new(row.Level, end));
        guild.Tell(new() { Name = GuildEvents.QuestBoostBought, Level = row.Level, End = end });
        guild.AddNews(GuildNewsType.questboost_bought);
        return guild.Describe(player);
    }

    private static string Typed(string escaped) =>
        string.Concat(TypedText.Unescape(escaped).Where(character => character == '\n' || !char.IsControl(character)));

    private static ApplicationType JoinMode(string name) =>
        GuildRules.Named<ApplicationType>(name) ?? throw new Refusal(Errors.InvalidRequest);

    private static void CheckLogo(GuildLogoData logo, FernConfigData config) => Refuse.Unless(
        Enum.GetValues<GuildLogoCategory>().All(category => config.GuildLogoParts.Known(logo.Part(category)).Category == category),
        Errors.InvalidRequest);

    private sealed record PaidEdit(int Currency, int Price, Action<GuildRecord> Apply);
}
