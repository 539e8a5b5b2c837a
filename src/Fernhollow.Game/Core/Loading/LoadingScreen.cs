using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Loading;

/// <summary>The view of the <see cref="LoadingManager"/>: title, bar, tip, support key and the way to the legal pages.</summary>
public sealed class LoadingScreen : Node
{
    public const float FadeSeconds = 0.5f;

    private const string LoadingClip = "Loading";
    private const float LogoSwell = 0.04f;

    /// <summary>Below this the bar's round filling would overstate the progress.</summary>
    private const float LeastShownProgress = 0.1f;

    private readonly ChangeLogo _logo = new();
    private readonly ProgressBar _bar = new(height: 96);
    private readonly Label _tip = new(TextStyle.Button, "fff_text") { Alpha = 0 };
    private readonly Label _supportLine = new Label(TextStyle.Caption).OneLine();
    private readonly IconButton _legalButton = new(KitArt.Info) { Name = "Legal", Active = false };
    private readonly Card _legalLinks = new() { StretchChildren = true, Active = false };
    private readonly ClipPlayer _clips;

    public LoadingScreen()
    {
        _clips = new ClipPlayer(
            new Clip(FadeInClip, FadeSeconds, t => Alpha = t),
            new Clip(FadeOutClip, FadeSeconds, t => Alpha = 1 - t),
            new Clip(LoadingClip, FadeSeconds, t => _logo.Scale = new Vector2(1 + LogoSwell * Ease.Hump(t))));
        _legalLinks.With(
            Link("Button_Terms", Pages.Terms),
            Link("Button_Privacy", Pages.Privacy),
            Link("Button_Imprint", Pages.Imprint),
            Link("Button_Licences", Pages.Licences));
        _legalButton.Clicked.Add(() => _legalLinks.Active = !_legalLinks.Active);
        HitTarget = true;
        var logoWidth = Landscape ? 1600 : 1040;
        ShowProgress(0);
        this.Fill().With(
            _clips,
            new Image(Art.Get("Loading/backdrop")) { Mode = ImageMode.Cover }.Fill(),

            // Upright, the window shows only the empty middle of the backdrop.
            new Image(Art.Get("Loading/yard")) { Active = !Landscape }.At(Anchor.Center),
            _logo.Sized(logoWidth, logoWidth / 2).At(Anchor.Center, y: 560),
            new Column { Spacing = Gap.Large, Children = [_bar, _tip] }.Wide(Landscape ? 1300 : 920).At(Anchor.Center, Anchor.Top, y: -400),
            _supportLine.At(Anchor.Bottom, y: Gap.Large),
            _legalButton.At(Anchor.TopRight, -Gap.Large, -Gap.Large),
            _legalLinks.At(Anchor.TopRight, -Gap.Large, -(Gap.Huge + _legalButton.Height)));
    }

    private static bool Landscape => GameSettings.Current.Landscape;

    private static string FadeInClip => Landscape ? "FadeInLoadingLandscape" : "FadeInLoadingPortrait";

    private static string FadeOutClip => Landscape ? "FadeOutLoadingLandscape" : "FadeOutLoadingPortrait";

    public void ShowProgress(float fraction)
    {
        _bar.Value = fraction < LeastShownProgress ? 0 : fraction;
        _bar.Label.Text = $"{(int)(fraction * 100)} %";

        // Behind a full bar the scene is drawn, unseen, so that it is rasterised before the fade and not in it.
        OpaqueWithin = fraction < 1 ? 0 : null;
    }

    /// <summary>Shows what had to wait for the translations.</summary>
    public void ShowTipAndLinks()
    {
        _tip.FadeTo(1, FadeSeconds);
        _legalButton.Active = true;
    }

    public void ShowSupportLine(string text) => _supportLine.Text = text;

    public void FadeIn()
    {
        var isCovering = Active && BlocksHits;
        Active = BlocksHits = true;
        if (!isCovering)
        {
            _clips.Play(FadeInClip);
        }
    }

    /// <summary>Gives a sign of life as the work behind the screen begins.</summary>
    public void PlayLoading() => _clips.Play(LoadingClip);

    /// <summary>Fades away, and from now on lets clicks through to the garden that the player can see.</summary>
    public void FadeOut()
    {
        BlocksHits = false;
        _clips.Play(FadeOutClip);
    }

    private static TextButton Link(string key, string page)
    {
        var button = new TextButton(key, ButtonStyle.Blue).Compact();
        button.Clicked.Add(() => WebPages.Open(page));
        return button;
    }
}
