using Fernhollow.Server.Testing.Protocol;

namespace Fernhollow.Journeys.Fixture;

// Other people on the same server.
public sealed partial class Play
{
    private const int SecondsToAPoll = 35;

    /// <summary>A second player, who speaks the wire and has the given features.</summary>
    public ProtocolClient OtherPlayer(string name, params FeatureType[] features) => ProtocolClient.Create(Server, name, features);

    /// <summary>Plays on until the next poll has been answered and its receipts are sent.</summary>
    public void WaitForPoll()
    {
        var (seen, poll) = (Network.Calls.Count, ApiCalls_Notification.LoadNotifications.Path);
        WaitUntil(
            () => Network.Calls.Skip(seen).Any(call => call.EndsWith(poll, StringComparison.Ordinal)), SecondsToAPoll, "the game polls");
        Settle();
        Wait(3);
        Settle();
    }
}
