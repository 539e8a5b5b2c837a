using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>The local store's proof that an account bought a product.</summary>
/// <remarks>Only the buyer can sign it, but they can sign any, which is sound only because that store charges nothing.</remarks>
/// <param name="PaidAt">In Unix seconds; it decides what was on sale, however late the receipt arrives. Older receipts have none.</param>
/// <param name="Tent">The tent that the purchase takes away.</param>
public sealed record StoreReceipt(
    string TransactionId, string ProductId, string Account, long? PaidAt, string Signature, TentPlace? Tent = null)
{
    /// <summary>The local store's number at the payment server.</summary>
    public const int PayMethod = 71;

    /// <summary>The key that a device signs with: the store's own, which ships with the game, and the buyer's passphrase.</summary>
    public static string KeyFor(string storeKey, string passphrase) =>
        KeyForHash(storeKey, Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(passphrase))));

    /// <summary>The same key, from what the server keeps of the passphrase.</summary>
    public static string KeyForHash(string storeKey, string passphraseHash) => storeKey + passphraseHash;

    public StoreReceipt SignedWith(string key) => Issue(TransactionId, ProductId, Account, PaidAt, key, Tent);

    public static StoreReceipt Issue(
        string transactionId, string productId, string account, long? paidAt, string key, TentPlace? tent = null)
    {
        string[] fields =
        [
            transactionId, productId, account,
            .. paidAt is null ? Array.Empty<string>() : [$"{paidAt}"],
            .. tent is null ? Array.Empty<string>() : [Wire.Write(tent)],
        ];
        var signed = Encoding.UTF8.GetBytes(Wire.Write(fields));
        var signature = Convert.ToHexStringLower(HMACSHA256.HashData(Encoding.UTF8.GetBytes(key), signed));
        return new(transactionId, productId, account, paidAt, signature, tent);
    }
}
