using Fernhollow.Foundation.Ui.Popups;

namespace Fernhollow.Game.Ui.Screens;

/// <summary>A pop-up that follows the conventions of the game's screens; <see cref="Screen"/> implements them.</summary>
public interface IFernPopup : IPopup
{
    /// <summary>Whether the closing clip is playing.</summary>
    bool IsClosing { get; }

    /// <summary>Whether the one-time set-up has run.</summary>
    bool Initialized { get; }

    /// <summary>Whether the screen counts as open, so that another opening only refills it.</summary>
    bool ReOpen { get; }
}
