/*
 * Gives each test its own server, with a guild founded and funded through the same protocol calls
 * that a client makes. The helpers build on one another: NewPlayer equips a client, NewMember lets
 * it apply and has the leader accept it, and NewRank supplies ranks to hand out. They act through
 * Leader, so they need a leader who is still in charge.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Server.Guild;
using GuildRecord = Fernhollow.Model.Guild.Guild;

namespace Fernhollow.Server.Tests.Guild;

/// <summary>A guild with a leader and a filled bank.</summary>
public abstract class GuildTest : IDisposable
{
    protected const int Plenty = 100_000;

    // The contest that runs as a test begins, and some positions on its board.
    protected const int Contest = 661, CarrotField = 0, DwarfField = 2, BeeField = 3, FieldForSale = 9, SnailField = 11;

    /// <summary>
    /// The leader gives away their whole purse, so the bank holds Plenty of both currencies.
    /// </summary>
    protected GuildTest()
    {
        Leader = NewPlayer("Leader");
        Id = Leader.Call(ApiCalls_Guild.GuildCreate, new("Rose Club", "Roses", "ROSE", "on", new())).Id;
        Leader.Call(ApiCalls_Guild.GuildDonateBank, new(CurrencyIds.Money, Plenty, Id));
        Leader.Call(ApiCalls_Guild.GuildDonateBank, new(CurrencyIds.Premium, Plenty, Id));
        Story.SkipBeginning();
    }

    protected TestServer Test { get; } = new();
    protected ProtocolClient Leader { get; }
    protected string Id { get; }

    protected GuildRecord Record => Leader.Call(ApiCalls_Guild.GuildLoad, new(Id));

    public void Dispose()
    {
        Test.Dispose();
        GC.SuppressFinalize(this);
    }

    protected ProtocolClient NewPlayer(string name)
    {
        var client = Test.NewPlayer(name, FeatureType.Guild);
        client.Arrange(player =>
        {
            (player.User.Money[CurrencyIds.Money], player.User.Money[CurrencyIds.Premium]) = (Plenty, Plenty);
            player.Grant(Enumerable.Range(1, 7).Select(product => new RewardItem(RewardType.Product, product, 200)));
            player.Grant(new[] { RewardType.Dwarf, RewardType.Bee, RewardType.Snail }.Select(kind => new RewardItem(kind, 1, 1)));
        });
        return client;
    }

    /// <summary>
    /// Without a rank id the member keeps the default rank.
    /// </summary>
    protected ProtocolClient NewMember(string name, string? rankId = null)
    {
        var member = NewPlayer(name);
        Leader.Call(ApiCalls_Guild.GuildApplicationConfirm, new(Apply(member), "accept"));
        if (rankId is not null)
        {
            Leader.Call(ApiCalls_Guild.GuildEditMember, new(rankId, member.Id, Id));
        }

        return member;
    }

    /// <summary>
    /// Buys a slot first, so it can be called repeatedly. The new rank is the last in the answer.
    /// </summary>
    protected string NewRank(params IEnumerable<MemberRight> rights)
    {
        Leader.Call(ApiCalls_Guild.GuildIncreaseRankSlots, new(Id));
        return Leader.Call(ApiCalls_Guild.GuildRankAdd, new("Custom", 3, [.. rights.Select(right => $"{right}")], Id)).Ranks[^1].Id;
    }

    /// <summary>
    /// The sender makes the difference: a player naming themselves applies, the leader naming a
    /// player invites.
    /// </summary>
    protected string Apply(ProtocolClient player) => player.Call(ApiCalls_Guild.GuildApplicationAdd, new(Id, player.Id)).Id;

    protected string Invite(ProtocolClient player) => Leader.Call(ApiCalls_Guild.GuildApplicationAdd, new(Id, player.Id)).Id;

    /// <summary>
    /// Reads the stored guild directly, past the rights that limit a client's answer.
    /// </summary>
    protected T OnGuild<T>(Func<StoredGuild, T> work) => Test.Server.Transact(session => work(Guilds.Known(session, Id)));
}
