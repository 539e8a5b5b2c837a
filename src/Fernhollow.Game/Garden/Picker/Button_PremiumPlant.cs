/*
 * Draws a premium plant's tile from a background, an overlay, an icon and badges. SetEntry and
 * SetHerbEntry supply the licence test, the colour and the level, then go through Show, which
 * resets the whole look. The methods for single states, such as SetLocked and SetButtonPressed,
 * change parts of that look, so they must be called after the filling.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>The gold-framed tile of a premium product or herb, with a badge while the player lacks its licence.</summary>
public sealed class Button_PremiumPlant : Button
{
    private static readonly Color s_lacking = Color.Rgb(0xff3f00);

    private readonly Node _face = new Node("Face").Fill();
    private readonly Image _background = new Image().Fill();
    private readonly Image _overlay = new Image { Mode = ImageMode.Stretch }.Fill();
    private readonly Image _icon = new Image().Fill(Gap.Large - Gap.Tiny);
    private readonly Icon _badge = new Icon(IconSize.Small, LicenceBadge).At(Anchor.TopRight, -Gap.Tiny, -Gap.Tiny);
    private readonly Icon _lock = new Icon(IconSize.Small, KitArt.Lock).IgnoreLayout().At(Anchor.BottomRight, -Gap.Small, Gap.Small);
    /// <summary>
    /// Asked anew by each SetUnlocked, so the badge reflects the licences held at that moment.
    /// Until the first filling the tile counts as licensed.
    /// </summary>
    private Func<bool> _isLicensed = () => true;
    /// <summary>
    /// Kept so that SetNotEnoughProducts can return from the warning colour to the plant's own.
    /// </summary>
    private Color _color;

    /// <summary>
    /// The lock lies beside the face, not in it, so SetLocked can grey the face and leave the lock
    /// out of it.
    /// </summary>
    public Button_PremiumPlant() => this.AtLeast(220, 220).With(_face.With(_background, _overlay, _icon, _badge), _lock);

    public static Sprite? LicenceBadge => Art.Get("MainElementsAtlas/icon_licence");

    /// <summary>Without an action the tile only shows the product.</summary>
    public void SetEntry(DataProduct dataProduct, Action? buttonAction)
    {
        _isLicensed = () => GameManager.User.PlantLicense.Contains(dataProduct.Id);
        // A product without a record counts as level 0, for which Show puts up the lock.
        var level = GameManager.User.Products.GetValueOrDefault(dataProduct.Id)?.Level ?? 0;
        Show(dataProduct.ProductIcon, dataProduct.GetBiomeColor(false), level, buttonAction);
    }

    /// <inheritdoc cref="SetEntry"/>
    public void SetHerbEntry(DataHerbs dataHerb, Action? buttonAction)
    {
        var healer = Submodule_DwarfHealer.Instance;
        _isLicensed = () => healer.HerbLicenses.Contains(dataHerb.Id);
        // The herb must have an entry in UserHerbs, as there is no fallback to level 0 here.
        Show(dataHerb.ProductIcon, dataHerb.GetColor(false), healer.UserHerbs[dataHerb.Id].Level, buttonAction);
    }

    public void SetLocked()
    {
        Active = true;
        _face.GreyScale = true;
        _lock.Active = true;
        Interactable = false;
    }

    public void SetUnlocked()
    {
        Active = true;
        _face.GreyScale = false;
        _lock.Active = false;
        Interactable = true;
        _badge.Active = !_isLicensed();
    }

    public void SetButtonPressed() => _overlay.Sprite = Art.Get("MainElementsAtlas/btn_premium_overlay_highlight");

    /// <summary>
    /// True paints the plant's own colour, false the warning colour.
    /// </summary>
    public void SetNotEnoughProducts(bool isEnough) =>
        SetDifferentBackground(Plate.Of(OnlyImageButton.TileLook(isEnough ? _color : s_lacking)));

    public void SetDifferentBackground(Sprite newSprite) => _background.Sprite = newSprite;

    public void ActivateButton() => Interactable = true;

    public void DisableButton() => Interactable = false;

    protected override void OnStateChanged() => _icon.ScaleTo(State == ControlState.Hovered ? 1.06f : 1, 0.1f);

    private void Show(Sprite? icon, Color color, int level, Action? action)
    {
        // Must come first, as the lines below overrule its lock and Interactable. At level 0 with
        // an action, the tile shows the lock but keeps its colours and stays clickable; only
        // SetLocked greys and blocks it.
        SetUnlocked();
        _icon.Sprite = icon;
        _color = color;
        _lock.Active = level == 0;
        Interactable = action is not null;
        _overlay.Sprite = Art.Get("MainElementsAtlas/btn_premium_overlay");
        SetNotEnoughProducts(isEnough: true);
        Clicked.Set(action);
        this.Sounds(SoundName.ButtonSquare);
    }
}
