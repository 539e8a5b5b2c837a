using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Server.Guild;

/// <summary>A member's helper on the board.</summary>
public sealed record BoardBooster(string PlayerId, GuildContestFieldType Kind, int HelperId, float BoostValue);

/// <summary>What has been done to one field.</summary>
public sealed class BoardField
{
    public int Progress { get; set; }
    public DateTime? Cooldown { get; set; }
    public bool WasFilled { get; set; }
    public bool WasBought { get; set; }
    public BoardBooster? Booster { get; set; }
}

/// <summary>A guild's board in one contest. It is kept until the guild plays the next.</summary>
public sealed class GuildBoard
{
    public int ContestId { get; init; }
    public int Score { get; set; }

    /// <summary>When the contest ended, which the calendar forgets in time; null until then.</summary>
    public DateTime? Ended { get; set; }

    /// <summary>By position.</summary>
    public Dictionary<int, BoardField> Fields { get; init; } = [];

    /// <summary>By member.</summary>
    public Dictionary<string, GuildContestDonation> Donations { get; init; } = [];

    public BoardField At(int position) => Fields.TryGetValue(position, out var field) ? field : Fields[position] = new();

    /// <summary>A field is open from the start unless a path leads to it or it is for sale. Any one path opens it.</summary>
    public bool IsUnlocked(DataGuildContestMap map, int position) => At(position).WasBought
        || (map.UnlockChain.TryGetValue(position, out var paths) ? paths.Any(from => At(from).WasFilled) : map.PriceOf(position) is null);

    /// <summary>A field's points, raised by every booster that points at it.</summary>
    public int PointsOf(int position, IReadOnlyList<DataGuildContestField> kinds)
    {
        var boost = Enumerable.Range(0, kinds.Count)
            .Where(from => BoardRules.DirectionOf(position, from) == kinds[from].Direction)
            .Sum(from => At(from).Booster?.BoostValue - 1 ?? 0);
        return (int)MathF.Round(kinds[position].Points * (1 + boost));
    }

    public void Credit(string memberId, int score, int donationScore)
    {
        var held = Donations.GetValueOrDefault(memberId) ?? new(memberId, memberId, 0, 0);
        Donations[memberId] = held with { Score = held.Score + score, DonationScore = held.DonationScore + donationScore };
        Score += score;
    }
}
