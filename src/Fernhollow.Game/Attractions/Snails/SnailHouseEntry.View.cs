using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Attractions.Snails;

public sealed partial class SnailHouseEntry
{
    public const float RowHeight = 380;

    private readonly TrackScenery _raceTrack = new TrackScenery().Fill();
    private readonly Image _portrait = new Image().Fill(new Insets(Gap.Small, Gap.Large, Gap.Small, Gap.Small));
    private readonly Label _title = new Label(TextStyle.Heading).Left().OneLine();
    private readonly Label _level = new Label(TextStyle.Hint).Right().OneLine();
    private readonly IconAmount _speed = new(style: TextStyle.Small, size: IconSize.Tiny) { Alignment = Anchor.Left };
    private readonly Label _favouriteTrack = new Label(TextStyle.Hint).Left().OneLine();
    private readonly Label _placed = new Label(TextStyle.Hint, "snail_already_placed").Left();

    private readonly Label _levelUp = new Label(TextStyle.Hint, "Helper_LevelUp").OneLine();

    public CurrencyButton LevelUpButton { get; } = new CurrencyButton().Compact().Named("Level up");

    public TextButton SelectButton { get; } = new TextButton("Helper_Select").Compact();

    private void Build() => this.With(
        new Node("Picture") { _raceTrack, _portrait, new Image(Art.Get("SnailAtlas/Frame")).Fill(-Gap.Tiny) }
            .Sized(GameSettings.Current.Landscape ? 380 : 290, 310),
        new Section
        {
            Spacing = Gap.Tiny,
            Children =
            [
                new Row { Spacing = Gap.Small, Children = [_title.Grow(), _level] },
                _speed,
                _favouriteTrack,
                _placed,
                new Row { Alignment = Anchor.Left, Spacing = Gap.Small, Children = [_levelUp, LevelUpButton, SelectButton] },
            ],
        });
}
