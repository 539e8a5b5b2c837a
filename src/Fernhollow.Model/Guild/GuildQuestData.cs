namespace Fernhollow.Model.Guild;

/// <summary>The quest that a guild is working on.</summary>
public sealed class GuildQuestData
{
    public int ConfigId { get; set; }

    /// <summary>The amount donated of each product.</summary>
    public Dictionary<int, int> Progress { get; set; } = [];

    public DateTime? Started { get; set; }
    public DateTime? Finished { get; set; }

    /// <summary>The ids of the members who have donated.</summary>
    public List<string> Donations { get; set; } = [];
}

/// <summary>What one member has donated to the running quest.</summary>
public sealed record GuildDonationMember(string UserId, int DonationValue);
