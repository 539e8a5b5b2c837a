using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.MonsterPlants.Helpers;

public sealed partial class HelperHouseEntry
{
    public const float RowHeight = 440;

    private readonly Image _portrait = new Image().Sized(GameSettings.Current.Landscape ? 300 : 200, 390);
    private readonly Label _title = new Label(TextStyle.Heading).Left().OneLine();
    private readonly Label _level = new Label(TextStyle.Hint).Right().OneLine();
    private readonly Label _description = new Label(TextStyle.Small).Left();
    private readonly IconAmount _strength = Fact(), _period = Fact(KitArt.Clock), _favourite = Fact();
    private readonly Label _levelGain = Gain(), _boostGain = Gain();
    private readonly Label _placed = new Label(TextStyle.Hint).Left();
    private readonly Row _purchases = new() { Spacing = Gap.Small }, _special = new() { Spacing = Gap.Small, Alignment = Anchor.Left };

    public CurrencyButton LevelUpButton { get; } = new CurrencyButton().Compact().Named("Level up");

    public CurrencyButton ChargeButton { get; } = new CurrencyButton().Compact().Named("Boost");

    public TextButton SelectButton { get; } = new TextButton("Helper_Select").Compact();

    public TextButton ShopButton { get; } = new TextButton("Helper_LevelUp", ButtonStyle.Gold).Compact();

    public IconButton InfoButton { get; } = new(KitArt.Info, side: 120);

    private static IconAmount Fact(Sprite? icon = null) =>
        new(style: TextStyle.Small, size: IconSize.Tiny) { Spacing = Gap.Tiny, Icon = { Sprite = icon } };

    private static Label Gain() => new Label(TextStyle.Hint with { Size = TextStyle.SmallestSize });

    private static Section Purchase(Label gain, Node button) =>
        new Section { Spacing = 0, Children = [gain.High(100), button] }.Wide(0).Grow();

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
