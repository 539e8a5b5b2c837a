using Fernhollow.Model.Garden;

namespace Fernhollow.Server.Garden;

/// <summary>One field as the server keeps it: by the true ends of what is under way there.</summary>
public sealed class Plot
{
    public Crop? Crop { get; set; }
    public Blocker? Blocker { get; set; }

    /// <summary>Since when harvests count double.</summary>
    public DateTime? BoostedAt { get; set; }

    /// <summary>The field's share of the last storm, until a crop has had it.</summary>
    public Rain? Rain { get; set; }

    /// <summary>Ends the removal and the rain that are due, in the order in which they ended.</summary>
    public void AdvanceTo(DateTime time)
    {
        if (Blocker?.RemovedAt is { } end && end <= time)
        {
            AdvanceRainTo(end);
            Unblock(end);
        }

        AdvanceRainTo(time);
    }

    /// <summary>Puts a blocker here; aphids double the time that the crop still needs.</summary>
    public void Block(FieldBlockedState kind, DateTime time, int key = 0)
    {
        Blocker = new Blocker { Kind = kind, Key = key };
        if (kind == FieldBlockedState.BlockedAphids)
        {
            // The client's rain may be over already, and what it took off must not be doubled.
            AdvanceRainTo(DateTime.MaxValue);
            Crop?.Hasten(-Crop.SecondsLeft(time));
        }
    }

    public void Unblock(DateTime time)
    {
        if (Blocker?.Kind == FieldBlockedState.BlockedAphids)
        {
            Crop?.Hasten(Crop.SecondsLeft(time) / 2);
        }

        Blocker = null;
    }

    /// <summary>Ends the rain here and now, because the client that showed it has moved on.</summary>
    public void EndRain()
    {
        AdvanceRainTo(DateTime.MaxValue);
        Rain = null;
    }

    /// <summary>Clears away a crop, a blocker or a tent's offer that the data no longer has.</summary>
    internal void DropUnknown(FernConfigData config, CropKind crops)
    {
        Crop = Crop is { } crop && crops.Exists(config, crop.ProductId) ? Crop : null;
        Blocker = Blocker switch
        {
            { Kind: var kind } when !config.Events.ContainsKey((int)kind) => null,
            { Kind: FieldBlockedState.BlockedTent, Key: var key } when !config.PremiumOfferBlockers.ContainsKey(key) => null,
            _ => Blocker,
        };
    }

    private void AdvanceRainTo(DateTime time)
    {
        if (Rain is { } rain && rain.End <= time && Crop is { } crop && crop.PlantedAt < rain.End)
        {
            crop.Hasten(rain.Seconds);
            Rain = null;
        }
    }
}

/// <summary>What grows on a field.</summary>
public sealed class Crop
{
    public int ProductId { get; init; }
    public DateTime PlantedAt { get; init; }
    public DateTime RipeAt { get; set; }
    public bool Watered { get; set; }

    public double SecondsLeft(DateTime time) => Math.Max((RipeAt - time).TotalSeconds, 0);

    public void Hasten(double seconds) => RipeAt = RipeAt.AddSeconds(-seconds);
}

/// <summary>What blocks a field.</summary>
public sealed class Blocker
{
    public FieldBlockedState Kind { get; init; }

    /// <summary>Passed on to the client's removal screens; for a tent it names the offer.</summary>
    public int Key { get; init; }

    /// <summary>The end of the removal, once one has begun.</summary>
    public DateTime? RemovedAt { get; set; }

    public bool IsVideo { get; set; }

    /// <summary>Whether the player has watched a video for it, which pays for its removal.</summary>
    public bool IsVideoWatched { get; set; }

    public int? SecondsLeft(DateTime time) => (int?)(RemovedAt - time)?.TotalSeconds;
}

/// <summary>A storm, which takes its seconds off the growing time when it ends.</summary>
public sealed record Rain(DateTime End, int Seconds);
