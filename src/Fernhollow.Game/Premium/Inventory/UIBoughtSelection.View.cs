/*
 * Lays out the icon, name and amount of a purchase above the two choices, with the contents left
 * blank for OnOpened in the other part of the class.
 */
namespace Fernhollow.Game.Premium.Inventory;

public sealed partial class UIBoughtSelection
{
    private readonly Icon _icon = new(IconSize.Huge);
    private readonly Label _name = new(TextStyle.Heading), _amount = new(TextStyle.Display);
    /// <summary>
    /// Keeping the purchase needs no request, so this button merely closes the dialog.
    /// </summary>
    private readonly TextButton _inventoryButton = new("Button_Inventory_BoughtSelection", ButtonStyle.Blue);
    private readonly TextButton _useButton = new("Button_Use_BoughtSelection");

    protected override Node Build() => new Dialog("Header_BoughtSelection", DialogSize.Small)
    {
        new Split { new Spotlight { new Sunbeams(), _icon }, new Section { _name, _amount } },
        new ButtonRow { _inventoryButton, _useButton },
    }.WithRibbon(Palette.Gold);
}
