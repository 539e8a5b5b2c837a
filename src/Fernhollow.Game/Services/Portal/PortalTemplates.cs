/*
 * Builds the portal's pop-ups and its account row from the game's own widgets. Message, Login and
 * Register each make a dialog, hand its controls to a pop-up object and finish with Presenting,
 * which ties the two together and gives the pop-up to the caller. AccountView does the same for a
 * row of the settings screen, with a PortalView in place of the pop-up. Nothing here reacts to a
 * click; the objects that receive the controls are given them for that.
 */
using Fernhollow.Foundation.Languages;
using Fernhollow.Foundation.Portal;
using Fernhollow.Foundation.Portal.Popups;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Services.Portal;

/// <summary>The look and the texts of the portal's pop-ups and account view.</summary>
public sealed class PortalTemplates : IPortalTemplates
{
    /// <summary>
    /// Must stay above Texts: static initializers run in the order of the text, and Texts would
    /// otherwise be built from null. The same entry is passed there both by itself and as the one
    /// for English.
    /// </summary>
    private static readonly PortalLanguageEntry s_texts = new("Portal_");

    public static PortalLanguageAsset Texts { get; } = new(s_texts, [new(SystemLanguage.English, s_texts)]);

    private static Sprite? Key => Art.Get("Services/key");

    /// <summary>
    /// Sets no text itself. The PortalView, added as the last child, gets the two labels and the
    /// button that the row shows, so both must be the same instances.
    /// </summary>
    public static ListRow AccountView()
    {
        var title = new Label(TextStyle.Strong).Left();
        var description = new Label(TextStyle.Hint).Left().Literal();
        var button = new TextButton(style: ButtonStyle.Blue).Compact();
        return new ListRow
        {
            new Icon(IconSize.Medium, Key),
            new Section { Spacing = 0, Children = [title, description] },
            button,
            new PortalView(title, description, button, button.Label),
        };
    }

    /// <summary>
    /// The title and the close button belong to the dialog and are passed on from it, while the
    /// picture is fixed here and unknown to the pop-up.
    /// </summary>
    public PortalBasePopup Message()
    {
        var description = new Label(TextStyle.Body).Literal();
        var button = new TextButton();
        var picture = new Stack { new Icon(IconSize.Large, Key) };
        var dialog = new Dialog(size: DialogSize.Small) { picture, description, new ButtonRow { button } };
        return new PortalBasePopup(dialog.Title, description, button, button.Label, dialog.CloseButton).Presenting(dialog);
    }

    public PortalLoginPopup Login(PortalLanguageEntry texts)
    {
        // The dialog comes first because the pop-up needs its close button, and its content comes
        // last because it is laid out from the controls that the pop-up holds.
        var dialog = new Dialog { Title = { Text = texts.LoginTitle } };
        var popup = new PortalLoginPopup
        {
            Username = Input(texts.UsernameInputPlaceholder),
            Password = Input(texts.PasswordInputPlaceholder),
            LoginButton = new TextButton { Text = texts.LoginButtonText },
            RegisterButton = new TextButton(style: ButtonStyle.Blue) { Text = texts.RegisterButtonText },
            PasswordButton = Link(texts.PasswordButtonText),
            CloseButton = dialog.CloseButton,
        };
        return popup.Presenting(dialog.With(
            new Split
            {
                new Spotlight { new Icon(IconSize.Huge, Key) },
                new Section
                {
                    new FormField(texts.UsernameTitle, popup.Username),
                    new FormField(texts.PasswordTitle, popup.Password),
                    new Row { popup.PasswordButton },
                },
            },
            new ButtonRow { popup.RegisterButton, popup.LoginButton }));
    }

    public PortalRegisterPopup Register(PortalLanguageEntry texts)
    {
        var dialog = new Dialog(size: DialogSize.Small) { Title = { Text = texts.RegisterTitle } };
        // Gets no text here; the pop-up receives the label as ErrorText.
        var error = new Label(TextStyle.Strong);
        error.MarkLacking(true);
        var popup = new PortalRegisterPopup
        {
            Username = Input(texts.UsernameInputPlaceholder),
            Email = Input(texts.EmailInputPlaceholder),
            Password = Input(texts.PasswordInputPlaceholder),
            Terms = new CheckBox { Label = { Text = texts.AgbCheckText } },
            ErrorText = error,
            RegisterButton = new TextButton { Text = texts.RegisterButtonText },
            AgbButton = Link(texts.AgbButtonText),
            PrivacyButton = Link(texts.PrivacyButtonText),
            CloseButton = dialog.CloseButton,
        };
        // The register button and the error share one stack, which keeps a height of at least 160
        // even when its content needs less.
        return popup.Presenting(dialog.With(
            new FormField(texts.UsernameTitle, popup.Username),
            new FormField(texts.EmailTitle, popup.Email),
            new FormField(texts.PasswordTitle, popup.Password),
            popup.Terms,
            new Row { Spacing = Gap.Large, Children = [popup.AgbButton, popup.PrivacyButton] },
            new Stack { popup.RegisterButton, error }.AtLeast(height: 160)));
    }

    /// <summary>
    /// The nested braces set the text of the placeholder that the new field already has; they don't
    /// replace the placeholder.
    /// </summary>
    private static TextField Input(string placeholder) => new() { Placeholder = { Text = placeholder } };

    private static LinkButton Link(string text) => new() { Label = { Text = text } };
}
