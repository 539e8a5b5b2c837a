/*
 * Builds one clickable building from its CitySite: a picture with scaffold, lock, banner, marker
 * and name as its siblings, of which all but the picture start hidden. UICity decides which of
 * them show and what a click does. Two effects act on the picture alone, the looping bounce behind
 * Highlight and the growth on hover, so the signs and the name keep still.
 */
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

/// <summary>One building of the town: its drawing, its name and the signs that hang on it.</summary>
public sealed class CityButtonData : Button
{
    private const string HighlightClip = "Highlight", RefusalMaterial = "troika OutlineBrown";
    private const int FlyingTextSize = 55;
    private const float HoveredScale = 1.04f, BounceHeight = 30, SignScale = 1.5f;

    private static readonly TextStyle s_name = TextStyle.Title with { Size = 72 };

    private readonly ClipPlayer _animator = new();

    internal CityButtonData(CitySite site)
    {
        Feature = site.Feature;
        Name = $"{site.Feature} building";
        Picture = new Image(Art.Get($"City/{site.Feature}")).IgnoreLayout().Fill();
        // Button and picture take the same pivot from the sprite, so that the site's place marks
        // the same spot of the drawing in both. Without a sprite the pivot falls back to the
        // bottom and the size to its default.
        Pivot = Picture.Pivot = Picture.Sprite?.Pivot ?? Anchor.Bottom;
        (Size, Position) = (Picture.Sprite?.Size ?? default, site.Place);
        // The name may be no wider than the building, so Size has to be set before this line.
        ButtonNameText = new Label(s_name, site.NameKey).OneLine().AtMost(Width).IgnoreLayout().At(Anchor.Bottom, Anchor.Center, y: -30);
        Marker.At(Anchor.TopRight, Anchor.Center, -150, -150).Scale = new Vector2(SignScale);
        this.With(Picture.Fill(), DonationSign, LockedObject, BanderoleObject, Marker, ButtonNameText.Hidden(), _animator);
        // The clip writes Shift and not Position, and only on the picture. One bounce takes 0.8
        // seconds and repeats until Highlight is set to false.
        _animator.Add(new Clip(HighlightClip, 0.8f, t => Picture.Shift = new Vector2(0, BounceHeight * Ease.Hump(t))) { Loops = true });
    }

    public FeatureType Feature { get; }

    public Image Picture { get; }

    public Label ButtonNameText { get; }

    public Badge Marker { get; } = new Badge().Hidden();

    public Node LockedObject { get; } = new Icon(IconSize.Medium, KitArt.Lock).IgnoreLayout().At(Anchor.Bottom, y: 70).Hidden();

    /// <summary>Tells a building that still collects donations from one that is open.</summary>
    public Node DonationSign { get; } = new Image(Art.Get("City/Scaffold")).Sized(660, 400).IgnoreLayout().At(Anchor.Bottom).Hidden();

    /// <summary>The banner that says "New".</summary>
    public Node BanderoleObject { get; } = new Image(Art.Get("City/Banner"))
    {
        new Label(TextStyle.Button, "new").OneLine().Fill(new Insets(50, 4, 50, 20)),
    }.Sized(300, 100).IgnoreLayout().At(Anchor.Top, y: -60).Hidden();

    /// <summary>Whether the building bounces to draw the eye.</summary>
    public bool Highlight
    {
        // Read from the clip player itself, so there is no separate flag that could disagree with
        // what is on screen.
        get => _animator.IsPlaying();
        set
        {
            if (!value)
            {
                // Samples the start of the clip so that the picture rests on the ground, not at
                // whatever height the bounce had reached.
                _animator.Sample(HighlightClip, 0);
            }
            else if (!Highlight)
            {
                // Reached only if the clip is not playing yet. CheckButtons sets Highlight again
                // on each pass, and restarting here would make the building jerk.
                _animator.Play(HighlightClip);
            }
        }
    }

    /// <summary>Floats a translated text up from the building.</summary>
    public void Say(string text) => FlyingTextService.Instance.SpawnFlyingText(text, this, FlyingTextSize, materialName: RefusalMaterial);

    /// <summary>
    /// Any state but Hovered, a pressed one included, brings the picture back to scale 1.
    /// </summary>
    protected override void OnStateChanged() => Picture.ScaleTo(State == ControlState.Hovered ? HoveredScale : 1, 0.1f);
}
