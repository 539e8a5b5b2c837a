/*
 * Lays out the notice about a plant's last seeds; the icon and name stay blank until OnOpened
 * fills them from the popup data.
 */
namespace Fernhollow.Game.Garden.Storage;

public sealed partial class UILastSeeds
{
    private readonly Icon _icon = new(IconSize.Huge);
    private readonly Label _name = new(TextStyle.Heading);
    private readonly TextButton _okayButton = new("btn_ok");

    protected override Node Build() => new Dialog("LastSeeds_Header")
    {
        new Split { new Spotlight { _icon }, new Section { _name, new Label(TextStyle.Body, "LastSeeds_Description") } },
        new ButtonRow { _okayButton },
    };
}
