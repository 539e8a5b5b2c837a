using System.Globalization;
using System.Text.RegularExpressions;

namespace Fernhollow.Server.Core;

/// <summary>Brings a player's dates back when the server's clock had run ahead and was put right.</summary>
/// <remarks>Otherwise crops, customers and pauses from that time would take as much longer as it was ahead.</remarks>
public static partial class TurnedClock
{
    // Dates from before the clock was wrong may be in the future rightly: a long protection stays as it was paid for.
    private static readonly TimeSpan s_longestAbsence = TimeSpan.FromDays(30);

    extension(Player player)
    {
        /// <summary>Moves every stored date that is still to come, if the player was last seen later than now.</summary>
        internal void FollowClock()
        {
            var (session, now) = (player.Session, player.Now);
            var lastCall = session.Database.Number("SELECT max(answered) FROM replays WHERE player = $1", player.Id) ?? 0;
            var ahead = TimeSpan.FromTicks(Math.Max(lastCall, player.User.LastLogin.Ticks) - now.Ticks);
            if (ahead <= TimeSpan.Zero)
            {
                return;
            }

            // As text, which reaches every feature's documents and what the client saved for itself.
            session.Players.Save();
            foreach (var (key, json) in session.Database.Query(
                "SELECT key, json FROM player_state WHERE player = $1", row => (row.GetString(0), row.GetString(1)), player.Id))
            {
                session.Database.Execute(
                    "UPDATE player_state SET json = $3 WHERE player = $1 AND key = $2",
                    player.Id, key, StoredDate().Replace(json, date => Move(date.Value, now, ahead)));
            }

            session.Database.Execute("UPDATE replays SET answered = $2 WHERE player = $1 AND answered > $2", player.Id, now.Ticks);
            session.Features.Tell(feature => feature.OnClockTurnedBack(session));
        }
    }

    private static string Move(string date, DateTime now, TimeSpan ahead)
    {
        var stored = DateTime.Parse(date, CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal);
        return stored > now && stored - ahead is var moved && moved > now - s_longestAbsence ? Wire.Write(moved).Trim('"') : date;
    }

    [GeneratedRegex("""(?<=")\d{4}-\d\d-\d\dT\d\d:\d\d:\d\d(\.\d+)?Z(?=")""")]
    private static partial Regex StoredDate();
}
