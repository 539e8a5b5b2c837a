using Fernhollow.Model.Quests;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Hosting;

/// <summary>One feature's side of the server. Every subclass in this assembly is found and made once for each server.</summary>
/// <remarks>Features are called in the order of their names, so a hook must not count on another feature's having run.</remarks>
public abstract class ServerFeature
{
    /// <summary>The steps that make the feature's own tables, and that change them or its documents later.</summary>
    /// <remarks>One player's own state needs no table, and a new member of it needs no step.</remarks>
    public virtual History? History => null;

    public abstract void Map(Routes routes);

    /// <summary>Drops or mends what the feature's state names and the data no longer has; the user record is mended already.</summary>
    /// <remarks>It runs when a player is first opened after a start or a change of data, and must leave sound state alone.</remarks>
    public virtual void Repair(Player player) { }

    /// <summary>A player's documents have changed: the moment to bring rows that mirror them, such as scores, up to date.</summary>
    /// <remarks>They are saved already, so it only reads them.</remarks>
    public virtual void OnPlayerChanged(Player player) { }

    /// <summary>A player was created, with the starting wallet and stock.</summary>
    public virtual void OnPlayerCreated(Player player) { }

    /// <summary>A player is about to be deleted; rows that refer to them with <c>ON DELETE CASCADE</c> go by themselves.</summary>
    public virtual void OnPlayerDeleting(Player player) { }

    /// <summary>The game is loading the player; <see cref="User.LastLogin"/> is still that of the load before.</summary>
    public virtual void OnPlayerLoading(Player player) { }

    /// <summary>The server's clock was set back: the moment to do the same to the dates in the feature's own tables.</summary>
    /// <remarks>Those in the players' documents are moved already.</remarks>
    public virtual void OnClockSetBack(Session session, TimeSpan by) { }

    /// <summary>The player has reached a level and been given its rewards.</summary>
    public virtual void OnLevelUp(Player player) { }

    /// <summary>A reward of any kind was granted, and its <see cref="IOwner"/> has booked it.</summary>
    public virtual void OnReward(Player player, RewardItem reward) { }

    /// <summary>The player has handed in a quest of a feature's own line, and been given its rewards.</summary>
    public virtual void OnSpecialQuest(Player player, SpecialQuestType type) { }

    /// <summary>An amount of a currency was put into the player's wallet.</summary>
    public virtual void OnEarned(Player player, int currency, long amount) { }

    /// <summary>An amount of a currency was taken from the player's wallet.</summary>
    public virtual void OnSpent(Player player, int currency, long amount) { }

    /// <summary>The player asks for a custom reward; the feature that it belongs to refuses if it has not been earned.</summary>
    public virtual void OnCustomRewardClaim(Player player, int rewardId) { }

    /// <summary>The player gives to a building's donation; its feature refuses if they lack what must come first.</summary>
    public virtual void OnDonating(Player player, FeatureType target) { }

    /// <summary>The player is about to be sent the waiting notifications.</summary>
    public virtual void OnNotificationPoll(Player player) { }
}
