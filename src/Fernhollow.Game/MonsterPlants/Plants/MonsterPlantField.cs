/*
 * Draws the central bed of a monster garden and turns a press on it into planting or harvesting.
 * Refresh takes the state from the manager: it shows either the seed or the plant, picks the
 * growth stage from the time passed, and keeps the countdown shield up until the plant is ripe.
 * The last drawn look is remembered in _look, so the picture and the growth effects change only
 * when stage or scale does. Load and ShowHarvest clear it, which makes the next plant appear
 * without a growth effect.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.MonsterPlants.Gardens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Plants;

/// <summary>The bed in the middle of a monster garden: a click plants the empty one and harvests the ripe one.</summary>
public sealed class MonsterPlantField : CropCentre, IPointerDownHandler
{
    /// <summary>
    /// The two sizes are lower bounds for a larger picture in the last stage; the fractions below
    /// are shares of the whole growing time.
    /// </summary>
    private const int SizeTwo = 1000, SizeThree = 5000, LastStage = 3;
    private const float SecondStageFrom = 0.25f, ThirdStageFrom = 0.5f, BreathSeconds = 1.7f;

    private readonly ShieldAnimation _shield = new(ClearingLayout.Current.Scale);
    private readonly Image _seed = new Image { Alpha = 0.9f }.Sized(220).At(Anchor.Bottom, y: Gap.Huge + Gap.Large);
    /// <summary>
    /// Stage and scale drawn last; null means that the next drawing is a first one and not a growth
    /// step.
    /// </summary>
    private (int Stage, float Scale)? _look;

    public MonsterPlantField()
    {
        var ground = new RootedImage();
        ground.Show(Art.Get("Garden_Monster/Ground_Normal"));
        HitTarget = true;
        this.With(Root(ground), _seed.With(new Icon(IconSize.Small, KitArt.Plus).At(Anchor.Bottom, Anchor.Top)), Root(Body), Glitter, Celebration, _shield);
    }

    public override void Load(ChoirManager manager)
    {
        // Must be forgotten when another garden is loaded, or its plant would be compared with the
        // one shown before and could be skipped or celebrated as growth.
        _look = null;
        _shield.Hide();
        base.Load(manager);
    }

    public override void Refresh(ChoirManager manager)
    {
        base.Refresh(manager);
        var plant = manager.Garden.Growth;
        (Body.Active, _seed.Active) = (plant is not null, plant is null);
        _seed.Sprite = manager.Selected is { } next ? manager.IconOf(next.ProductId) : null;
        if (plant is not null)
        {
            ShowPlant(plant, manager.CurrentSize);
        }

        if (plant is null || manager.State == GrowthState.Ripe)
        {
            _shield.Hide();
            return;
        }

        // Opened once per growth with its sound; later refreshes only update the time. Without an
        // icon the shield is not opened.
        if (!_shield.IsShown && manager.IconOf(plant.ProductId) is { } icon)
        {
            _shield.ShowTime(icon, offersSkip: false, autoHide: false);
            SoundManager.Instance.PlayNormalSound(SoundName.ShowShield, pitch: true);
        }

        // The cast cuts off fractions, so 59.9 seconds left are passed on as 59.
        _shield.RefreshTime((int)(plant.End - FernDateTime.UtcNow).TotalSeconds);
    }

    public override void ShowStart(ChoirManager manager)
    {
        SoundManager.Instance.PlayNormalSound(SoundName.FieldPlant);
        Body.Throw(FieldArt.Crumbs with { Burst = 16 });
    }

    public override void ShowHarvest()
    {
        _look = null;
        SoundManager.Instance.PlayNormalSound(SoundName.FieldHarvest);
        this.Throw(FieldArt.HarvestBurst with { Burst = 30, Scale = (0.8f, 1.6f) });
    }

    void IPointerDownHandler.OnPointerDown(PointerEvent pointer)
    {
        OnParticlesReached();
        // A resting garden without a selected plant matches neither case, and neither does a
        // growing one, so the press then asks for nothing.
        switch (ChoirManager.Shown)
        {
            case { State: GrowthState.Resting, Selected: not null } manager:
                manager.AskToStart();
                break;
            case { State: GrowthState.Ripe } manager:
                manager.Harvest();
                break;
        }
    }

    protected override void OnCreate()
    {
        Body.ScaleTo(new Vector2(1.025f, 0.98f), BreathSeconds, Ease.InOutSine).Looping();
        _seed.ShiftTo(new Vector2(0, Gap.Medium), BreathSeconds / 2, Ease.InOutSine).Looping();
    }

    private void ShowPlant(Growth plant, int size)
    {
        // For a plant that takes 8 hours, stage 1 lasts until 2 hours have passed (0.25), stage 2
        // until 4 hours (0.5), and stage 3 from then on, well before it is ripe.
        var passed = (FernDateTime.UtcNow - plant.Start) / (plant.End - plant.Start);
        var stage = passed >= ThirdStageFrom ? LastStage : passed >= SecondStageFrom ? 2 : 1;
        // Size counts only in the last stage: 999 keeps the scale 1, 1000 gives 1.75 and 5000
        // gives 2.5. Growing past a bound therefore changes the look although the stage stays at
        // 3.
        var scale = stage < LastStage ? 1 : size >= SizeThree ? 2.5f : size >= SizeTwo ? 1.75f : 1;
        if (_look == (stage, scale))
        {
            return;
        }

        var name = ConfigManager.Config.Products[plant.ProductId].ProductName.ToLowerInvariant();
        Body.Show(Art.Get($"Garden_Monster/{name}_0{stage}"));
        Body.Size *= scale;
        Body.HitTarget = stage == LastStage;
        // Sound and burst mark a change seen by the player, so the first drawing after a load or
        // harvest is left without them.
        if (_look is not null)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.Growing, pitch: true);
            Body.Throw(FieldArt.GrowthSpurt);
        }

        _look = (stage, scale);
    }
}
