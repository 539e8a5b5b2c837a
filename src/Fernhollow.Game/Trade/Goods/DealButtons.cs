using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;

namespace Fernhollow.Game.Trade.Goods;

/// <summary>Dresses the button that closes a deal.</summary>
public static class DealButtons
{
    private const int RefusalSize = 50;

    /// <summary>Green and acting or, with the key of an obstacle, grey and only saying what is in the way.</summary>
    public static void SetDeal(this StyledButton button, string? obstacleKey, Action deal)
    {
        button.SetButton(obstacleKey is null ? ButtonStyle.Green : ButtonStyle.Grey, obstacleKey is null ? deal : Explain);
        button.Sounds(SoundName.ButtonRect);

        void Explain() =>
            FlyingTextService.Instance.SpawnFlyingText($"<material=troika OutlineBrown>{obstacleKey.Translate()}", button, RefusalSize);
    }
}
