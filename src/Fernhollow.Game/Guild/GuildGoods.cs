/*
 * Tells the reward system how goods meant for a guild are applied, and gives the city its guild
 * building. Claim only registers callbacks; each one changes the guild record when its reward is
 * granted. GuildDoor picks the screen to open by whether the player has a guild at that moment.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Guild.Gifts;
using Fernhollow.Game.Guild.Home;
using Fernhollow.Game.Guild.Joining;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Guild;

/// <summary>The rewards that go to the player's guild, and are lost without one.</summary>
internal sealed class GuildGoods : IOwner
{
    /// <summary>
    /// Looked up afresh by each callback, so a reward reaches the guild of that moment and not the
    /// one at registration. When it is null, the ?. in the callbacks skips the whole addition.
    /// </summary>
    private static GuildRecord? Guild => SubModule_Guild.Instance.Guild;

    public void Claim(Owners owners)
    {
        owners.Reward(RewardType.GuildPoints, Only(CurrencyIds.GuildPoints), reward => Guild?.Experience += reward.Amount);
        owners.Reward(RewardType.GuildMemberSlots, Only(CurrencyIds.GuildMemberSlots), _ => Guild?.AdditionalMemberSlots += 1);
        owners.Upgrade(AccountUpgrades.GuildMemberUpgrade, picture: null, amount => Guild?.AdditionalMemberSlots += amount);
        owners.Upgrade(AccountUpgrades.GuildRankUpgrade, picture: null, amount => Guild?.RankCount += amount);
        owners.Upgrade(AccountUpgrades.FreeGuildRankUpgrade, picture: null, amount => Guild?.RankCount += amount);
        owners.Offers(ShopStyle.GuildMemberCurrency, () => new GuildMemberCurrencyOffer());
    }

    private static RewardLook Only(int id) => new(_ => SpriteService.IconOf(id)) { OnlyId = id };
}

/// <summary>The guild hall, marked while a contest's reward waits.</summary>
public sealed class GuildDoor() : CityDoor(new(FeatureType.Guild, "Guild", 1960, 1430))
{
    /// <summary>
    /// Turns false as soon as another contest runs, even if the reward was not collected.
    /// </summary>
    public override bool HasNews => GuildManager.HasContestReward;

    public override void Open(CityButtonData building)
    {
        if (SubModule_Guild.Instance.Guild is null)
        {
            GameManager.OpenPopup<UIGuildless>(closeOthers: true);
        }
        else
        {
            GameManager.OpenPopup<UIGuildOverview>(closeOthers: true);
        }
    }
}
