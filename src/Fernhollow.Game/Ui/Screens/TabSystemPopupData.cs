using Fernhollow.Foundation.Ui.Popups;

namespace Fernhollow.Game.Ui.Screens;

/// <summary>Opens a screen with tabs on one of them.</summary>
public sealed record TabSystemPopupData : IPopupData
{
    public int TabIndex { get; init; } = 2;

    /// <summary>The pass that the premium shop scrolls to.</summary>
    public int? SuperPassId { get; init; }
}
