using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Currency;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>One item that a chest throws out: the reward's picture over a short text.</summary>
public sealed class ChestReward : Column
{
    private const float RiseSeconds = 0.45f, ShownSeconds = 1, FadeSeconds = 0.25f;

    public ChestReward(RewardData reward)
    {
        Add(new RewardPicture().Sized((float)IconSize.Large)).Show(reward);
        Add(new Label(TextStyle.Number) { Text = TextOf(reward) }.OneLine());
    }

    /// <summary>Springs from the chest's middle to a place, and fades there.</summary>
    public void Throw(Vector2 to)
    {
        Scale = Vector2.Zero;
        this.ScaleTo(1, RiseSeconds, Ease.OutBack);
        this.MoveTo(to, RiseSeconds);
        this.FadeTo(0, FadeSeconds).Delayed(ShownSeconds - FadeSeconds / 2);
    }

    private static string TextOf(RewardData reward) => Owners.All.LookOf(reward.RewardType).NewsKey is { } news
        ? news.Translate()
        : $"+ {CurrencyHelper.GetAmountFormated(reward.RewardAmount)}";
}
