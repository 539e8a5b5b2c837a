using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Core;

/// <summary>A signed call to the game server, declared once for the client that posts it and the server that answers it.</summary>
/// <param name="path">The address below the server's base URL.</param>
/// <param name="signedMembers">The payload members whose JSON texts, joined, are signed; with none, the player's id is.</param>
public sealed class Call<TRequest, TAnswer>(string path, params string[] signedMembers)
    where TRequest : class
    where TAnswer : class
{
    public string Path => path;

    /// <summary>Whether null members are left out of the payload instead of travelling as JSON null.</summary>
    public bool OmitsNulls { get; init; }

    /// <summary>Whether the call changes nothing and no screen waits for it, so that a running game can do without its answer.</summary>
    public bool IsRefresh { get; init; }

    /// <summary>Whether the call reports what the player has done and the game has booked, so that it must not get lost.</summary>
    public bool IsReport { get; init; }

    /// <summary>Makes the signed text from the payload, for the rare call that does not sign plain members.</summary>
    public Func<JObject, string>? Signs { get; init; }

    public JObject Payload(TRequest request) => Wire.ToObject(request, OmitsNulls);

    /// <summary>The text that identifies this payload in its signature; empty stands for the player's id.</summary>
    public string SignedText(JObject payload) =>
        Signs?.Invoke(payload) ?? string.Concat(signedMembers.Select(name => payload[name]?.ToString(Formatting.None) ?? "null"));
}

/// <summary>The payload of a call that sends, or is answered with, nothing but the envelope.</summary>
public sealed class None
{
    public static None Value { get; } = new();
}
