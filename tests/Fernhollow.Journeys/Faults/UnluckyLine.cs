using System.Net;

namespace Fernhollow.Journeys.Faults;

/// <summary>What can befall a call.</summary>
internal enum Mishap
{
    None,

    /// <summary>The server never hears of it, and the game is refused.</summary>
    Refused,

    /// <summary>The server has booked it, but the answer is lost. The game asks again, and that answer takes seconds.</summary>
    LostAndLate,
}

/// <summary>A line that has mishaps ready for whatever calls there are: a refusal for each screen that makes one, then the other once.</summary>
/// <param name="met">What has befallen so far, also in other games.</param>
internal sealed class UnluckyLine(Play game, HashSet<string> met)
{
    private const int LateSeconds = 4;
    private const string Refusal = "not_available";

    private string? _screen;
    private string? _lostCall;

    /// <summary>What has befallen the first call of the last action.</summary>
    public (string Call, Mishap Mishap) Last { get; private set; }

    public void TakeOver()
    {
        game.NetworkPatience = TimeSpan.Zero;
        game.AllowErrors(Refusal);
        game.Network.Intercept("api", (_, askServer) => Carry(game.Network.Calls[^1], askServer));
    }

    /// <summary>Lets a mishap befall the first call that an action on a screen leads to.</summary>
    public void Spoil(string screen, Action action)
    {
        (Last, _screen) = (("", Mishap.None), screen);
        action();
        _screen = null;
    }

    private HttpResponseMessage Carry(string call, Func<HttpResponseMessage> askServer)
    {
        if (call == _lostCall)
        {
            _lostCall = null;
            var late = askServer();
            late.Content = new LateContent(late.Content, game.Clock, TimeSpan.FromSeconds(LateSeconds));
            return late;
        }

        var mishap = _screen is null ? Mishap.None
            : met.Add($"{_screen} {call}") ? Mishap.Refused
            : met.Add(call) ? Mishap.LostAndLate
            : Mishap.None;
        if (mishap == Mishap.None)
        {
            return askServer();
        }

        (Last, _screen) = ((call, mishap), null);
        if (mishap == Mishap.Refused)
        {
            return new HttpResponseMessage(HttpStatusCode.BadRequest) { Content = new StringContent($$"""{"Error":"{{Refusal}}"}""") };
        }

        askServer();
        _lostCall = call;
        throw new HttpRequestException("The answer was lost.");
    }
}
