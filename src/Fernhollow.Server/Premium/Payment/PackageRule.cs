namespace Fernhollow.Server.Premium.Payment;

/// <summary>What the store packages of one feature buy; the rule may refuse, and the receipt then stays open.</summary>
internal sealed record PackageRule(Func<Player, string, bool> Owns, Action<Player, string> Book);
