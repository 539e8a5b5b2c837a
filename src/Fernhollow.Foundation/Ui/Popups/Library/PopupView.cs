namespace Fernhollow.Foundation.Ui.Popups.Library;

/// <summary>The look that a game gives a library pop-up: its nodes, and those among them that the library fills.</summary>
public sealed record PopupView(Node Root)
{
    /// <summary>The name of the clip whose end finishes the closing.</summary>
    public const string CloseClip = "ClosePopup";

    public Button? BtnClose { get; init; }

    public TextNode? TxtHeader { get; init; }

    public TextNode? TxtDescription { get; init; }

    /// <summary>The group that the buttons are put in.</summary>
    public Node? ButtonLayout { get; init; }

    public Func<PopupButton>? BtnSubmitPrefab { get; init; }

    public Func<PopupButton>? BtnDeclinePrefab { get; init; }

    public Func<ValuePopupButton>? BtnValuePrefab { get; init; }

    /// <summary>Without a <see cref="CloseClip"/> the pop-up closes at once.</summary>
    public ClipPlayer? Animator { get; init; }
}
