using System.Net;

namespace Fernhollow.Journeys.Faults;

/// <summary>What befalls each call in turn, the first times that a player makes it.</summary>
public enum Mishap
{
    None,

    /// <summary>The server never hears of it, and the game is refused.</summary>
    Refused,

    Late,

    /// <summary>The server has booked it, but the game has to ask again for the answer.</summary>
    Lost,
}

/// <summary>A line that has a mishap ready for each call, whatever calls there are: a refusal for each screen, and the others once.</summary>
internal sealed class UnluckyLine
{
    private const int LateSeconds = 4;
    private const string Refusal = "not_available";

    private readonly Play _game;
    private readonly Dictionary<string, Mishap> _fate;
    private readonly HashSet<string> _refused;
    private bool _isLurking;

    /// <param name="fate">The last that has befallen each call, also in other games.</param>
    /// <param name="refused">The calls that this screen has been refused.</param>
    public UnluckyLine(Play game, Dictionary<string, Mishap> fate, HashSet<string> refused)
    {
        (_game, _fate, _refused) = (game, fate, refused);
        game.NetworkPatience = TimeSpan.Zero;
        game.AllowErrors(Refusal);
        game.Network.Intercept("api", (_, askServer) => Carry(game.Network.Calls[^1], askServer));
    }

    /// <summary>What has befallen the first call of the last action.</summary>
    public (string Call, Mishap Mishap) Last { get; private set; }

    /// <summary>Lets a mishap befall the first call that the action leads to.</summary>
    public void Spoil(Action action)
    {
        (Last, _isLurking) = (("", Mishap.None), true);
        action();
        _isLurking = false;
    }

    private HttpResponseMessage Carry(string call, Func<HttpResponseMessage> askServer)
    {
        if (!_isLurking || (_refused.Contains(call) && _fate[call] == Mishap.Lost))
        {
            return askServer();
        }

        _isLurking = false;
        var mishap = _refused.Add(call) ? Mishap.Refused : ++_fate[call];
        _fate.TryAdd(call, mishap);
        Last = (call, mishap);
        if (mishap == Mishap.Refused)
        {
            return new HttpResponseMessage(HttpStatusCode.BadRequest) { Content = new StringContent($$"""{"Error":"{{Refusal}}"}""") };
        }

        var answer = askServer();
        if (mishap == Mishap.Lost)
        {
            throw new HttpRequestException("The answer was lost.");
        }

        answer.Content = new LateContent(answer.Content, _game.Clock, TimeSpan.FromSeconds(LateSeconds));
        return answer;
    }
}
