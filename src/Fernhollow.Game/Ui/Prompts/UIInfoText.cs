/*
 * Translates the key in Data at each opening, so one instance can show different help texts.
 */
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Ui.Prompts;

/// <summary>A help text.</summary>
public sealed partial class UIInfoText : Screen<InfoTextPopupData>
{
    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened() => _content.Text = Data.TranslationKey.Translate();
}
