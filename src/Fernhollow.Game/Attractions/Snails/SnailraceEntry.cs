using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Snails;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>A track in the race house, grey while it is locked.</summary>
public sealed class SnailraceEntry : Node
{
    public static float RowHeight => GameSettings.Current.Landscape ? 435 : 390;

    private readonly TrackScenery _scenery = new TrackScenery().Fill(Gap.Tiny);
    private readonly Label _name = new Label(TextStyle.Button).Left().OneLine();
    private readonly Label _note = new Label(TextStyle.Small).Left();
    private readonly Panel _notePlate = new(Plate.Card) { Padding = new Insets(Gap.Medium, Gap.Tiny) };

    public SnailraceEntry()
    {
        this.With(
            _scenery,
            new Image(Art.Get("SnailAtlas/Frame")).Fill(),
            _name.AtMost(860).At(Anchor.TopLeft, Gap.Large, -Gap.Medium),
            _notePlate.With(_note).AtMost(520).At(Anchor.BottomLeft, Gap.Medium + Gap.Tiny, Gap.Medium + Gap.Tiny),
            StartButton.At(Anchor.BottomRight, -Gap.Medium - Gap.Tiny, Gap.Medium + Gap.Tiny));
    }

    public TextButton StartButton { get; } = new TextButton("start", icon: KitArt.Lock).Compact();

    public int TrackId { get; private set; }

    public void Setup(DataRaceTracks track)
    {
        var module = SubModule_Snails.Instance;
        var config = ConfigManager.Config;
        var level = config.TrackLevel(track.Id, module.Races.GetValueOrDefault(track.Id));
        TrackId = track.Id;
        _scenery.SetLayerSprites(track);
        StartButton.Interactable = level is not null;
        _scenery.GreyScale = StartButton.Icon.Active = level is null;
        if (level is null)
        {
            (_name.Text, StartButton.Text) = (track.TranslatedName, $"LVL {track.UnlockedByTrackLevel}");
            _note.Text = $"Snailrace_requirement_{track.Name}".Translate();
            return;
        }

        (_name.Text, StartButton.Text) = ($"{track.TranslatedName} LVL {level.Level}", "start".Translate());
        _note.Text = level.Level == config.TopLevel(track.Id)
            ? $"{"snailrace_highscore".Translate()} {CurrencyHelper.GetAmountFormated(module.Highscores.GetValueOrDefault(track.Id))}m"
            : "Snailrace_Task".TranslateFormatted(CurrencyHelper.GetAmountFormated(level.MinDistanceForWin), $"{level.Duration}");
        StartButton.Clicked.Set(() => GameManager.OpenPopup<UISnailrace>(new SnailRacePopupData(track, level), closeOthers: true));
    }
}
