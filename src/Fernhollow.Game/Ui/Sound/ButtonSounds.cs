namespace Fernhollow.Game.Ui.Sound;

/// <summary>Gives buttons their click.</summary>
public static class ButtonSounds
{
    /// <summary>Adds a listener that plays the sound.</summary>
    public static T Sounds<T>(this T button, SoundName sound) where T : Button
    {
        button.Clicked.Add(() => SoundManager.Instance.PlayNormalSound(sound));
        return button;
    }
}
