using Fernhollow.Game.Ui.Flying;

namespace Fernhollow.Game.Attractions;

/// <summary>Tells the player in a scene why something did not happen.</summary>
internal static class Refusals
{
    private const int TextSize = 55;

    public static void SayRefusal(this Node over, string key)
    {
        if (over.ActiveInScene)
        {
            FlyingTextService.Instance.SpawnFlyingText(key.Translate(), over, TextSize);
        }
    }
}
