using Fernhollow.Model.Guild;

namespace Fernhollow.Server.Guild;

/// <summary>The friend package, which gives something to each of the buyer's guild mates.</summary>
internal sealed class GuildGiftFeature : ServerFeature, IOwner
{
    public override void Map(Routes routes) { }

    public void Claim(Owners owners) => owners.Reward(RewardType.GuildMemberCurrencies, Give, config => config.Currencies.Keys);

    // The wallet that is being loaded holds the gift already.
    public override void OnPlayerLoading(Player player) => player.ForgetGuildEvents(name => name == GuildEvents.GiftReceived);

    private static void Give(Player buyer, RewardItem gift)
    {
        if (buyer.OwnGuild is not { } guild)
        {
            return;
        }

        var currencies = new Dictionary<int, int> { [gift.Id] = gift.Amount };
        guild.Players.FindAll(mate => mate != buyer).ForEach(mate => mate.Wallet.Add(gift.Id, gift.Amount));
        guild.Tell(new() { Name = GuildEvents.GiftReceived, MemberId = buyer.Id, Currencies = currencies }, except: buyer);
        guild.AddMessage(buyer, "", new("guildmembercurrency", currencies));
    }
}
