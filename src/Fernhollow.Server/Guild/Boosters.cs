/*
 * Moves helpers between their owner's roster and a field of the guild's board. Borrow marks the
 * helper as taken and returns the booster for the caller to put on a field; GiveBack empties the
 * field and frees the helper in the owner's roster. The two must stay paired, or a helper remains
 * taken with no field to show for it.
 */
using Fernhollow.Model.Guild;
using Fernhollow.Server.Attractions.Snails;
using Fernhollow.Server.MonsterPlants;

namespace Fernhollow.Server.Guild;

/// <summary>Borrows dwarfs, bees and snails for the board, and gives them back.</summary>
internal static class Boosters
{
    public static BoardBooster Borrow(Player owner, GuildContestFieldType kind, int helperId)
    {
        var percent = kind switch
        {
            GuildContestFieldType.Dwarf =>
                owner.DwarfRoster.Lend(helperId, BoardRules.OnBoard).Strength(owner.Config) / BoardRules.StrengthForPercent,
            GuildContestFieldType.Snail => owner.SnailRoster.Lend(helperId, BoardRules.OnBoard).Speed(owner.Config),
            _ => BorrowBee(owner, helperId) / BoardRules.StrengthForPercent,
        };
        // The boost is a factor that starts from 1; GuildBoard.PointsOf subtracts the 1 again
        // before it adds up the boosters.
        return new(owner.Id, kind, helperId, 1 + percent / 100);
    }

    /// <param name="remover">Whoever has asked for it, and so needs no telling.</param>
    public static void GiveBack(BoardField field, Session session, Player? remover = null)
    {
        if (field.Booster is not { } booster)
        {
            return;
        }

        field.Booster = null;
        var owner = session.Players.Known(booster.PlayerId);
        switch (booster.Kind)
        {
            case GuildContestFieldType.Dwarf:
                owner.DwarfRoster.Release(booster.HelperId);
                break;
            case GuildContestFieldType.Snail:
                owner.SnailRoster.Release(booster.HelperId);
                break;
            default:
                // A bee that is no longer in the roster is passed over.
                owner.BeeRoster.Bees.Find(bee => bee.BeeId == booster.HelperId)?.Placed = false;
                break;
        }

        if (owner != remover)
        {
            owner.TellOfGuild(new() { Name = GuildEvents.BoosterReturned });
        }
    }

    /// <summary>Clears the guild's board of one member's helpers, or of all.</summary>
    public static void ReturnBoosters(this StoredGuild guild, Player? member = null) => guild.Amend(charter =>
    {
        // Without a member, fields that hold no booster come through too, and GiveBack returns at
        // once for them.
        foreach (var field in charter.Board.Fields.Values.Where(field => member is null || field.Booster?.PlayerId == member.Id))
        {
            GiveBack(field, guild.Session);
        }
    });

    private static int BorrowBee(Player owner, int beeId)
    {
        var bee = owner.BeeRoster.Owned(beeId);
        // Refusing first keeps a bee from serving on two fields.
        Refuse.If(bee.IsInUse, "bee_already_placed");
        bee.Placed = true;
        return bee.Strength(owner.Config);
    }
}
