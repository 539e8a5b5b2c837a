using Fernhollow.Foundation.Ui.Popups;

namespace Fernhollow.Game.Core.Screens;

/// <summary>Opens <see cref="UIError"/>; without a message it tells of the lost connection.</summary>
public sealed record ErrorPopupData : IPopupData
{
    public string ErrorMessage { get; init; } = "";
}

/// <summary>Opens <see cref="UINeedReload"/> with the key of the reason.</summary>
public sealed record ErrorTextPopupData : IPopupData
{
    public required string ErrorText { get; init; }
}

/// <summary>Opens <see cref="UITimeCheat"/> with the seconds spent away.</summary>
public sealed record TimeCheatPopupData : IPopupData
{
    public required int TimePassed { get; init; }
}
