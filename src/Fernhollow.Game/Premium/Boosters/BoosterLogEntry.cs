/*
 * Shows one opened booster as a header button with its goods folded away below. The constructor
 * fills both parts straight away, so that a click only has to flip the visibility and the arrow.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>One opened booster, whose goods fold out on a click.</summary>
public sealed class BoosterLogEntry : Section
{
    private const float TileSide = 200;

    private readonly RewardRow _rewards = new RewardRow(TileSide).Hidden();
    private readonly Icon _arrow = new(IconSize.Tiny, KitArt.Down);

    public BoosterLogEntry(BoosterContentData booster)
    {
        var offer = SubModule_Premium.Instance.GetOffer(booster.OfferId);
        // The offer may be unknown. The entry then has a substitute name and no icon, but still
        // shows date and goods, which come from the booster itself.
        var name = offer?.TranslatedName ?? "Boosterlog_Unknown".Translate();
        var header = new Label(TextStyle.Small) { Text = $"{name} - {TimeHelper.GetLocalText(booster.Date, "G")}" };
        OpenButton.With(new Icon(IconSize.Small, offer?.IconSprite), header.Left().Grow(), _arrow).Clicked.Add(ToggleDisplay);
        _rewards.Show(booster.Content.ToRewardData());
        this.With(OpenButton, _rewards).Spacing = Gap.Small;
    }

    public CardButton OpenButton { get; } = new(Axis.Horizontal);

    private void ToggleDisplay()
    {
        _rewards.Active = !_rewards.Active;
        // Read after the flip, so the arrow points up while the goods are showing.
        _arrow.Sprite = _rewards.Active ? KitArt.Up : KitArt.Down;
    }
}
