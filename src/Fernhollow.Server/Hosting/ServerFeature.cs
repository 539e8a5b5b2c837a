namespace Fernhollow.Server.Hosting;

/// <summary>One feature's side of the server. Every subclass in this assembly is found and made once for each server.</summary>
/// <remarks>Features are called in the order of their names, so a hook must not count on another feature's having run.</remarks>
public abstract class ServerFeature
{
    /// <summary>The SQL that makes the feature's own tables; later changes are appended as further steps, never edited in.</summary>
    /// <remarks>The store files the steps under the class's name. One player's own state needs no table.</remarks>
    public virtual IReadOnlyList<string> Schema => [];

    public abstract void Map(Routes routes);

    /// <summary>A player was created, with the starting wallet and stock.</summary>
    public virtual void OnPlayerCreated(Player player) { }

    /// <summary>A player is about to be deleted; rows that refer to them with <c>ON DELETE CASCADE</c> go by themselves.</summary>
    public virtual void OnPlayerDeleting(Player player) { }

    /// <summary>The game is loading the player; <see cref="User.LastLogin"/> is still that of the load before.</summary>
    public virtual void OnPlayerLoading(Player player) { }

    /// <summary>The player has reached a level and been given its rewards.</summary>
    public virtual void OnLevelUp(Player player) { }

    /// <summary>A reward of any kind was granted; a feature books the kinds that it owns.</summary>
    public virtual void OnReward(Player player, RewardItem reward) { }

    /// <summary>An amount of a currency was put into the player's wallet.</summary>
    public virtual void OnEarned(Player player, int currency, long amount) { }

    /// <summary>The player asks for a custom reward; the feature that it belongs to refuses if it has not been earned.</summary>
    public virtual void OnCustomRewardClaim(Player player, int rewardId) { }

    /// <summary>The player is about to be sent the waiting notifications.</summary>
    public virtual void OnNotificationPoll(Player player) { }
}
