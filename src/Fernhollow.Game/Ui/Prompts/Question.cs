using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Screens;

namespace Fernhollow.Game.Ui.Prompts;

/// <summary>A yes-or-no question that stays open until the server has answered.</summary>
internal sealed class Question
{
    private SimplePopupData? _asked;

    // The prompt is shared, and may have been closed and opened for something else since.
    private UISimplePopup? Prompt =>
        GameManager.PopUpModule.GetPopupOfType<UISimplePopup>() is { } prompt && ReferenceEquals(prompt.Data, _asked) ? prompt : null;

    public void Ask(SimplePopupData question) => GameManager.OpenPopup<UISimplePopup>(_asked = question);

    /// <summary>Keeps a second click from sending the answer again.</summary>
    public void Hold() => Prompt?.SetButtonState(false, false);

    public void Close() => Prompt?.OnClickClose();

    /// <summary>Says why the answer was refused, unless the error screen is saying so: then the question is over.</summary>
    public void Refuse(string error, bool mayAcceptAgain)
    {
        if (GameManager.PopUpModule.IsPopupActive<UIError>())
        {
            Close();
        }
        else
        {
            Fail(error.Translate(), mayAcceptAgain);
        }
    }

    /// <summary>Says above the question why the answer came to nothing.</summary>
    public void Fail(string reason, bool mayAcceptAgain)
    {
        Prompt?.SetErrorText(reason);
        Prompt?.SetButtonState(mayAcceptAgain, true);
    }
}
