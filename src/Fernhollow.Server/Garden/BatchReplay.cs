using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Server.Garden;

/// <summary>Plays a batch of field actions again, each at its own time and by the rules.</summary>
/// <remarks>A refused batch would reload the game, so an action that the rules forbid is left out and the stock is corrected.</remarks>
internal sealed class BatchReplay(Player player, OwnedGarden garden)
{
    // The client counts whole seconds, on a clock that is only nearly the server's.
    private const double ToleranceSeconds = 3;

    // The client's rain starts with the answer, which a retry can hold up.
    private const double LateRainSeconds = 30;

    private readonly CropKind _crops = CropKind.Of(player.Config, garden);
    private readonly HashSet<int> _touched = [];
    private DateTime _time = garden.SettledUntil;

    private FernConfigData Config => player.Config;
    private DataGarden Row => Config.Garden[garden.Id];

    /// <summary>Replays a normal garden's batch, and answers with the server's book of what it touched.</summary>
    public GardenApplyResponseData Run(FieldBulkData batch)
    {
        Replay(batch.Actions);
        return new([.. _touched.Where(player.User.Products.ContainsKey).Select(Book)]);
    }

    public void Replay(Dictionary<DateTime, List<FieldAction>> batch)
    {
        foreach (var (stamp, actions) in batch.OrderBy(group => group.Key))
        {
            _time = player.TimeOfAction(stamp, notBefore: _time);
            garden.AdvanceTo(_time);
            if (actions?.Count(action => !TryApply(action)) > 0)
            {
                // The server cannot know which product the client thought it was handling.
                _touched.UnionWith(player.User.Products.Keys);
            }
        }

        garden.SettledUntil = _time;
    }

    private ChangedProducts Book(int productId)
    {
        var item = player.User.Products[productId];
        return new ChangedProducts(productId, item.Level, item.Amount, item.Locked);
    }

    private bool TryApply(FieldAction? action) =>
        action is not null && garden.Plots.ElementAtOrDefault(action.FieldId) is { } plot && TryApply(action, plot);

    private bool TryApply(FieldAction action, Plot plot) => action.Action switch
    {
        FieldActionType.plant => TryPlant(plot, action.ProductId),
        FieldActionType.water => TryWater(plot),
        FieldActionType.harvest => TryHarvest(plot),
        FieldActionType.fieldevent => TryBlock(plot, (FieldBlockedState)action.EventId),
        FieldActionType.remove => action.Currency is not null && Removals.TryStart(player, garden, plot, action.Currency, _time),
        FieldActionType.removeAd => Removals.TryStart(player, garden, plot, currency: null, _time),
        _ => false,
    };

    private bool TryPlant(Plot plot, int productId)
    {
        if (plot.Crop is not null
            || !(plot.Blocker?.Kind == FieldBlockedState.BlockedAphids || TryFree(plot))
            || !_crops.Exists(Config, productId)
            || !_crops.TrySow(player, Row, productId))
        {
            return false;
        }

        var seconds = _crops.Seconds(player, productId);
        plot.Crop = new Crop { ProductId = productId, PlantedAt = _time, RipeAt = _time.AddSeconds(seconds) };
        _touched.Add(productId);
        return true;
    }

    private bool TryWater(Plot plot)
    {
        if (plot.Crop is not { Watered: false } crop)
        {
            return false;
        }

        crop.Watered = true;
        crop.Hasten(Config.WateringCut(crop.SecondsLeft(_time)));
        _crops.CountWatering(player);
        return true;
    }

    private bool TryHarvest(Plot plot)
    {
        if (plot.Crop is not { } crop || !TryFree(plot))
        {
            return false;
        }

        var multiplier = IsBoosted(plot) ? GardenRules.BoostMultiplier : 1;
        if (!_crops.HasRoom(player, crop.ProductId, multiplier) || !TryRipen(plot, crop))
        {
            return false;
        }

        plot.Crop = null;
        _touched.Add(crop.ProductId);
        _crops.Harvest(player, Row, crop.ProductId, multiplier, _time);
        return true;
    }

    /// <summary>Nobody boosts in the future, so a boost that seems to lie there is old, and the clock was set back since.</summary>
    private bool IsBoosted(Plot plot) => plot.BoostedAt <= _time.AddSeconds(ToleranceSeconds) || plot.BoostedAt > player.Now;

    /// <summary>A click ends the client's rain early and a slow answer late, so a crop that may have stood in it gets its share.</summary>
    private bool TryRipen(Plot plot, Crop crop)
    {
        var missing = crop.SecondsLeft(_time) - ToleranceSeconds;
        if (missing > 0 && plot.Rain is { } rain && missing <= rain.Seconds && crop.PlantedAt < rain.End.AddSeconds(LateRainSeconds))
        {
            plot.Rain = null;
            return true;
        }

        return missing <= 0;
    }

    /// <summary>Weeds and the spreading of aphids are the client's to roll: they only ever cost the player.</summary>
    private bool TryBlock(Plot plot, FieldBlockedState kind)
    {
        if (kind != (plot.Crop is null ? FieldBlockedState.BlockedWeed : FieldBlockedState.BlockedAphids) || !TryFree(plot))
        {
            return false;
        }

        if (player.IsProtected(kind))
        {
            // The report was still queued when the protection came, which has cleared the field on the client.
            player.User.CountRemoval(kind);
        }
        else
        {
            plot.Block(kind, _time);
        }

        return true;
    }

    /// <summary>The end of a removal is never reported, and a quick one may free its field before its time is up.</summary>
    private bool TryFree(Plot plot)
    {
        if (plot.Blocker is { RemovedAt: { } end } blocker && (blocker.IsVideo || end <= _time.AddSeconds(ToleranceSeconds)))
        {
            plot.Unblock(_time);
        }

        return plot.Blocker is null;
    }
}
