/*
 * Runs a guild's contest board from the first donation to the payment of the reward. Each action
 * on a field builds a Move, which checks the member, the contest and the position, then changes
 * the board and calls Save to store it. Save also sets the deadline for the contest's end. Finish
 * then returns the helpers, pays donors who are no longer in the guild and sets a second deadline,
 * at which SendUncollected pays members who have not called Collect. The player's
 * GuildEarnings.RewardedContest keeps these ways from paying the same contest twice.
 */
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;
using Fernhollow.Server.Community.People;
using Fernhollow.Server.Storage;
using static Fernhollow.Model.Guild.ApiCalls_Guild;
using static Fernhollow.Model.Guild.GuildContestFieldType;

namespace Fernhollow.Server.Guild;

/// <summary>The contest board: filling, buying and boosting its fields, and the reward at the end.</summary>
internal sealed class GuildContestFeature : ServerFeature
{
    /// <summary>
    /// The first two name deadlines, and must match between MapDeadline and Deadlines.Set; the
    /// third is the refusal for a field that is not in the state the action needs.
    /// </summary>
    private const string End = "guild contest", Uncollected = "guild contest reward", Outdated = "guildcontest_field_statusoutdated_info";

    public override void Map(Routes routes)
    {
        routes.Map(GuildContestOverview, Overview);
        routes.Map(GuildContestCollectRewards, Collect);
        routes.Map(GuildContestDonate, Donate);
        routes.Map(GuildContestFieldBuy, Buy);
        // The route fixes the kind of helper, and Place compares it with the field's type, so a
        // dwarf's id is never looked up among the bees.
        routes.Map(GuildContestDwarfPlace, (player, request) => Place(player, request, Dwarf, request.DwarfId));
        routes.Map(GuildContestBeePlace, (player, request) => Place(player, request, Bee, request.BeeId));
        routes.Map(GuildContestSnailPlace, (player, request) => Place(player, request, Snail, request.SnailId));
        routes.Map(GuildContestDwarfRemove, (player, request) => Remove(player, request, Dwarf));
        routes.Map(GuildContestBeeRemove, (player, request) => Remove(player, request, Bee));
        routes.Map(GuildContestSnailRemove, (player, request) => Remove(player, request, Snail));
        routes.MapDeadline(End, Finish);
        routes.MapDeadline(Uncollected, SendUncollected);
    }

    /// <summary>What the last contest owes a member.</summary>
    public static GuildContestRewardTier? DueTo(Player member, StoredGuild guild) =>
        member.Config.GetLastGuildContest(member.Now) is { } contest && contest.End <= member.Now
            ? DueTo(member, guild, contest.Id, contest.End)
            : null;

    /// <summary>Sends a leaving member what the last contest owes them, since they can no longer collect it.</summary>
    public static void SendDue(Player member, StoredGuild guild)
    {
        // DueTo reads the member's seat, so this has to run before the seat is given up.
        if (DueTo(member, guild) is { } tier)
        {
            Send(member, guild.Charter.Board.ContestId, tier.Reward);
        }
    }

    // Joining after the end earns nothing.
    private static GuildContestRewardTier? DueTo(Player member, StoredGuild guild, int contestId, DateTime? end) =>
        guild.SeatOf(member.Id).Joined < end && RewardsOf(member, guild, contestId) is { Collected: false } rewards
            ? rewards.Reached()
            : null;

    private static void Send(Player player, int contestId, GuildContestRewardResponseData reward)
    {
        // This mark comes back as Collected from RewardsOf, which makes DueTo return null for this
        // contest from then on.
        player.State<GuildEarnings>().RewardedContest = contestId;
        player.ReceiveSystemMessage(GuildContestReward.Sent, new()
        {
            Currencies = reward.Currencies ?? [],
            Dwarfs = reward.Dwarfs,
            Bees = reward.Bees,
            Snails = reward.Snails,
        });

        // No message can carry these; the game finds them when it next loads the player.
        player.Grant((reward with { Currencies = null, Dwarfs = null, Bees = null, Snails = null }).Rewards());
    }

