using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Joining;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Model.Guild;

namespace Fernhollow.Journeys.Playthrough;

// Joins the best open guild, and looks again after a while if there is none.
internal sealed partial class Gardener
{
    private static readonly TimeSpan BetweenGuildVisits = TimeSpan.FromMinutes(5);

    private TimeSpan _nextGuildVisit;

    private Move? JoinGuild() => FeatureManager.IsUnlocked(FeatureType.Guild) && !game.User.HasGuild && diary.Played >= _nextGuildVisit
        ? new("guild", JoinOpenGuild)
        : null;

    private void JoinOpenGuild()
    {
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
