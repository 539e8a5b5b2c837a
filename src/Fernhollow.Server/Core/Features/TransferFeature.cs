using System.Security.Cryptography;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Core.Features;

/// <summary>Moving an account to another device with a short-lived code.</summary>
internal sealed class TransferFeature : ServerFeature
{
    // No characters that are easily mistaken for each other: the code is typed in by hand.
    private const string CodeCharacters = "abcdefghjkmnpqrstuvwxyz23456789";
    private const int CodeLength = 10;

    private readonly GuessLimiter _guesses = new();

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls.GetTransferCode, (player, _) => IssueCode(player), answerIsSecret: true);
        routes.Map(ApiCalls.TransferUser, Redeem, answerIsSecret: true);
    }

    private static GetTransferCodeResponse IssueCode(Player player)
    {
        var code = RandomNumberGenerator.GetString(CodeCharacters, CodeLength);
        var transfer = player.State<Transfer>();
        (transfer.CodeHash, transfer.RedeemedBy) = (Secrets.Hash(code), null);
        transfer.Expires = player.Now + GetTransferCodeResponse.Lifetime;
        return new(code);
    }

    private TransferAccountResponseData Redeem(Player receiver, TransferAccountRequestData request)
    {
        const string Error = "invalid_transfer_code";
        var players = receiver.Session.Players;
        var owner = players.FindByName(request.Username.Trim()) ?? throw new Refusal(Error);
        var transfer = owner.State<Transfer>();
        var guesser = $"{receiver.Id} {owner.Id}";
        Refuse.If(_guesses.IsBarred(guesser, receiver.Now), "too_many_tries");
        var isRight = Secrets.AreEqual(Secrets.Hash(request.TransferCode.ToLowerInvariant()), transfer.CodeHash);
        Refuse.Unless(_guesses.Count(guesser, receiver.Now, isRight), Error);
        Refuse.If(owner == receiver || receiver.Now > transfer.Expires || (transfer.RedeemedBy ?? receiver.Id) != receiver.Id, Error);

        // The code stays good for this receiver another day: were this answer lost, nobody would hold the passphrase.
        // Nor may a repeat revoke the first passphrase, which the receiver may have stored by now.
        if (transfer.RedeemedBy is not null)
        {
            return new(players.AddPassphrase(owner), owner.Id);
        }

        (transfer.RedeemedBy, transfer.Expires) = (receiver.Id, receiver.Now + GetTransferCodeResponse.Lifetime);
        return new(players.RenewPassphrase(owner), owner.Id);
    }

    private sealed class Transfer : IPlayerState
    {
        public static string Key => "transfer";

        public string? CodeHash { get; set; }
        public DateTime Expires { get; set; }
        public string? RedeemedBy { get; set; }
    }
}
