/*
 * Answers typed lookups from the player's record, wrapping the field of `ActualUser` afresh on
 * each read, so nothing is cached here that a changed or replaced record could leave stale.
 */
using Fernhollow.Foundation.Services.PlayerData;

namespace Fernhollow.Game.Core.Backend;

// What the libraries' services may know about the player.
public sealed partial class BackendCoreModule :
    IPlayerDataProvider<UserId>,
    IPlayerDataProvider<PaymentId>,
    IPlayerDataProvider<SupportId>,
    IPlayerDataProvider<UserRole>,
    IPlayerDataProvider<PlayerLevel>
{
    /// <summary>
    /// Explicit, since five properties named `Value` would clash as ordinary members; callers must
    /// go through the interface, whose type argument picks the field.
    /// </summary>
    UserId IPlayerDataProvider<UserId>.Value => new(ActualUser.Id);
    PaymentId IPlayerDataProvider<PaymentId>.Value => new(ActualUser.PaymentUserId);
    SupportId IPlayerDataProvider<SupportId>.Value => new(ActualUser.SupportKey);
    UserRole IPlayerDataProvider<UserRole>.Value => new(ActualUser.UserRole);
    PlayerLevel IPlayerDataProvider<PlayerLevel>.Value => new(ActualUser.Level);
}
