/*
 * Sends the typed phrase to Guilds and, when the answer comes, shows each guild found as a
 * suggestion card. A loaded guild overview means that the search has done its work, so it closes
 * the screen.
 */
using Fernhollow.Game.Guild.Parts;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Joining;

/// <summary>Looks for a guild to join.</summary>
public sealed class UISearchGuild() : SearchScreen<GuildButton>("Header_SearchGuild", "Input_FindGuild")
{
    protected override void Initialize()
    {
        base.Initialize();
        Guilds.OnSearchGuild += found => ShowResults(found, (card, guild) => card.SetGuild(guild, GuildButtonType.Suggestion));
        Guilds.OnSearchGuildFail += HandleSearchFail;
        Guilds.OnOverviewLoad += CloseOnAnswer;
    }

    protected override void Send(string phrase) => Guilds.SearchGuild(phrase);
}
