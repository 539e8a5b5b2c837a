using Fernhollow.Model.Trade;
using Fernhollow.Server.Storage;

namespace Fernhollow.Server.Trade;

/// <summary>Who is waiting for a player, in each garden and at the balloon house.</summary>
public sealed class CustomerBook : IPlayerState
{
    public static string Key => "customers";

    public Dictionary<int, CustomerLine> Gardens { get; init; } = [];

    /// <summary>The end of the bought time in which customers come without a pause.</summary>
    [BoughtUntil]
    public DateTime NoCooldownUntil { get; set; }

    /// <summary>The day whose video customers <see cref="Videos"/> counts.</summary>
    public DateTime VideoDay { get; set; }

    public int Videos { get; set; }

    public MajorCustomerResponseData Balloon { get; set; } = new(null, default);
}

/// <summary>One garden's customers, in the order of their arrival.</summary>
public sealed class CustomerLine
{
    public List<Customer> Waiting { get; init; } = [];

    /// <summary>Null while the garden is full: the pause begins when a place is free.</summary>
    public DateTime? NextArrival { get; set; }
}
