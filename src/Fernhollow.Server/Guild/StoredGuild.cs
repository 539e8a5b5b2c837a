using Fernhollow.Model.Community.People;
using Fernhollow.Model.Guild;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Guild;

/// <summary>One guild during one transaction. It holds nothing itself, so that two of them for the same guild never disagree.</summary>
public sealed partial record StoredGuild(Session Session, string Id)
{
    /// <summary>To be read only: <see cref="Amend"/> changes the stored one.</summary>
    public GuildCharter Charter => Session.ReadOnce(StoredCharter, Read);

    /// <summary>The contest board as it is stored, for a rule to work on until it amends the charter with it.</summary>
    public GuildBoard DraftOfBoard => Read(StoredCharter).Board;

    public Dictionary<string, Dictionary<int, int>> Bank => Charter.Record.Bank;

    private string StoredCharter =>
        Database.Text("SELECT charter FROM guilds WHERE id = $1", Id) ?? throw new Refusal("guild_not_found");

    private Database Database => Session.Database;
    private FernConfigData Config => Session.Data.Config;

    /// <summary>The guild as the player may see it.</summary>
    public GuildRecord Describe(Player viewer)
    {
        var (record, seats) = (Read(StoredCharter).Record, Seats);
        var own = seats.Find(seat => seat.PlayerId == viewer.Id);
        record.MemberCount = seats.Count;
        record.LeaderId = seats.Find(seat => seat.IsLeader)?.PlayerId;
        record.RankId = own?.RankId;
        record.Bank = own is null ? [] : record.Bank;
        return record;
    }

    /// <param name="change">Must not call anything that amends the guild itself, as paying does.</param>
    public void Amend(Action<GuildCharter> change)
    {
        var charter = Read(StoredCharter);
        var name = charter.Record.Name;
        change(charter);
        var record = charter.Record;
        Database.Execute(
            "UPDATE guilds SET name_key = coalesce($2, name_key), tag = $3, charter = $4 WHERE id = $1",
            Id, record.Name == name ? null : FreeKey(record.Name), record.Tag, StoredJson.Write(charter));
    }

    /// <summary>Takes a price from the bank, refusing if it holds too little. The buyer learns of it from the call's answer.</summary>
    public void Pay(int currency, int price, Player buyer)
    {
        Refuse.If(Charter.Record.InBank(currency) < price, "guild_bank_not_enough");
        Book(currency, -price, buyer);
    }

    /// <summary>Moves currency from a member's wallet to the bank.</summary>
    public void Deposit(Player donor, int currency, int amount)
    {
        Refuse.Unless(Config.GuildBankCurrencies.Contains(currency), Errors.UnknownId);
        Refuse.If(amount < 1, Errors.InvalidAmount);
        Refuse.If(amount > int.MaxValue - Charter.Record.InBank(currency), "guild_bank_full");
        donor.Wallet.Pay(currency, amount);
        Book(currency, amount, donor);
        Database.Execute(
            "INSERT INTO guild_bank_donations VALUES ($1, $2, $3) ON CONFLICT DO UPDATE SET amount = min(amount + $3, $4)",
            donor.Id, currency, amount, int.MaxValue);
    }

    /// <summary>What each member has given to the bank, the rarer currency first.</summary>
    public Dictionary<string, Dictionary<int, int>> Deposits() => Database.Query(
            """
            SELECT player, currency, amount FROM guild_members JOIN guild_bank_donations USING (player)
            WHERE guild = $1 ORDER BY currency DESC, amount DESC
            """,
            row => (Donor: row.GetString(0), Currency: row.GetInt32(1), Amount: row.GetInt32(2)), Id)
        .GroupBy(row => row.Donor)
        .ToDictionary(donor => donor.Key, donor => donor.ToDictionary(row => row.Currency, row => row.Amount));

    /// <summary>Adds experience. Every level, the first included, wins the next trophy of the table.</summary>
    public void AddExperience(int amount)
    {
        this.AddScore(HighscoreType.GuildExperience, null, amount);
        Amend(charter =>
        {
            var experience = charter.Record.Experience = (int)Math.Min((long)charter.Record.Experience + amount, int.MaxValue);
            var level = 1 + Config.GuildLevels.Values.Count(row => row.NeededLevelUpExperience <= experience);
            var won = Config.GuildTrophies.Keys.Take(level).Skip(charter.Trophies.Count);
            charter.Trophies.AddRange([.. won.Select(trophy => new GuildTrophyData(Visible: true, trophy, Session.Now))]);
        });
    }

    public void AddMemberSlots(int count)
    {
        Amend(charter => charter.Record.AdditionalMemberSlots += count);

        // The buyer too, in whose inbox a smaller number may still wait.
        Tell(new() { Name = GuildEvents.MaxMemberIncrease, NewSize = Charter.Record.AdditionalMemberSlots });
        AddNews(GuildNewsType.upgrade_memberslots);
    }

    internal void Insert(GuildCharter charter) => Database.Execute(
        "INSERT INTO guilds (id, name_key, tag, charter) VALUES ($1, $2, $3, $4)",
        Id, FreeKey(charter.Record.Name), charter.Record.Tag, StoredJson.Write(charter));

    private GuildCharter Read(string json) => StoredJson.Read(
        json, () => new GuildCharter(), member => Session.Options.LogError($"Guild {Id}: {member} cannot be read."));

    private string FreeKey(string name)
    {
        var key = Guilds.NameKey(name);
        Refuse.Unless(Database.Number("SELECT 1 FROM guilds WHERE name_key = $1 AND id != $2", key, Id) is null, "guild_name_taken");
        return key;
    }

    private void Book(int currency, int change, Player actor)
    {
        if (change != 0)
        {
            Amend(charter => charter.Record.Bank[GuildRecord.Currencies][currency] = charter.Record.InBank(currency) + change);
            Tell(new() { Name = GuildEvents.BankChanged, Bank = Bank }, except: actor);

            // What the actor has not fetched yet would undo the bank of their answer.
            actor.ForgetGuildEvents(name => name == GuildEvents.BankChanged);
        }
    }
}
