using Fernhollow.Foundation.Localization;

namespace Fernhollow.Foundation.Ui.Popups.Library;

/// <summary>The arguments of a library pop-up; its texts are shown as they are.</summary>
public record BasePopupData : IPopupData
{
    public string? Header { get; init; }

    public string? Description { get; init; }

    public IReadOnlyList<BasePopupButtonData> Buttons { get; init; } = [];

    /// <summary>Hides the close button; only a forced close ends the pop-up.</summary>
    public bool Uncloseable { get; init; }
}

/// <summary>The arguments of the <see cref="SimplePopup"/>.</summary>
public sealed record SimplePopupData : BasePopupData;

/// <summary>One button of a library pop-up.</summary>
public record BasePopupButtonData
{
    public string Text { get; init; } = "";

    public Action<IPopup>? OnClicked { get; init; }

    public bool ClosesPopup { get; init; } = true;

    /// <summary>The seconds for which the button counts down before it can be clicked.</summary>
    public float LockTime { get; init; }

    public bool DisableOnClick { get; init; } = true;
}

/// <summary>A button that says yes.</summary>
public record SubmitButtonData : BasePopupButtonData
{
    public SubmitButtonData() => Text = "btn_submit".Translate();
}

/// <summary>A button that says no.</summary>
public record DeclineButtonData : BasePopupButtonData
{
    public DeclineButtonData() => Text = "btn_decline".Translate();
}

/// <summary>A button with an amount and a picture, such as a price.</summary>
public record ValueButtonData : BasePopupButtonData
{
    public string CounterText { get; init; } = "";

    public Sprite? Sprite { get; init; }
}