    private static GuildBoard BoardOf(StoredGuild guild, int contestId)
    {
        var last = guild.DraftOfBoard;
        // A guild that has not yet played this contest gets an empty board, which replaces the
        // previous one only when Move.Save stores it.
        return last.ContestId == contestId ? last : new() { ContestId = contestId };
    }

    // The guild's rank raises the currencies.
    private static GuildContestReward RewardsOf(Player member, StoredGuild guild, int contestId)
    {
        // A guild without a rank adds 0 and gets the plain reward; a boost of 25 makes percent 125
        // and turns a payment of 40 into 50.
        var percent = 100 + (member.Config.GetGuildContestRank(guild.Charter.Record.ContestPoints)?.RewardBoostPercentage ?? 0);
        var tiers = member.Data.Read<BoardPlan>(BoardPlan.FileName).Tiers.ConvertAll(tier => tier with
        {
            Reward = tier.Reward with
            {
                Currencies = tier.Reward.Currencies?.ToDictionary(pay => pay.Key, pay => pay.Value * percent / 100),
            },
        });
        return new(tiers, BoardOf(guild, contestId).Score, Collected: member.State<GuildEarnings>().RewardedContest == contestId);
    }

    private static GuildContestOverviewResponseData Overview(Player player, GuildContestBaseRequestData request)
    {
        var guild = player.MemberOf(request.GuildId);
        var map = player.Config.GuildContestMap[player.Config.GuildContests.Known(request.ContestId).MapId];
        var board = BoardOf(guild, request.ContestId);
        return new(
            board.Score,
            [.. Enumerable.Range(0, map.Fields.Length).Select(Describe)],
            [.. board.Donations.Values.OrderByDescending(donor => donor.DonationScore)],
            RewardsOf(player, guild, request.ContestId));

        GuildContestFieldData Describe(int position)
        {
            // At supplies a blank field for a position that nobody has touched, so it is shown
            // with progress 0.
            var field = board.At(position);
            var shown = new GuildContestFieldData
            {
                FieldId = position,
                Cooldown = field.Cooldown,
                Progress = field.Progress,
                Unlocked = board.IsUnlocked(map, position),
            };
            if (field.Booster is { } booster)
            {
                var owner = player.Session.Players.Known(booster.PlayerId);
                shown.Place(booster.Kind, booster.HelperId, booster.BoostValue, owner.User.UserName);
            }

            return shown;
        }
    }

    private static GuildContestCollectRewardsResponseData Collect(Player player, GuildContestBaseRequestData request)
    {
        var tier = DueTo(player, player.MemberOf(request.GuildId));
        // The tier is null if the last contest has not ended, the member joined too late or has
        // collected already, or the score reaches no tier. The id must match too, or a request for
        // an older contest would be paid from the last one.
        Refuse.If(tier is null || request.ContestId != player.Config.GetLastGuildContest(player.Now)?.Id, "guildcontest_no_reward");
        player.State<GuildEarnings>().RewardedContest = request.ContestId;
        player.Grant(tier.Reward.Rewards());
        return new(tier.Reward);
    }

