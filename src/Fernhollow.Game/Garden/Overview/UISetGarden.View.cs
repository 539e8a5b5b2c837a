/*
 * Lays out the dialog in which a garden gets its name and picture. The picture and its edit mark
 * lie inside OpenIconSelectionButton, so they are part of what the player clicks to choose another
 * icon.
 */
using Fernhollow.Game.Garden.Storage;

namespace Fernhollow.Game.Garden.Overview;

public sealed partial class UISetGarden
{
    /// <summary>
    /// Goes to the field as its CharacterLimit. Save passes the text on without checking its length
    /// again.
    /// </summary>
    private const int LongestName = 18;

    private readonly Dialog _dialog = new("Header_SetGarden");
    private readonly StockIcon _picture = new(280);

    public TextField NameInputField { get; } = new("SetGarden_Placeholder") { CharacterLimit = LongestName };

    public PlainButton OpenIconSelectionButton { get; } = new();

    public TextButton SetGardenButton { get; } = new("Button_Save");

    protected override Node Build() => _dialog.With(
        new Split
        {
            OpenIconSelectionButton.With(new Spotlight(460)
            {
                _picture,
                new Panel(Plate.Raised(Palette.Blue)) { new Icon(IconSize.Tiny, KitArt.Edit) }
                    .IgnoreLayout().At(Anchor.BottomRight, -Gap.Medium, Gap.Medium),
            }),
            new Section { new Label(TextStyle.Body, "SetGarden_Description"), NameInputField },
        },
        new ButtonRow { SetGardenButton });
}
