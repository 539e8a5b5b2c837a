namespace Fernhollow.Game.Ui.Rewards;

/// <summary>A tile for each reward, side by side and wrapping.</summary>
public sealed class RewardRow : Grid
{
    private readonly float _tileSide;

    public RewardRow(float tileSide = RewardEntry.UsualSide)
    {
        _tileSide = tileSide;
        Spacing = Gap.Medium;
        AlignLastRow = true;
        StretchesAcross = true;
    }

    /// <summary>Replaces the tiles, leaving out the rewards that are not for show.</summary>
    public void Show(IEnumerable<RewardData> rewards, bool useAnimation = false, bool playSound = false)
    {
        DestroyChildren();
        foreach (var reward in rewards.Where(reward => reward.ShowInRewards))
        {
            Add(new RewardEntry(_tileSide)).SetToReward(reward, useAnimation, playSound);
        }

        // The ribbons hang over the upper edges of their tiles.
        Padding = new Insets(0, FindAll<RewardEntry>().Exists(tile => tile.HasRibbon) ? Gap.Medium : 0, 0, 0);
    }
}
