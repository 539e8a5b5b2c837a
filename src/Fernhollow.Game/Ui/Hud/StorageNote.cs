using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>The note that says, for a moment, that a harvest does not fit: beside the bed, or upright over the storage button.</summary>
public sealed class StorageNote : SpeechBubble
{
    private const float ShownSeconds = 3, NoteWidth = 620;

    private readonly Icon _icon = new(IconSize.Medium);
    private readonly Label _text = new(TextStyle.Small);

    public StorageNote() : base(GameSettings.Current.Landscape ? Anchor.Right : new Vector2(0.82f, 0)) =>
        this.Wide(NoteWidth).Hidden().With(
            new Row { Spacing = Gap.Small, Children = [_icon, _text] },
            new Row { Spacing = Gap.Small, Children = [UpgradeButton, DonateButton] });

    public TextButton UpgradeButton { get; } = new TextButton("StorageNote_Upgrade").Compact();
    public TextButton DonateButton { get; } = new TextButton(style: ButtonStyle.Blue).Compact();

    /// <summary>A button without an action is hidden.</summary>
    public void Show(Sprite? icon, string textKey, Action? upgrade, Action? donate, string donateKey)
    {
        _icon.Sprite = icon;
        _text.Text = textKey.Translate();
        DonateButton.Text = donateKey.Translate();
        Active = true;
        (UpgradeButton.Active, DonateButton.Active) = (upgrade is not null, donate is not null);
        UpgradeButton.Clicked.Set(upgrade);
        DonateButton.Clicked.Set(donate);
        this.Punch(0.06f);
        After(ShownSeconds, () => Active = false);
    }
}
