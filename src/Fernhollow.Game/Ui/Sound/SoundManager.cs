using Fernhollow.Game.Core;

namespace Fernhollow.Game.Ui.Sound;

// TODO(sound): the real manager and the whole enumerations replace this file; keep the short form PlayNormalSound(name).

/// <summary>The effect sounds.</summary>
public enum SoundName { ButtonRect, ButtonClose, PopupIn, PopupOut, LoadingFinished }

/// <summary>The music themes.</summary>
public enum SoundNameBGM { None, First, Second, Intro }

/// <summary>Plays the game's sounds and music.</summary>
public sealed class SoundManager : SaveLoadManager<SoundManager>
{
    public int PlayNormalSound(SoundName soundName) => -1;

    public void PlayBGM(SoundNameBGM name, float changeDuration) { }

    public void PlayBGMLayerSong(float changeDuration) { }

    public void PlayBGMElfSong(float changeDuration) { }
}
