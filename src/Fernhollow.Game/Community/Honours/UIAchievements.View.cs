/*
 * Builds the dialog with the list of groups and, above it, the hidden laurels that two clips swell
 * and shrink around the show of rewards.
 */
namespace Fernhollow.Game.Community.Honours;

public sealed partial class UIAchievements
{
    private const string RewardIn = "RewardAchievementsIn", RewardOut = "RewardAchievementsOut";
    private const float RewardClipSeconds = 0.4f;

    private readonly ClipPlayer _rewardAnimation = new();
    private readonly Stack _prize = new Stack().Sized(1000).At(Anchor.Center).Hidden();

    public CardList<AchievementEntry> Rows { get; } = new(() => new AchievementEntry(), 264);

    protected override Node Build()
    {
        // The laurels cover the list, so they must let clicks through to it.
        _prize.With(new Sunbeams(), new Spotlight(620) { new Icon(IconSize.Huge, Art.Get("HonoursAtlas/Laurels")) }).BlocksHits = false;
        _rewardAnimation.Add(new Clip(RewardIn, RewardClipSeconds, t => _prize.Scale = new Vector2(Ease.OutBack(t))));
        // The ease runs from 0 to 1, so the scale goes from 1 down to 0.
        _rewardAnimation.Add(new Clip(RewardOut, RewardClipSeconds, t => _prize.Scale = new Vector2(1 - Ease.InBack(t))));
        var dialog = new Dialog("Header_Achievements", DialogSize.Large) { Rows }.WithRibbon(Palette.Gold);
        dialog.Frame.With(_prize.IgnoreLayout(), _rewardAnimation);
        return dialog;
    }
}
