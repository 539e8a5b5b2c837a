/*
 * Turns an owned garden into the client's form without changing it. Of picks the fields worth
 * reporting and the garden's crop kind, Field works out state and start from the time left, and
 * Event does the same for a blocker's removal.
 */
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Server.Garden;

/// <summary>Tells a garden to the client, which adds durations of its own: each start is dated to give the true end.</summary>
internal static class GardenReport
{
    public static Model.Garden.Garden Of(Player player, OwnedGarden garden)
    {
        var plots = garden.Plots.Index().ToList();
        var crops = CropKind.Of(player.Config, garden);
        // A boosted but empty field is left out here, and still appears by its index in
        // BoostedFields.
        var used = plots.Where(each => each.Item is not { Crop: null, Blocker: null });
        return new()
        {
            Id = garden.Id,
            BoostedFields = [.. plots.Where(each => each.Item.BoostedAt is not null).Select(each => each.Index)],
            Fields = [.. used.Select(each => Field(player, crops, each.Index, each.Item))],
        };
    }

    private static FieldData Field(Player player, CropKind crops, int id, Plot plot)
    {
        var data = new FieldData { FieldId = id, Event = plot.Blocker is { } blocker ? Event(player, blocker) : null };
        if (plot.Crop is not { } crop)
        {
            return data;
        }

        // The client doubles the time left under aphids at every load.
        var left = crop.SecondsLeft(player.Now) / (plot.Blocker?.Kind == FieldBlockedState.BlockedAphids ? 2 : 1);
        // With 200 seconds left under aphids and a growing time of 600, left is 100 and the start
        // lies 500 seconds back; the client's doubling then restores the 200.
        return data with
        {
            ProductId = crop.ProductId,
            State = left <= 0 ? FieldState.Finished : crop.Watered ? FieldState.Watered : FieldState.Dry,
            StartTime = player.Now.AddSeconds(left - crops.Seconds(player, crop.ProductId)),
        };
    }

    /// <summary>
    /// A removal that takes 60 seconds and ends in 20 is dated 40 seconds back; one not yet begun
    /// gets the default date.
    /// </summary>
    private static FieldEventData Event(Player player, Blocker blocker) => new()
    {
        EventId = (int)blocker.Kind,
        Key = blocker.Key,
        IsVideo = blocker.IsVideo,
        StartTime = blocker.RemovedAt?.AddSeconds(-player.Config.RemovalSeconds(blocker.Kind, player.User, blocker.IsVideo)) ?? default,
    };
}
