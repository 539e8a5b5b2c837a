using Fernhollow.Game.Garden.Stage;

namespace Fernhollow.Game.Garden.Fields;

/// <summary>What a field looks like and how it moves: soil, plant, boost mark and the effects of each tool.</summary>
internal sealed class FieldPicture : Node
{
    private const string ChangeClip = "Field_OnChange", PlantClip = "Field_Plant", ReduceTimeClip = "Field_ReduceTime";
    private const float RootDepth = 62, SeedFall = 150, PullHeight = 130;
    private const float NudgeSeconds = 0.45f, SeedSeconds = 0.12f, PullSeconds = 0.28f, SpurtSeconds = 0.3f, GrowSeconds = 0.4f;

    private readonly Image _ground = new() { Mode = ImageMode.Stretch };
    private readonly Image _boostFrame = new Image(FieldArt.Get("boosted")) { Mode = ImageMode.Stretch }.Hidden();
    private readonly Image _boostMark = new Image(FieldArt.Boost).Hidden();
    private readonly RootedImage _obstacle = new(), _plant = new();
    private readonly Image _seeds = new Image(FieldArt.Seeds).Hidden();
    private readonly Particles _sparkles = new(FieldArt.Twinkle) { SortingOrder = GardenOrders.Particles };
    private readonly Particles _glimmer = new(FieldArt.Glimmer) { PlayOnEnable = true };

    // Two players, since the press that plants a field also nudges it.
    private readonly ClipPlayer _touch = new(), _crop = new();

    public FieldPicture()
    {
        this.With(
            _touch,
            _ground.Fill(Gap.Tiny / 2),
            _boostFrame.Fill().With(_glimmer.Fill(Gap.Medium)),
            Spot.At(Anchor.Center, y: -RootDepth).With(_crop, _obstacle, _plant, _seeds),
            _boostMark.At(Anchor.TopLeft, Gap.Tiny, -Gap.Tiny),
            _sparkles.Fill(Gap.Large));
        _touch.Add(new Clip(ChangeClip, NudgeSeconds, PoseNudge));
        _crop.Add(new Clip(PlantClip, SeedSeconds, PoseSeeds) { Events = [(SeedSeconds, () => Spot.Throw(FieldArt.Crumbs))] });
        _crop.Add(new Clip(ReduceTimeClip, 2 * SpurtSeconds, PoseSpurt));
    }

    /// <summary>The point at which things stand on the field.</summary>
    public Node Spot { get; } = new("Spot");

    public Sprite? Ground { set => _ground.Sprite = value; }
    public Sprite? Obstacle { set => _obstacle.Show(value); }

    /// <summary>A new picture springs up from its root.</summary>
    public Sprite? Plant
    {
        set
        {
            if (value is not null && value != _plant.Sprite)
            {
                _plant.Scale = _plant.Sprite is null ? Vector2.Zero : new Vector2(1.1f, 0.6f);
                _plant.ScaleTo(1, GrowSeconds, Ease.OutBack);
            }

            _plant.Show(value);
        }
    }

    public bool Sparkles
    {
        set
        {
            if (value)
            {
                _sparkles.Play();
            }
            else
            {
                _sparkles.Stop(clear: true);
            }
        }
    }

    public void ShowBoost(bool boosted)
    {
        _boostFrame.Active = _boostMark.Active = boosted;
        _boostMark.Punch();
    }

    /// <summary>Gives way under the pointer.</summary>
    public void Nudge() => _touch.Play(ChangeClip);

    /// <returns>The wait until the seeds are in the ground.</returns>
    public Wait PlayPlanting() => PlayOnCrop(PlantClip);

    public void PlayWatering()
    {
        Spot.Throw(FieldArt.Splash);
        _plant.Punch(0.15f);
    }

    /// <summary>The plant leaps out of the ground.</summary>
    public void PlayHarvest()
    {
        var pulled = Spot.Add(new RootedImage { SortingOrder = GardenOrders.Particles });
        pulled.Show(_plant.Sprite);
        pulled.Tween(PullSeconds, t =>
        {
            pulled.Shift = new Vector2(0, PullHeight * t);
            pulled.Scale = Vector2.Lerp(Vector2.One, new Vector2(0.7f, 1.15f), t);
            pulled.Alpha = 1 - Ease.InQuart(t);
        }).Then(pulled.Destroy);
        Spot.Throw(FieldArt.HarvestBurst);
    }

    /// <returns>The seconds until the plant may change its picture.</returns>
    public float PlayGrowthSpurt()
    {
        Spot.Throw(FieldArt.GrowthSpurt);
        PlayOnCrop(ReduceTimeClip);
        return SpurtSeconds;
    }

    protected override void OnDisable()
    {
        PoseNudge(1);
        RestCrop();
    }

    private Wait PlayOnCrop(string clip)
    {
        RestCrop();
        return _crop.Play(clip);
    }

    // A clip that is cut short would leave its pose behind.
    private void RestCrop()
    {
        _seeds.Active = false;
        Spot.Scale = Vector2.One;
    }

    private void PoseNudge(float t)
    {
        _ground.Scale = new Vector2(1 - (0.06f * Ease.Wobble(t)));
        Spot.Rotation = 7 * Ease.Wobble(t);
    }

    private void PoseSeeds(float t)
    {
        _seeds.Active = t < 1;
        _seeds.Shift = new Vector2(0, SeedFall * (1 - Ease.InQuad(t)));
    }

    private void PoseSpurt(float t) => Spot.Scale = new Vector2(1 + (0.25f * Ease.Wobble(t)));
}
