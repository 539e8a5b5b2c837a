using Fernhollow.Foundation.Ui.Popups;

namespace Fernhollow.Game.Ui.Prompts;

/// <summary>Opens <see cref="UISimplePopup"/> with translation keys and what its buttons do.</summary>
public sealed record SimplePopupData : IPopupData
{
    public const int NoPrice = -1;

    public string? HeaderTranslationTag { get; init; }
    public string? DescriptionTranslationTag { get; init; }

    /// <summary>Values for the description's numbered placeholders.</summary>
    public List<string>? DescriptionParameters { get; init; }

    /// <summary>Stands for "%%Name%%" in the description.</summary>
    public string? UserName { get; init; }

    public string? AcceptTranslationTag { get; init; }
    public string? DeclineTranslationTag { get; init; }

    /// <summary>Without one, accepting just closes.</summary>
    public Action? AcceptAction { get; init; }

    /// <summary>The decline button shows if it has an action or closes the screen.</summary>
    public Action? DeclineAction { get; init; }

    /// <summary>From 0 up, it is the accept button's label.</summary>
    public int Price { get; init; } = NoPrice;

    public int PriceCurrency { get; init; } = NoPrice;
    public bool CloseOnAccept { get; init; }
    public bool CloseOnDecline { get; init; }
    public bool DisableCloseButton { get; init; }

    public string GetDescriptionText() => DescriptionParameters is { Count: > 0 } values
        ? DescriptionTranslationTag.TranslateFormatted([.. values])
        : DescriptionTranslationTag.Translate();
}

/// <summary>Opens <see cref="UIInfoPopup"/> with translated texts; a button without a text is hidden.</summary>
public sealed record InfoPopupData : IPopupData
{
    public string HeaderText { get; init; } = "";
    public string DescriptionText { get; init; } = "";
    public string OkayButtonText { get; init; } = "";
    public string CancelButtonText { get; init; } = "";
    public Action? OkayButtonMethod { get; init; }
    public Action? CancelButtonMethod { get; init; }
}

/// <summary>Opens <see cref="UIInfoText"/> with the key of a help text.</summary>
public sealed record InfoTextPopupData : IPopupData
{
    public required string TranslationKey { get; init; }
}
