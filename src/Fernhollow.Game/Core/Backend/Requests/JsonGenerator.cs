using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Core;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Game.Core.Backend.Requests;

/// <summary>Builds one player's signed, numbered and packed request bodies.</summary>
public sealed class JsonGenerator(string id, string passphrase, IBackendModuleCompressor compressor)
{
    private readonly string _language = Application.Locale.TwoLetterISOLanguageName;
    private int _requestId;

    /// <param name="signedText">The JSON text that identifies the call; empty signs the player's id.</param>
    public byte[] GetData(JObject? payload, string signedText)
    {
        var signature = Wire.Signature(signedText, id, passphrase);
        var common = new GeneralInformation(id, passphrase, signature, FernDateTime.UtcNow, _requestId++, _language);
        return compressor.Compress(common.ToBody(payload));
    }
}
