/*
 * Lays out the donation screen and holds the controls that the rest of UIDonation fills and
 * switches. Build sets the building and its progress bar beside the choice of product and amount.
 * After them come the lock notice, the button for a level that is already full, and the offers;
 * ShowLevel decides which of these the player sees.
 */
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Widgets;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Selection;

namespace Fernhollow.Game.Community.Donations;

public sealed partial class UIDonation
{
    private const float TileSide = 230;

    private readonly Dialog _dialog = new("Donation_Header", DialogSize.Large);
    private readonly Image _targetIcon = new Image().Sized(Landscape ? 520 : 280);
    private readonly Label _featureHeader = new Label(TextStyle.Heading).OneLine();
    private readonly Label _featureText = new(TextStyle.Small);
    private readonly ProgressBar _bar = new(84);
    private readonly Particles _sparkles = new Particles(Sparkles.Burst).IgnoreLayout().Fill();
    private readonly StockIcon _productIcon = new(0.74f * TileSide);
    private readonly Label _stock = Figure(), _score = Figure(), _total = Figure();
    private readonly WantedHint _questHint = new();
    /// <summary>
    /// ShowLevel greys this section and makes it inert as a whole unless the level is open. The
    /// arrows lie outside it, so a locked building can still be left for another one.
    /// </summary>
    private readonly Section _choice = new();
    private readonly Label _unlockLevel = new(TextStyle.Heading);
    /// <summary>
    /// Groups both ways to pay, so that ShowLevel hides them with one switch. OnOpened also reads
    /// its Active to decide whether the lesson may start.
    /// </summary>
    private readonly Row _offers = new ButtonRow { Alignment = Anchor.Bottom };

    public IconButton PrevButton { get; } = new(KitArt.Left) { Name = "Previous" };

    public IconButton NextButton { get; } = new(KitArt.Right) { Name = "Next" };

    /// <summary>
    /// Shares its place with PremiumPlantButton: SetSelectedProduct shows the one that suits the
    /// product and hides the other.
    /// </summary>
    public CardButton ProductButton { get; } = new CardButton().Sized(TileSide).Named("Product");

    public Button_PremiumPlant PremiumPlantButton { get; } = new Button_PremiumPlant().Sized(TileSide);

    public TextField InputField { get; } = new TextField().ForAmounts().Wide(300);

    /// <summary>
    /// Initialize adds the buttons in order, the smallest step first. The lesson highlights index
    /// 0, so that order matters.
    /// </summary>
    public AmountButtons AmountButtons { get; } = new();

    public TextButton DonateButton { get; } = new("Donation_DonateButton");

    public CurrencyButton DonateCompleteButton { get; } = new();

    public TextButton AlreadyCompletedButton { get; } = new("Donation_AlreadyCompleted");

    protected override Node Build() => _dialog.With(
        new Split
        {
            new Section
            {
                Spacing = Gap.Small,
                Children =
                [
                    new Row { Spacing = Gap.Large, Children = [PrevButton, _targetIcon, NextButton] },
                    _featureHeader,
                    _featureText,
                    _bar.With(_sparkles),
                ],
            },
            _choice.With(
                new ListRow
                {
                    ProductButton.With(_productIcon),
                    PremiumPlantButton,
                    new Section { Fact("Donation_Storage", _stock), Fact("Donation_Value", _score), _questHint },
                },
                new ListRow { new Label(TextStyle.Body, "Donation_Amount").Left().Grow(), InputField },
                AmountButtons,
                new ListRow { Fact("Donation_CompleteValue", _total).Grow() }),
        },
        _unlockLevel,
        new Row { AlreadyCompletedButton },
        _offers.With(new Column { new Label(TextStyle.Hint, "Donation_CompleteNow"), DonateCompleteButton }, DonateButton));

    private static Label Figure() => new Label(TextStyle.Strong).OneLine();

    private static Row Fact(string key, Label figure) => new Row { new Label(TextStyle.Body, key).Left().Grow(), figure }.Stretch();
}
