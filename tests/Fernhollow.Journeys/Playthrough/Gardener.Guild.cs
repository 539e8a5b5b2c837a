/*
 * Offers the guild's share of the moves: joining, giving to the running quest and filling a field
 * of the contest board. JoinGuild, HelpGuild and PlayBoard decide from the game's state alone and
 * give null when nothing is due; the screens are driven later, when the move they return is made.
 * Joining is paced by played time through _nextGuildVisit, the board by OnceALevel, and the quest
 * by what GuildLacks says is still missing.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Guild.Board;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Joining;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Guild.Quests;
using Fernhollow.Journeys.Guild;
using Fernhollow.Model.Guild;

namespace Fernhollow.Journeys.Playthrough;

// Joins the best open guild, and looks again after a while if there is none. Then gives to its quests and its board what can be spared.
internal sealed partial class Gardener
{
    private const int LeastGift = 20;

    private static readonly TimeSpan BetweenGuildVisits = TimeSpan.FromMinutes(5);

    /// <summary>
    /// Starts at zero, so the first look is due as soon as guilds are unlocked. It is measured on
    /// diary.Played: a look at 12 minutes puts the next one at 17.
    /// </summary>
    private TimeSpan _nextGuildVisit;

    private Move? JoinGuild() => FeatureManager.IsUnlocked(FeatureType.Guild) && !game.User.HasGuild && diary.Played >= _nextGuildVisit
        ? new("guild", JoinOpenGuild)
        : null;

    /// <summary>
    /// Zero without a guild, without a running quest, or when the quest does not ask for the plant.
    /// With 500 needed and 380 given it is 120.
    /// </summary>
    private int GuildLacks(int plant) => game.User.HasGuild && GuildManager.QuestRuns
        && SubModule_Guild.Instance.GuildQuestInProgress is { } quest && quest.Progress.TryGetValue(plant, out var given)
            ? Config.GuildQuests[quest.ConfigId].Needs().Find(need => need.Id == plant).Amount - given
            : 0;

    /// <summary>
    /// The smaller of the lack and LeastGift must be at hand: with 120 lacking 20 spare units will
    /// do, with 8 lacking 8 will. The first plant that passes is given.
    /// </summary>
    private Move? HelpGuild() => (
        from plant in Plants
        let lack = GuildLacks(plant.Id)
        let spare = Surplus(plant) + lack
        where lack > 0 && spare >= Math.Min(lack, LeastGift)
        select new Move("guild quest", () => GiveToGuild(plant.Id, spare), plant.Id)).FirstOrDefault();

    private void GiveToGuild(int plant, long amount)
    {
        game.EnterRoom<UIGuildActiveQuest>("Guild_Quest");
        game.GiveToQuest(plant, amount);
    }

    private Move? PlayBoard() => game.User.HasGuild && GuildManager.GetCurrentGuildContest() is { } contest
        ? OnceALevel("board", () => GiveToBoard(Config.GuildContestMap[contest.MapId].Fields))
        : null;

    /// <summary>
    /// Fills at most one field a visit, the first that CanFill accepts.
    /// </summary>
    private void GiveToBoard(IReadOnlyList<int> kinds)
    {
        var board = game.EnterRoom<UIGuildContestOverview>("Guild_Contest");
        if (game.FindAll<GuildContestFieldButton>(board).Find(CanFill) is { } field)
        {
            game.Click(field);
            var form = game.Screen<UIDonate>();
            game.Type(game.Find<TextInput>(within: form), $"{NeedOf(field).Amount}");
            game.Click("Donation_DonateButton", form);
            game.WaitUntilClosed<UIDonate>();
            game.Settle();
        }

        // The button's FieldId is a position in kinds, and the number found there is the key into
        // GuildContestFields. The need is taken for the kind's MaxAmount.
        NeedItem NeedOf(GuildContestFieldButton each)
        {
            var kind = Config.GuildContestFields[kinds[each.FieldId]];
            return kind.Need(kind.MaxAmount);
        }

        bool CanFill(GuildContestFieldButton each) => each.FieldState == ContestFieldState.Free
            && NeedOf(each) is { Type: NeededType.Product } need && CanSell(new(need.Id, need.Amount));
    }

    private void JoinOpenGuild()
    {
        // Set before the visit, so a search that finds no open guild also waits its turn.
        _nextGuildVisit = diary.Played + BetweenGuildVisits;
        var hall = game.Visit<UIGuildless>(FeatureType.Guild);
        game.Settle();
        if (game.FindAll<GuildButton>(hall).Find(card => card.Guild is { Application: ApplicationType.open, IsFull: false }) is { } open)
        {
            game.Click(open.Card);
            game.ClickText("Button_JoinGuild_Open", game.Screen<UIGuildApplication>());
            game.Screen<UIGuildOverview>();
        }
    }
}
