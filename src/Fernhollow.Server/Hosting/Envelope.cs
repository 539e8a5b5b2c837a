using System.Net;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Hosting;

/// <summary>What all game calls share, with or without a player: the API key going in and the common members coming out.</summary>
internal static class Envelope
{
    private const int SmallestPackedAnswer = 4096;

    public static void CheckApiKey(GameServer server, Incoming request)
    {
        if (!Secrets.AreEqual(request.Header("apiKey"), server.Options.ApiKey))
        {
            throw new Refusal("invalid_api_key", HttpStatusCode.Unauthorized);
        }
    }

    public static Reply Wrap(GameServer server, object answer)
    {
        var now = server.Options.Clock.GetUtcNow().UtcDateTime;
        var common = Wire.Write(new BaseResponse(Success: true, Maintenance: false, now, now));
        var packed = answer as HalfPacked;
        var own = packed?.Start ?? answer as string ?? Wire.Write(answer);

        // Joined as text, so that a large prepared answer is not parsed for every request.
        var json = own == "{}" ? common : string.Concat(common.AsSpan(..^1), ",", own.AsSpan(1));
        return packed is null && json.Length < SmallestPackedAnswer
            ? Reply.Text(json, Reply.JsonType)
            : Reply.Packed(json, packed?.Rest.Value);
    }
}

/// <summary>An object's JSON text whose large end is the same for everybody, and so was packed beforehand.</summary>
/// <param name="Rest">Gzip of the end. Two such pieces in a row unpack to the whole.</param>
internal sealed record HalfPacked(string Start, Lazy<byte[]> Rest);
