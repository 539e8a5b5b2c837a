/*
 * Lays out a picker row as two buttons of which Show activates one: SlotButton with facts, stock
 * bar and the upgrade and delete buttons, or LockedButton with a pale picture and what unlocks the
 * entry. The constructor calls Build once, and from then on the other half of the class only fills
 * and switches these controls.
 */
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

public sealed partial class OneLineButton
{
    public const float RowHeight = 268;

    private const float IconSide = 176, ButtonSide = 108, FactIconSide = 52;

    /// <summary>
    /// Each of the two buttons holds its own icon and premium mark, so a filling sets only those of
    /// the active one.
    /// </summary>
    private readonly StockIcon _icon = new(IconSide), _lockedIcon = new(IconSide) { Alpha = 0.55f };
    private readonly Label _name = new Label(TextStyle.Strong).Left().OneLine();
    private readonly Label _experience = FactLabel(), _duration = FactLabel(), _score = FactLabel();
    private readonly Label _reservedText = new Label(TextStyle.Hint).Left().OneLine();
    private readonly Label _lockedText = new Label(TextStyle.Strong).Left();
    private readonly ProgressBar _bar = new();
    /// <summary>
    /// The part of the bar that stands for reserved stock. ShowStock sets its width as a share of
    /// the bar, so it has to be a child of the bar.
    /// </summary>
    private readonly Image _reserved = new(Plate.Chip(Palette.Orange)) { Name = "Reserved" };
    private readonly Badge _new = new Badge("new".Translate(), Palette.Orange).At(Anchor.TopLeft, Gap.Tiny, -Gap.Tiny);
    private readonly Icon _wanted = new(IconSize.Tiny, Art.Get("MainElementsAtlas/icon_customer"));
    private readonly Icon _forQuest = new(IconSize.Tiny, Art.Get("IconAtlas/Feature_Quest"));
    private readonly Icon _noPlanting = new Icon(IconSize.Tiny, Art.Get("MainElementsAtlas/icon_noplanting")).At(Anchor.TopRight);
    private readonly Icon _premium = PremiumMark(), _lockedPremium = PremiumMark();
    /// <summary>
    /// Has no picture of its own: Show gives it an arrow if a quest can be opened, otherwise a
    /// lock.
    /// </summary>
    private readonly Icon _lock = new(IconSize.Small);
    private readonly Row _facts = new() { Spacing = Gap.Medium, Alignment = Anchor.Left };

    public CardButton SlotButton { get; } = new(Axis.Horizontal);

    /// <summary>Takes the place of the row's own button while the entry is locked.</summary>
    public CardButton LockedButton { get; } = new(Axis.Horizontal) { Plate = Plate.CardLocked };

    /// <summary>
    /// Lies inside SlotButton like DeleteButton, so both vanish with it while the entry is locked.
    /// </summary>
    public IconButton UpgradeButton { get; } = new(Art.Get("MainElementsAtlas/icon_upgrade"), ButtonStyle.Green, ButtonSide);

    public IconButton DeleteButton { get; } = new(KitArt.Bin, ButtonStyle.Red, ButtonSide);

    private static Label FactLabel() => new Label(TextStyle.Small).OneLine();

    private static Icon PremiumMark() => new Icon(IconSize.Tiny, Button_PremiumPlant.LicenceBadge).At(Anchor.BottomLeft);

    /// <summary>
    /// Gives each label a row of its own, because ShowFact switches the label's parent to hide the
    /// icon along with the text. A label put straight into _facts would take the other facts away
    /// with it.
    /// </summary>
    private static Row Fact(Sprite? icon, Label text) =>
        new() { Spacing = Gap.Tiny, Children = [new Image(icon).Sized(FactIconSide), text] };

    /// <summary>
    /// Adds children, so it is meant to run once for each row.
    /// </summary>
    private void Build()
    {
        _bar.Add(_reserved).SendToBack();
        SlotButton.With(
            _icon.With(_premium, _noPlanting),
            new Section
            {
                Spacing = Gap.Tiny,
                Children =
                [
                    new Row
                    {
                        // The score stands in this upper row, not in _facts, so hiding _facts for
                        // entries without a growing time does not touch it.
                        Spacing = Gap.Small,
                        Children = [_name.Grow(), _forQuest, _wanted, Fact(Art.Get("MainElementsAtlas/icon_donation"), _score)],
                    },
                    _facts.With(Fact(SpriteService.IconOf(CurrencyIds.Experience), _experience), Fact(KitArt.Clock, _duration)),
                    _bar,
                    _reservedText,
                ],
            },
            new Column { Spacing = Gap.Tiny, Children = [UpgradeButton, DeleteButton] });
        this.With(SlotButton, LockedButton.With(_lockedIcon.With(_lockedPremium), _lockedText.Grow(), _lock), _new);
    }
}
