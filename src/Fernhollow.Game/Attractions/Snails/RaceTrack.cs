using Fernhollow.Game.Core;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Attractions.Config;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>A lane of the racecourse: its landscape passes at its team's pace, while the team creeps towards the finishing line.</summary>
public sealed class RaceTrack : Node
{
    private const int Medals = 3;
    private const float GroundHeight = 34, GroundSpeed = 150, CatchingUp = 0.6f, FinishMargin = 150, FinishHeight = 380;

    private readonly TrackScenery _scenery = new TrackScenery().Fill();
    private readonly Label _playerName = new Label(TextStyle.Strong).OneLine().Literal();
    private readonly Label _distanceText = new Label(TextStyle.Strong).OneLine().Right().AtLeast(150);
    private readonly Icon _placement = new(IconSize.Tiny);
    private readonly Pill _sign = new() { Spacing = Gap.Small };
    private readonly Particles _cheers =
        new Particles(Sparkles.Burst with { Burst = 30 }).At(Anchor.BottomRight, x: -FinishMargin, y: FinishHeight / 2);
    private float _progress;

    public RaceTrack(bool isPlayer)
    {
        _sign.With(_placement, _playerName, _distanceText).Plate = isPlayer ? Plate.Chip(Palette.Gold) : Plate.Pill;
        this.With(
            _scenery,
            new Image(Art.Get("SnailAtlas/Finish")).Sized(150, FinishHeight).At(Anchor.BottomRight, Anchor.Bottom, -FinishMargin),
            Team.At(Anchor.BottomLeft, y: GroundHeight),
            new ColorFill(Palette.Ink) { AnchorMin = Anchor.BottomLeft, AnchorMax = Anchor.BottomRight, SizeDelta = new(0, Gap.Tiny) },
            _sign,
            _cheers);

        // In portrait the sign hangs over the team, so hats and feed have to stay below it.
        Team.Scale = new Vector2(GameSettings.Current.Landscape ? 1 : 0.82f);
    }

    public SnailTeam Team { get; } = new(HelperUseCase.Snailrace);

    /// <summary>The whole metres covered.</summary>
    public int Distance { get; private set; }

    /// <summary>Metres a minute.</summary>
    public float Speed { get; set; }

    public void Reset(DataRaceTracks track, uint seed, string name)
    {
        _scenery.SetLayerSprites(track, seed);
        _playerName.Text = name;
        _distanceText.Text = "0 m";
        _placement.Active = false;
        (Distance, Speed) = (0, 0);
        Team.SetRunning(false);
        MoveTo(0);
    }

    /// <summary>Puts the team where it stands in the race.</summary>
    /// <param name="glides">It catches up over a few seconds, so that a boost is a spurt rather than a leap.</param>
    public void SetProgress(double distance, int goal, bool glides)
    {
        if ((int)distance != Distance)
        {
            Distance = (int)distance;
            _distanceText.Text = $"{CurrencyHelper.GetAmountFormated(Distance)} m";
        }

        var progress = (float)distance / goal;
        MoveTo(glides ? float.Lerp(_progress, progress, Math.Min(1, CatchingUp * Time.Delta)) : progress);
    }

    /// <param name="pace">1 for a team that will just reach the goal.</param>
    public void Scroll(float pace)
    {
        var ground = Time.Delta * GroundSpeed * pace;
        _scenery.Travelled += ground;
        Team.Roll(ground, pace);
    }

    /// <summary>The team has crossed the finishing line.</summary>
    public void Celebrate() => _cheers.Play();

    public void SetPlacement(int placement)
    {
        _placement.Active = placement <= Medals;
        _placement.Sprite = _placement.Active ? Art.Get($"MainElementsAtlas/icon_highscore_{placement}") : null;
    }

    // At the goal the snail's nose is on the line, and a winner goes on as far as the lane lets it.
    private void MoveTo(float progress)
    {
        var room = Math.Max(Width - (Team.Width * Team.Scale.X), 0);
        _progress = progress;
        Team.Position = Team.Position with { X = Math.Min(room, progress * Math.Max(room - FinishMargin + Gap.Large, 0)) };
        Team.Headroom = room - Team.Position.X;

        // The sign keeps to the half of the lane that the team is not in.
        var isTeamLeft = Team.Position.X <= room / 2;
        _sign.At(isTeamLeft ? Anchor.TopRight : Anchor.TopLeft, isTeamLeft ? -FinishMargin - Gap.Large : Gap.Small, -Gap.Small);
    }
}
