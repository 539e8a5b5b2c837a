namespace Fernhollow.Journeys.Faults;

/// <summary>What can befall one request.</summary>
public enum Fault
{
    None,
    RequestDropped,
    AnswerDropped,
    Slow,

    /// <summary>The answer takes longer than the game waits.</summary>
    TooSlow,

    /// <summary>The server gets the request again, some time later.</summary>
    Repeated,

    AnswerCutShort,
    Noise,

    /// <summary>JSON, but not from the game's server.</summary>
    ForeignJson,

    /// <summary>The server's own answer, with members of the wrong type.</summary>
    WrongShape,

    /// <summary>A proxy's 404 page.</summary>
    ErrorPage,

    ServerError,
    BadGateway,
}
