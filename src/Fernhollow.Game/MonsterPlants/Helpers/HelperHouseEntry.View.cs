/*
 * Lays out a row of the helper houses and the small display over its purchase buttons. Build puts
 * the portrait beside a section that holds the texts, the facts, the purchases and the buttons of
 * every kind of row, and the SetEntry methods then switch on what the entry needs. HelperGain
 * shows either what a purchase would change or that nothing higher can be reached.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.MonsterPlants.Helpers;

public sealed partial class HelperHouseEntry
{
    /// <summary>
    /// HelperHouse gives this height to its list, so the contents of a row have to fit into it.
    /// </summary>
    public const float RowHeight = 440;

    /// <summary>
    /// The width is chosen when the row is created, and filling the row anew doesn't change it.
    /// </summary>
    private readonly Image _portrait = new Image().Sized(GameSettings.Current.Landscape ? 300 : 200, 390);
    private readonly Label _title = new Label(TextStyle.Heading).Left().OneLine();
    private readonly Label _level = new Label(TextStyle.Hint).Right().OneLine();
    private readonly Label _description = new Label(TextStyle.Small).Left();
    /// <summary>
    /// Only the period has a fixed icon; those of the strength and the favourite depend on the use
    /// and the crop, and are set with each fill.
    /// </summary>
    private readonly IconAmount _strength = Fact(), _period = Fact(KitArt.Clock), _favourite = Fact();
    private readonly HelperGain _levelGain = new("Helper_LevelUp"), _boostGain = new("Helper_Boost");
    private readonly Label _placed = new Label(TextStyle.Hint).Left();
    /// <summary>
    /// At most one of the two is shown: purchases for an owned helper, the other for a special
    /// dwarf.
    /// </summary>
    private readonly Row _purchases = new() { Spacing = Gap.Small }, _special = new() { Spacing = Gap.Small, Alignment = Anchor.Left };

    public CurrencyButton LevelUpButton { get; } = new CurrencyButton().Compact().Named("Level up");

    public CurrencyButton ChargeButton { get; } = new CurrencyButton().Compact().Named("Boost");

    public TextButton SelectButton { get; } = new TextButton("Helper_Select").Compact();

    public TextButton ShopButton { get; } = new TextButton("Helper_LevelUp", ButtonStyle.Gold).Compact();

    public IconButton InfoButton { get; } = new(KitArt.Info, side: 120);

    private static IconAmount Fact(Sprite? icon = null) =>
        new(style: TextStyle.Small, size: IconSize.Tiny) { Spacing = Gap.Tiny, Icon = { Sprite = icon } };

    /// <summary>
    /// The gain has a fixed height, so the buttons of both purchases stay level whichever of its
    /// two forms each gain shows.
    /// </summary>
    private static Section Purchase(Node gain, Node button) =>
        new Section { Spacing = 0, Children = [gain.High(100), button] }.Wide(0).Grow();

    /// <summary>
    /// SelectButton and _special can share the last line because no entry shows both.
    /// </summary>
    private void Build() => this.With(
        _portrait,
        new Section
        {
            Spacing = Gap.Tiny,
            Children =
            [
                new Row { Spacing = Gap.Small, Children = [_title.Grow(), _level] },
                new Row { Spacing = Gap.Medium, Alignment = Anchor.Left, Children = [_strength, _period, _favourite] },
                _description,
                _purchases.With(Purchase(_levelGain, LevelUpButton), Purchase(_boostGain, ChargeButton)),
                _placed,
                new Row { Alignment = Anchor.Left, Children = [SelectButton, _special.With(ShopButton, InfoButton)] },
            ],
        });
}

/// <summary>Tells over its button what a purchase would change.</summary>
internal sealed class HelperGain : Section
{
    private const float IconSide = 44;

    private static readonly TextStyle s_text = TextStyle.Hint with { Size = TextStyle.SmallestSize };

    private readonly IconAmount _strength = Amount(Art.Get("MainElementsAtlas/rarity_gold")), _period = Amount(KitArt.Clock);
    private readonly Row _changes = new() { Spacing = Gap.Small };
    private readonly Label _highest = new(s_text, "max_level_reached");

    public HelperGain(string captionKey)
    {
        Spacing = 0;
        this.With(new Label(s_text, captionKey).OneLine(), _changes.With(_strength, _period), _highest);
    }

    /// <param name="longer">By how much each period grows, if it does.</param>
    public void Show(int strength, string? longer = null)
    {
        // Undoes an earlier ShowHighest, since the display is reused along with its row.
        _changes.Active = true;
        _highest.Active = false;
        // Without a longer period only the strength is seen. A gain of 5 reads "+5", while 0 and
        // -3 stand without a plus.
        _period.Active = longer is not null;
        (_strength.Label.Text, _period.Label.Text) = (strength > 0 ? $"+{strength}" : $"{strength}", $"+{longer}");
    }

    public void ShowHighest() => (_changes.Active, _highest.Active) = (false, true);

    private static IconAmount Amount(Sprite? icon) =>
        new(style: s_text) { Spacing = Gap.Tiny, Icon = { Sprite = icon, Size = new Vector2(IconSide) } };
}
