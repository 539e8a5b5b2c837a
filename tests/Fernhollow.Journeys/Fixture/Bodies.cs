using Fernhollow.Game.Core.Backend.Requests;

namespace Fernhollow.Journeys.Fixture;

/// <summary>Reads the bodies of requests and answers, which travel packed.</summary>
internal static class Bodies
{
    extension(HttpContent? content)
    {
        public byte[] Bytes()
        {
            using var body = new MemoryStream();
            content?.CopyTo(body, null, CancellationToken.None);
            return body.ToArray();
        }

        public string Unpacked() => new BackendModuleGZipCompressor().Decompress(content.Bytes());
    }
}
