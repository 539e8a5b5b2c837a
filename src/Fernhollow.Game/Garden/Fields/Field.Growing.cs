using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Fields;

// From seed to harvest. Everything is booked at once; the server hears of it with the next batch.
public sealed partial class Field
{
    /// <summary>What a shortened timer keeps, so that it still ends on a tick of its own.</summary>
    private const float LastMoment = 0.5f;

    /// <summary>A crop this close to ripe is left as it is.</summary>
    private const float NearlyRipeSeconds = 2;

    private FernProductionProcess? _productionProcess;
    private bool _secondState;

    private float GrowthLeft => Math.Max(_productionProcess?.Remaining ?? 0, 0);
    private bool IsHalfGrown => _plantedProduct is { } product && GrowthLeft <= _kind.DurationOf(product) / 2;

    public int GetRemainingProductionTime() => (int)GrowthLeft;

    /// <summary>When the crop is ripe; the zero date without a growth timer.</summary>
    public DateTime GetEndTime() => _productionProcess is null ? default : FernDateTime.UtcNow.AddSeconds(GrowthLeft);

    public void PlantField()
    {
        if (FieldState != FieldState.Empty || _kind.Plant(FieldId) is not { } product)
        {
            return;
        }

        _plantedProduct = product;
        FieldState = FieldState.Dry;
        StartProduction((int)_kind.DurationOf(product));
        SoundManager.Instance.PlayNormalSound(SoundName.FieldPlant);
        After(_picture.PlayPlanting(), () =>
        {
            RefreshFieldVisuals();
            ShowTimer(autoDeactivate: true);
        });
    }

    /// <summary>Waters a dry field, which takes a share off the time that is left.</summary>
    public void WaterField()
    {
        FieldState = FieldState.Watered;
        _kind.Water(FieldId);
        SoundManager.Instance.PlayNormalSound(SoundName.FieldWater);
        Input.CursorWaterParticle.Play();
        _picture.PlayWatering();
        _productionProcess?.ReduceTime((float)Config.WateringCut(GrowthLeft));
        RefreshFieldVisuals();
        ShowTimer(autoDeactivate: true);
    }

    /// <summary>Harvests a ripe, free field, or shows that the storage has no room.</summary>
    public void HarvestField()
    {
        if (_plantedProduct is not { } product)
        {
            return;
        }

        if (!TryBookHarvest(product))
        {
            ShowShield();
            return;
        }

        ForgetCrop();
        DeactivateShowTime();
        _picture.PlayHarvest();
        SoundManager.Instance.PlayNormalSound(SoundName.FieldHarvest);
        RollForWeed();
        RefreshFieldVisuals();
    }

    /// <summary>Lets time pass at once: for everything after an absence, or, shown as an effect, for the crop alone after rain.</summary>
    public void ReduceProductionTime(int seconds, bool showAnimation)
    {
        if (!showAnimation && _eventProcess is { } removal && removal.Remaining < seconds)
        {
            // A crop that is rid of its aphids meanwhile grows faster from that moment on, not only from now.
            var untilFree = (int)Math.Max(removal.Remaining, 0);
            Shorten(_productionProcess, untilFree);
            OnEventEnded();
            seconds -= untilFree;
        }

        Shorten(showAnimation ? null : _eventProcess, seconds);
        Shorten(_productionProcess, seconds);
        if (showAnimation && _productionProcess is not null)
        {
            After(_picture.PlayGrowthSpurt(), RefreshFieldVisuals);
        }
    }

    public void RefreshFieldVisuals()
    {
        var sprites = SpriteService.Instance;
        _picture.Ground = sprites.GetGardenSprite((FieldState == FieldState.Dry ? "GroundDry_" : "Ground_") + _kind.Biome.Name);

        // Other blockers always have an object of their own; these two get one only while they are being removed.
        var isPartOfGround = FieldBlockedState is FieldBlockedState.BlockedStump or FieldBlockedState.BlockedStone && _eventObject is null;
        _picture.Obstacle = isPartOfGround ? EventObject.PictureOf((GardenEvents)FieldBlockedState) : null;

        _secondState = IsHalfGrown;
        var stage = FieldState == FieldState.Finished ? "_03" : _secondState ? "_02" : "_01";
        _picture.Plant = _plantedProduct is { } product && IsWorkable ? sprites.GetGardenSprite(product.ProductName + stage) : null;
        _picture.Sparkles = FieldState == FieldState.Finished && IsFree;
    }

    private static void Shorten(Process? timer, int seconds) => timer?.ReduceTime(Math.Min(seconds, timer.Remaining - LastMoment));

    private bool TryBookHarvest(DataProduct product)
    {
        try
        {
            return _kind.TryHarvest(this, product, IsBoosted ? GardenRules.BoostMultiplier : 1);
        }
        catch (Exception error)
        {
            // Mostly a gap in the data, which the report could not place without the product.
            throw new InvalidOperationException($"{error.Message} PRODUCT:{product.Id}", error);
        }
    }

    private void StartProduction(int duration)
    {
        _productionProcess = Run(new FernProductionProcess(duration));
        _productionProcess.EventRefreshed += _ => OnRefreshed();
        _productionProcess.EventEnded += _ => OnEnded();
    }

    private void OnRefreshed()
    {
        if (!_secondState && GrowthLeft >= NearlyRipeSeconds && IsHalfGrown)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.Growing, pitch: true);
            RefreshFieldVisuals();
        }

        RefreshShieldTimer();
    }

    private void OnEnded()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.Ripe, pitch: true);
        FieldState = FieldState.Finished;
        RefreshFieldVisuals();
        if (!IsEventClearing)
        {
            DeactivateShowTime();
        }
    }

    private void ForgetCrop()
    {
        FieldState = FieldState.Empty;
        _plantedProduct = null;
        _secondState = false;
        Forget(ref _productionProcess);
    }

    private void RollForWeed()
    {
        var weed = Config.Events[(int)GardenEvents.Weed];
        if (GameManager.User.Level >= weed.Level && _kind.IsExposedTo(FieldBlockedState.BlockedWeed)
            && EventManager.Instance.CalculateChance(weed.Chance))
        {
            _kind.Report(FieldActionType.fieldevent, FieldId, weed.Id);
            SetGardenEvent(FieldBlockedState.BlockedWeed);
        }
    }
}
