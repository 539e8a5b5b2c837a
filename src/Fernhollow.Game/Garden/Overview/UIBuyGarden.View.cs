/*
 * Lays out the buy dialog, in which the choice grid with its empty message and the view of a
 * single garden's prices are built together and then take turns, as ShowChoices and ShowPrices
 * switch them.
 */
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Garden.Overview;

public sealed partial class UIBuyGarden
{
    private readonly Dialog _dialog = new("Header_BuyGarden");
    private readonly CurrencyInfoPart _balances = new();
    private readonly Label _description = new(TextStyle.Body);
    private readonly Grid _choices = new() { Spacing = Gap.Medium, CellSize = new Vector2(Landscape ? 520 : 440, Landscape ? 380 : 340) };
    private readonly EmptyMessage _nothing = new("garden_none_available");
    private readonly Column _priceView = new() { Spacing = Gap.Small };
    private readonly Image _picture = new Image().Sized(520);
    private readonly Label _name = new(TextStyle.Heading);

    public GardenPrices Prices { get; } = new();

    protected override Node Build() => _dialog.With(_balances, _description, _choices, _nothing, _priceView.With(_picture, _name, Prices));

    /// <summary>
    /// Falls back to the general picture for a group without a biome and for a biome without an
    /// icon.
    /// </summary>
    private static Sprite? PictureOf(GardenGroup group) => group.Biome?.ProductIcon ?? Art.Get("MainElementsAtlas/icon_newgarden");

    private static CardButton ChoiceCard(GardenGroup group) =>
        new() { new Image(PictureOf(group)).Sized(Landscape ? 260 : 220), new Label(TextStyle.Strong, group.Key).OneLine() };
}
