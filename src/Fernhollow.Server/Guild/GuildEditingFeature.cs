/*
 * Changes a guild's record at a member's request. A handler takes the guild through the member's
 * right or leadership, compares the request with the held record, and refuses it when nothing
 * differs or when the game worked from an outdated picture. Purchases follow a fixed order: check,
 * Pay, Amend, then Tell and AddNews, so a payment that throws leaves the record as it was. The
 * record that goes back is described after the change and so holds the new values.
 */
using Fernhollow.Model.Guild;
using static Fernhollow.Model.Guild.ApiCalls_Guild;

namespace Fernhollow.Server.Guild;

/// <summary>Changing a guild: its leader and texts for nothing, its name, emblem and quest boost from its bank.</summary>
internal sealed class GuildEditingFeature : ServerFeature
{
    public override void Map(Routes routes)
    {
        routes.Map(GuildEdit, Edit);
        routes.Map(GuildEditBuy, BuyEdit);
        routes.Map(GuildBuyQuestBoost, BuyQuestBoost);
    }

    /// <summary>
    /// Handles two kinds of request: one that names a new leader hands the guild over and returns
    /// at once, and any other edits the description and join mode, for which the edit_guild right
    /// is enough.
    /// </summary>
    private static GuildRecord Edit(Player player, GuildEditData request)
    {
        if (request.NewLeader is { } heirId)
        {
            // The rest of such a request only repeats what the leader's game holds.
            var led = player.LeaderOf(request.GuildId);
            // SeatOf is asked of this guild, so the heir is looked up by a seat here and not by
            // the bare id from the request.
            var heir = player.Session.Players.Known(led.SeatOf(heirId).PlayerId);
            Refuse.If(heir == player, GuildRules.NothingChanged);
            Refuse.Unless(GuildFeature.MayLead(heir), "guild_neighbour_cannot_lead");
            led.HandOver(heir);
            return led.Describe(player);
        }

        var guild = player.MemberOf(request.GuildId, MemberRight.edit_guild);
        var held = guild.Charter.Record;
        // A missing or unchanged description keeps the held text as it stands. Only a differing
        // one passes through GuildInput.Text, and it may still come out equal to the held one,
        // which the check for no change below then catches.
        var description = request.Description is { } sent && sent != held.Description ? GuildInput.Text(sent) : held.Description;
        var mode = string.IsNullOrEmpty(request.Application) ? held.Application : GuildInput.JoinMode(request.Application);
        Refuse.With(GuildRules.CheckDescription(description));
        Refuse.If(description == held.Description && mode == held.Application, GuildRules.NothingChanged);

        // A game repeats the value that it leaves alone, which would undo an edit that it has not heard of.
        var changesBoth = description != held.Description && mode != held.Application;
        // Say another member changed the description from A to B, and this player's game, still
        // holding A, sends A with a new join mode. Both fields then differ from the record while
        // an Edit event is still waiting, so the request is refused and B survives.
        Refuse.If(changesBoth && player.HasYetToHear(GuildEvents.Edit), "guild_changed_meanwhile");

        guild.Amend(charter =>
        {
            charter.Record.Description = description;
            charter.Record.Application = mode;
        });
        guild.Tell(new() { Name = GuildEvents.Edit, Description = description, Applications = mode });
        guild.AddNews(GuildNewsType.guild_edited);
        return guild.Describe(player);
    }

    private static GuildRecord BuyEdit(Player player, GuildEditBuyData request)
    {
        var guild = player.MemberOf(request.GuildId, MemberRight.edit_guild);
        // ToList runs the whole iterator here, so a bad name, tag, logo or colour is refused
        // before the bank is touched.
        var edits = PaidEdits(request, guild.Charter.Record, player).ToList();
        Refuse.If(edits.Count == 0, GuildRules.NothingChanged);

        // A game asks for one change at a time, so another member has changed the rest since.
        Refuse.If(edits.Count > 1, "guild_changed_meanwhile");
        guild.Pay(edits[0].Currency, edits[0].Price, player);
        guild.Amend(charter => edits[0].Apply(charter.Record));

        var record = guild.Describe(player);
        guild.Tell(new() { Name = GuildEvents.BuyEdit, GuildName = record.Name, Tag = record.Tag, Logo = record.Logo });
        guild.AddNews(GuildNewsType.buy_edit);
        return record;
    }

    /// <summary>
    /// Yields one priced edit for each field that differs from the held record. The checks sit
    /// inside the comparisons, so a field that is merely repeated is neither validated nor charged.
    /// </summary>
    private static IEnumerable<PaidEdit> PaidEdits(GuildEditBuyData request, GuildRecord held, Player player)
    {
        var config = player.Config;
        var name = GuildInput.Name(request.Name);
        if (name != held.Name)
        {
            Refuse.With(GuildRules.CheckName(name));
            GuildInput.CheckFree(name, player.Session);
            yield return new(config.NameEditCurrency, config.NameEditCurrencyAmount, record => record.Name = name);
        }

        if (request.Tag != held.Tag)
        {
            Refuse.With(GuildRules.CheckTag(request.Tag));
            yield return new(config.TagEditCurrency, config.TagEditCurrencyAmount, record => record.Tag = request.Tag);
        }

        if (request.Logo != held.Logo)
        {
            GuildInput.CheckLogo(request.Logo, config);
            yield return new(config.LogoEditCurrency, config.LogoEditCurrencyAmount, record => record.Logo = request.Logo);
        }

        if (request.BackgroundColor != held.BackgroundColor)
        {
            var color = config.GuildBackgrounds.Known(request.BackgroundColor);
            // The price comes from the held record and not from the colour alone. Union keeps a
            // colour that is already unlocked from being listed twice.
            yield return new(CurrencyIds.Premium, held.PriceOf(color), record =>
            {
                record.BackgroundColor = color.Id;
                record.UnlockedBackgroundColors = [.. held.UnlockedBackgroundColors.Union([color.Id])];
            });
        }
    }

    // A further level adds its hours to those that are left.
    private static GuildRecord BuyQuestBoost(Player player, BuyQuestBoostRequestData request)
    {
        var guild = player.MemberOf(null, MemberRight.edit_guild);
        var held = guild.Charter.Record;
        // Levels are bought one at a time. At level 2 only a request for 3 passes; if it is sent
        // again while that boost runs, the level is 3, 4 is expected, and the repeat is refused
        // unpaid.
        Refuse.Unless(request.Level == held.BoostLevel(player.Now) + 1, "guild_changed_meanwhile");
        var row = player.Config.GuildQuestBoosts.Values.FirstOrDefault(boost => boost.Level == request.Level)
            ?? throw new Refusal(Errors.MaxLevelReached);
        // With 5 hours left and a row of 24 hours the boost ends 29 hours from now. With no boost,
        // or one that has run out, the comparison is false and the count starts from now, giving
        // 24.
        var end = (held.QuestBoost?.End > player.Now ? held.QuestBoost.End : player.Now).AddHours(row.DurationHours);

        guild.Pay(CurrencyIds.Premium, row.Price, player);
        guild.Amend(charter => charter.Record.QuestBoost = new(row.Level, end));
        guild.Tell(new() { Name = GuildEvents.QuestBoostBought, Level = row.Level, End = end });
        guild.AddNews(GuildNewsType.questboost_bought);
        return guild.Describe(player);
    }

    /// <summary>
    /// A change kept together with its price. Apply does nothing until BuyEdit calls it, which
    /// happens after the payment.
    /// </summary>
    private sealed record PaidEdit(int Currency, int Price, Action<GuildRecord> Apply);
}