    // The field takes no more than it lacks, so whoever comes second keeps the rest.
    private static GuildContestDonateResponseData Donate(Player player, GuildContestDonateRequestData request)
    {
        var move = new Move(player, request);
        var (kind, field) = (move.Kind, move.Field);
        // An amount below 1 has to be refused before the clamp, since Math.Clamp throws when its
        // upper bound lies under the lower.
        Refuse.If(request.Amount < 1, Errors.InvalidAmount);
        Refuse.If(kind.IsBooster() || request.Type != kind.TypeName(), Errors.InvalidRequest);
        Refuse.If(!move.IsUnlocked || player.MustWaitFor(field.Cooldown), Outdated);

        // With 90 of 100 in place and 25 offered, 10 are taken.
        var amount = Math.Clamp(kind.MaxAmount - field.Progress, 0, request.Amount);
        Owners.All.Take(player, kind.Need(amount));
        // The worth is the difference of two rounded totals, so that the parts add up to the
        // whole. For 10 points over 3 items, three gifts of 1 are worth 3, 3 and 4, where rounding
        // each alone would lose a point.
        var worth = WorthOf(field.Progress + amount) - WorthOf(field.Progress);
        var points = 0;
        field.Progress += amount;
        if (field.Progress >= kind.MaxAmount)
        {
            // Boosters raise only these points, which arise when the field is full and go to
            // whoever filled it; the worth of each gift stays unboosted.
            points = move.Board.PointsOf(request.FieldId, move.Kinds);
            // Progress starts over for another round after the cooldown, while WasFilled stays set
            // and keeps open the fields that this one unlocks.
            field.Progress = 0;
            field.WasFilled = true;
            field.Cooldown = player.Now.AddMinutes(kind.CooldownMinutes);
            move.Guild.Amend(charter => charter.Record.ContestPoints += points);
            move.Guild.AddScore(HighscoreType.Active_GuildContest, $"{request.ContestId}", points);
            move.Guild.AddScore(HighscoreType.GuildContest_Quarter, HighscoreNames.QuarterOf(player.Now), points);
        }

        move.Board.Credit(player.Id, points, worth);
        player.Count(Deed.GuildEventXp, worth);
        move.Save();
        return new(amount);

        int WorthOf(long progress) => (int)(progress * kind.Points / kind.MaxAmount);
    }

    private static void Buy(Player player, GuildContestFieldRequestData request)
    {
        var move = new Move(player, request, MemberRight.edit_guild);
        Refuse.If(move.IsUnlocked, Outdated);
        // A field without a price is refused, so one that only a path can open is not for sale.
        move.Guild.Pay(CurrencyIds.Premium, move.Map.PriceOf(request.FieldId) ?? throw new Refusal(Errors.InvalidRequest), player);
        move.Field.WasBought = true;
        move.Save();
    }

    private static GuildContestPlaceBoosterResponseData Place(
        Player player, GuildContestFieldRequestData request, GuildContestFieldType kind, int helperId)
    {
        var move = new Move(player, request);
        Refuse.Unless(move.Kind.FieldType == kind, Errors.InvalidRequest);
        Refuse.If(move.Field.Booster is not null || player.MustWaitFor(move.Field.Cooldown), Outdated);
        // Borrowing comes after the refusals, because it marks the helper as taken.
        var booster = move.Field.Booster = Boosters.Borrow(player, kind, helperId);
        move.Save();
        return new(booster.BoostValue);
    }

    private static void Remove(Player player, GuildContestFieldRequestData request, GuildContestFieldType kind)
    {
        var move = new Move(player, request);
        Refuse.Unless(move.Field.Booster?.Kind == kind, Outdated);
        Refuse.Unless(move.Field.Booster?.PlayerId == player.Id || move.Guild.Allows(player.Id, MemberRight.edit_guild), "Guild_No_Right");
        Boosters.GiveBack(move.Field, player.Session, remover: player);
        move.Field.Cooldown = player.Now.AddMinutes(move.Kind.CooldownMinutes);
        move.Save();
    }

    // The guild may have been disbanded since.
    private static void Finish(Session session, Deadline deadline)
    {
        foreach (var guild in Guilds.Select(session, "SELECT id FROM guilds WHERE id = $1", deadline.Subject))
        {
            guild.ReturnBoosters();
            // The end is written to the board because SendUncollected runs only when the next
            // contest starts, and then reads it from there instead of the calendar.
            guild.Amend(charter => charter.Board.Ended = deadline.Due);
            guild.Tell(new() { Name = GuildEvents.ContestEnd });
            SendToDeparted(guild, deadline.Due);
            // With no later contest in the calendar nothing is scheduled, and rewards wait for
            // Collect or SendDue.
            if (session.Data.Config.GetNextGuildContest(deadline.Due)?.Start is { } next)
            {
                session.Deadlines.Set(Uncollected, guild.Id, next);
            }
        }
    }

