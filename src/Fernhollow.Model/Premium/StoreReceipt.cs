using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>The local store's proof that an account bought a product.</summary>
/// <remarks>Its key ships with the game, which is sound only because that store charges nothing.</remarks>
public sealed record StoreReceipt(string TransactionId, string ProductId, string Account, string Signature)
{
    /// <summary>The local store's number at the payment server.</summary>
    public const int PayMethod = 71;

    public static StoreReceipt Issue(string transactionId, string productId, string account, string key)
    {
        var signed = Encoding.UTF8.GetBytes(Wire.Write(new[] { transactionId, productId, account }));
        return new(transactionId, productId, account, Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), signed)));
    }
}
