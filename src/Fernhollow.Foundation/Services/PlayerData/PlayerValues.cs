namespace Fernhollow.Foundation.Services.PlayerData;

/// <summary>A fact about the player that libraries may ask for without knowing the game.</summary>
public interface IPlayerData;

/// <summary>The player's id in the game.</summary>
public readonly record struct UserId(string? Id) : IPlayerData;

/// <summary>The player's account at the payment server.</summary>
public readonly record struct PaymentId(string? Id) : IPlayerData;

/// <summary>The key that the player quotes to support.</summary>
public readonly record struct SupportId(string? Id) : IPlayerData;

/// <summary>The player's level.</summary>
public readonly record struct PlayerLevel(int Value) : IPlayerData;

/// <summary>The kind of account; numbers without a name occur too.</summary>
public readonly record struct UserRole(int Id) : IPlayerData
{
    public static readonly UserRole Live = new(0), Test = new(1), Editor = new(2);
}
