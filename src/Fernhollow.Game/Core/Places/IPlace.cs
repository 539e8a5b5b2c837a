using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Core.Places;

/// <summary>Somewhere that the player can be: a garden of any kind, the town or the park.</summary>
public interface IPlace
{
    /// <summary>The music that plays there.</summary>
    SoundNameBGM Theme => SoundNameBGM.First;

    /// <summary>Whether it is put away as soon as the next place is asked for. Any other stays the player's until that is there.</summary>
    bool GivesWayAtOnceTo(IPlace next) => false;

    /// <summary>It is no longer the player's: its actions are sent, and its timers and sounds stop. It may stay in sight a while.</summary>
    void Leave() { }

    /// <summary>The next place is there to be seen in its stead.</summary>
    void Hide();

    /// <summary>Asks for it again, to lead the player back.</summary>
    void Return() { }
}
