using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Community.Config;

namespace Fernhollow.Game.Community.Honours;

/// <summary>One niche of a showcase. A trophy that is not won yet stands there as a pale shape.</summary>
public sealed class TrophyEntry : Button
{
    private const float UnwonAlpha = 0.4f, FadeSeconds = 0.3f, NicheRadius = 44, PictureSide = 250;

    private static readonly Plate s_niche = Plate.Of(new PlateLook(new Shade(Palette.Sand, Palette.Cream), NicheRadius) { EdgeWidth = 0 });

    private readonly Image _border = new Image(Plate.CardSpecial).Fill().Hidden();
    private readonly Image _picture = new Image().Sized(PictureSide).At(Anchor.Top, y: -Gap.Small);

    // Stands below the smaller picture of a trophy that is still to be won.
    private readonly Label _wayToWin = new(TextStyle.Small);
    private readonly Label _name = new(TextStyle.Caption);

    public TrophyEntry()
    {
        var landscape = GameSettings.Current.Landscape;
        var shelf = new Panel(Plate.Of(new PlateLook(Palette.Wood, 22) { Lip = 8, EdgeWidth = 6 })) { _name.Stretch() };
        shelf.Padding = new Insets(Gap.Small, 0, Gap.Small, Gap.Tiny);
        var (width, height) = landscape ? (540, 350) : (292, 388);
        _wayToWin.Sized(width - 2 * Gap.Medium, landscape ? 112 : 140).At(Anchor.Bottom, y: height - 252);
        this.Sized(width, height).With(_border, _picture, _wayToWin, shelf.Sized(width, height - 256).At(Anchor.Bottom));
    }

    public void SetTrophy(DataTrophies trophy) => SetTrophy(trophy.TranslatedName, trophy.IconSprite, trophy.WayToWin);

    /// <summary>Shows a trophy as not won.</summary>
    public void SetTrophy(string name, Sprite? picture, string wayToWin = "")
    {
        _wayToWin.Text = wayToWin;
        _name.Text = name;
        _name.Alpha = 0;
        _picture.Sprite = picture;
        _name.FadeTo(1, FadeSeconds);
        SetWon(null);
    }

    public void Clear() => SetTrophy("", null);

    /// <param name="open">What a click on the won trophy does; none shows it as not won.</param>
    public void SetWon(Action? open)
    {
        var won = open is not null;
        Interactable = won;
        _border.Active = won;
        _wayToWin.Active = !won && _wayToWin.Text.Length > 0;
        _picture.Sized(!_wayToWin.Active ? PictureSide : GameSettings.Current.Landscape ? 130 : 96);
        _picture.GreyScale = !won;
        _picture.Alpha = won ? 1 : UnwonAlpha;
        Clicked.Set(open);
        _border.Alpha = 0;
        _border.FadeTo(1, FadeSeconds);
    }

    protected override void OnClicked() => SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);

    protected override void OnStateChanged() => _picture.ScaleTo(State == ControlState.Hovered ? 1.08f : 1, 0.1f);

    protected override void Draw(Painter painter) => painter.DrawSprite(s_niche, Rect);
}
