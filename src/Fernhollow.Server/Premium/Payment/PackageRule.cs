namespace Fernhollow.Server.Premium.Payment;

/// <summary>Books a package that was paid for at a time, and returns the offer that it bought, if any.</summary>
public delegate string? PackageBooking(Player player, string name, DateTime paidAt);

/// <summary>What the store packages of one feature buy; the rule may refuse, and the receipt then stays open.</summary>
internal sealed record PackageRule(Func<Player, string, bool> Owns, PackageBooking Book);
