using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>The local store's proof that an account bought a product.</summary>
/// <remarks>Its key ships with the game, which is sound only because that store charges nothing.</remarks>
/// <param name="PaidAt">In Unix seconds; it decides which sale counts, however late the receipt arrives. Older receipts have none.</param>
public sealed record StoreReceipt(string TransactionId, string ProductId, string Account, long? PaidAt, string Signature)
{
    /// <summary>The local store's number at the payment server.</summary>
    public const int PayMethod = 71;

    public static StoreReceipt Issue(string transactionId, string productId, string account, long? paidAt, string key)
    {
        string[] fields = paidAt is null ? [transactionId, productId, account] : [transactionId, productId, account, $"{paidAt}"];
        var signed = Encoding.UTF8.GetBytes(Wire.Write(fields));
        var signature = Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), signed));
        return new(transactionId, productId, account, paidAt, signature);
    }
}