    // The next contest begins, and its board takes the place of the one on which the reward could be collected.
    private static void SendUncollected(Session session, Deadline deadline)
    {
        foreach (var guild in Guilds.Select(session, "SELECT id FROM guilds WHERE id = $1", deadline.Subject))
        {
            var board = guild.Charter.Board;
            foreach (var member in guild.Players)
            {
                // A board whose Ended is still null pays nobody, as no joining date compares as
                // earlier than null.
                if (DueTo(member, guild, board.ContestId, board.Ended) is { } tier)
                {
                    Send(member, board.ContestId, tier.Reward);

                    // Their game loads the guild again, and no longer marks its hall.
                    member.TellOfGuild(new() { Name = GuildEvents.ContestEnd, GuildId = guild.Id });
                }
            }
        }
    }

    // Whoever gave to the board and was thrown out before the end has earned the reward too, unless a new guild owes them as much.
    private static void SendToDeparted(StoredGuild guild, DateTime end)
    {
        var board = guild.Charter.Board;
        var donors = board.Donations.Keys.Select(guild.Session.Players.Find).OfType<Player>();
        foreach (var donor in donors.Where(donor => donor.OwnGuild?.Id != guild.Id).ToList())
        {
            // If the old guild reached a tier of 500 points and the new one 300, the old reward is
            // sent; at 500 or more it is left to the new guild. Sending marks the contest as
            // rewarded, so the donor does not get both.
            if (RewardsOf(donor, guild, board.ContestId) is { Collected: false } rewards && rewards.Reached() is { } tier
                && !(donor.OwnGuild is { } newGuild && DueTo(donor, newGuild, board.ContestId, end)?.MinPoints >= tier.MinPoints))
            {
                Send(donor, board.ContestId, tier.Reward);
            }
        }
    }

    /// <summary>A member's action on one field of the running contest.</summary>
    private sealed class Move
    {
        private readonly DateTime _end;
        private readonly int _position;

        public Move(Player player, GuildContestFieldRequestData request, MemberRight? right = null)
        {
            Guild = player.MemberOf(request.GuildId, right);
            var contest = player.Config.GetCurrentGuildContest(player.Now);
            // The id must be that of the contest now running, so a board left open from the last
            // one cannot be played on.
            Refuse.If(contest is not { End: not null } || contest.Id != request.ContestId, "guildcontest_over");
            _end = contest.End.Value;
            _position = request.FieldId;
            Map = player.Config.GuildContestMap[contest.MapId];
            Board = BoardOf(Guild, contest.Id);
            Kinds = [.. Map.Fields.Select(id => player.Config.GuildContestFields[id])];
            // This has to precede any use of Field, since GuildBoard.At would add an entry for a
            // position outside the map.
            Refuse.If(_position < 0 || _position >= Kinds.Count, Errors.UnknownId);
        }

        public StoredGuild Guild { get; }
        public DataGuildContestMap Map { get; }
        public GuildBoard Board { get; }
        public List<DataGuildContestField> Kinds { get; }

        public DataGuildContestField Kind => Kinds[_position];
        public BoardField Field => Board.At(_position);
        public bool IsUnlocked => Board.IsUnlocked(Map, _position);

        /// <summary>
        /// Setting the deadline here means that only a guild that has changed its board gets a
        /// Finish; each further save sets the same end again.
        /// </summary>
        public void Save()
        {
            Guild.Amend(charter => charter.Board = Board);
            Guild.Session.Deadlines.Set(End, Guild.Id, _end);
        }
    }
}
