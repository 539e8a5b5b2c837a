/*
 * Shows an entry as a grid tile in one of two forms. Premium entries that are not drops go to a
 * Button_PremiumPlant, the others to a plain card in the biome's colours; Show activates one form
 * and hides the other. The new, tick and score badges belong to the tile itself and serve both
 * forms, and a click on either form ends in Choose.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>A tile of the product picker's grid.</summary>
public sealed class OnlyImageButton : ProductCell
{
    private const float FrameWidth = 14, IconShare = 0.7f;

    private readonly CardButton _button = new();
    private readonly Button_PremiumPlant _premium = new();
    /// <summary>
    /// Side is read when the tile is made, giving 287 in landscape and about 186 otherwise; the
    /// icon is not resized here later.
    /// </summary>
    private readonly StockIcon _icon = new(IconShare * Side);
    /// <summary>
    /// Serves the plain card only, since the premium tile brings its own lock.
    /// </summary>
    private readonly Icon _lock = new Icon(IconSize.Small, KitArt.Lock).IgnoreLayout().At(Anchor.BottomRight, -Gap.Small, Gap.Small);
    private readonly Icon _tick = new Icon(IconSize.Small, KitArt.Done).IgnoreLayout().At(Anchor.BottomRight, -Gap.Tiny, Gap.Tiny);
    private readonly Badge _new = new Badge("new".Translate(), Palette.Orange).At(Anchor.TopLeft, Gap.Tiny, -Gap.Tiny);
    private readonly Badge _score = new Badge(shade: Palette.Blue).At(Anchor.BottomLeft, Gap.Tiny, Gap.Tiny);

    public OnlyImageButton()
    {
        // Added once for the plain card, whereas the premium tile is given Choose at each filling.
        _button.Clicked.Add(Choose);
        this.With(_button.With(_icon).Stretch(), _premium.Stretch(), _lock, _tick, _new, _score);
    }

    public static float Side => GameSettings.Current.Landscape ? 410 : 266;

    private protected override void Show(EntryFacts facts)
    {
        _new.Active = facts is { IsUnlocked: true, IsNew: true };
        _tick.Active = facts is { IsUnlocked: true, IsCurrent: true };
        // Only the Donate mode shows the score, and only for unlocked entries that have one.
        _score.Active = Mode == ProductSelectionType.Donate && facts is { IsUnlocked: true, DonationScore: not null };
        _score.Label.Text = $"{facts.DonationScore}";

        var isDrop = GetProductInformation()?.DropType is not null;
        // A drop of a premium product is shown as a plain card.
        _premium.Active = facts.IsPremium && !isDrop;
        _button.Active = !_premium.Active;
        _lock.Active = _button.Active && !facts.IsUnlocked;
        // The pattern also yields the entry as non-null. The premium tile sets its own look, so
        // the plain card below is left unfilled while it is hidden.
        if (_premium.Active && GetProductInformation() is { } entry)
        {
            ShowPremium(entry, facts);
            return;
        }

        _icon.Show(facts.Picture);
        _icon.GreyScale = !facts.IsUnlocked;
        _button.Interactable = facts.IsUnlocked;
        _button.Enabled = !isDrop;
        // The first match wins, so the order counts: a locked entry gets the locked plate even if
        // it has colours, and a current one with colours gets a wide frame, darkened towards ink.
        // Entries without colours fall back to the common card plates.
        _button.Plate = facts switch
        {
            { IsUnlocked: false } => Plate.CardLocked,
            { Colors: { } colors, IsCurrent: true } =>
                Plate.Of(TileLook(colors.Face) with { Edge = Color.Lerp(colors.Frame, Palette.Ink, 0.35f), EdgeWidth = FrameWidth }),
            { Colors: { } colors } => Plate.Of(TileLook(colors.Face)),
            _ => facts.IsCurrent ? Plate.CardSelected : Plate.Card,
        };
    }

    /// <summary>A biome's colour, paled so that a plant of the same colour stands out on it.</summary>
    internal static PlateLook TileLook(Color color) =>
        new(new Shade(Color.Lerp(color, Palette.Cream, 0.8f), Color.Lerp(color, Palette.Cream, 0.4f)), 36) { EdgeWidth = 6 };

    private void ShowPremium(ProductInformation entry, EntryFacts facts)
    {
        // A herb's id belongs to the herb table, any other premium entry's to the products.
        if (entry.SelectionType == ProductInformationType.Herb)
        {
            _premium.SetHerbEntry(ConfigManager.Config.Herbs[entry.Id], Choose);
        }
        else
        {
            _premium.SetEntry(ConfigManager.Config.Products[entry.Id], Choose);
        }

        // Must follow the filling, which resets the tile to its normal look. A locked entry is
        // never shown as pressed, even if it is current.
        if (!facts.IsUnlocked)
        {
            _premium.SetLocked();
        }
        else if (facts.IsCurrent)
        {
            _premium.SetButtonPressed();
        }
    }
}
