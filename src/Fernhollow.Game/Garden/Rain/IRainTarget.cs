using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Rain;

/// <summary>Something that <see cref="UIRainbow"/> sells rain for: most kinds of garden, and the mine.</summary>
public interface IRainTarget
{
    /// <summary>The server has accepted a storm, and its price is booked.</summary>
    event Action? OnRain;
    event Action<string>? OnRainFail;

    /// <summary>Null where no rain falls.</summary>
    SummerrainType? RainType { get; }

    /// <summary>Whether nothing is there that a storm could help, so that it would be wasted.</summary>
    bool HasNothingToWater => false;

    /// <param name="time">The time that a storm saves, as text.</param>
    string DescribeRain(string time);

    void BuyRain(int currency, int price);

    /// <summary>Lets the storm that was bought come down.</summary>
    void SpawnRain();
}
