/*
 * Draws one reward card for the contest ladder, with its picture and amount. The constructor
 * settles everything from the row and from whether a collect action was given: with one the card
 * is clickable, badged and shaking, without one it explains a booster or is disabled. OnCreate
 * starts the shaking afterwards.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Park.Contests;

/// <summary>The reward of a threshold, which shakes while it waits to be collected.</summary>
public sealed class EventSliderEntry : CardButton
{
    private const float Breadth = 350, Length = 160, ShakeDegrees = 8, ShakeSeconds = 0.25f;

    private readonly Icon _picture;

    /// <summary>
    /// A null action means that the reward cannot be collected now, be it too early or already
    /// done.
    /// </summary>
    public EventSliderEntry(DataParkContestRewards row, bool isCollected, Action? collect) : base(Axis.Horizontal)
    {
        Row = row;
        IsCollectable = collect is not null;
        _picture = new Icon(IconSize.Medium, RewardData.Of(row.Reward).RewardSprite);
        // Collectable is tested first, so it wins over the collected look.
        Plate = IsCollectable ? Ui.Kit.Plate.CardSelected : isCollected ? Ui.Kit.Plate.CardLocked : Ui.Kit.Plate.Card;
        Content.Padding = new Insets(Gap.Small, Gap.Small);
        if (row.RewardType is ParkContestRewardTyp.Seeds)
        {
            _picture.Add(new Icon(IconSize.Tiny, Art.Get("MainElementsAtlas/SeedPacket")).At(Anchor.BottomRight));
        }

        var amount = new Label(TextStyle.Strong) { Text = CurrencyHelper.GetAmountFormated(row.Amount) }.OneLine();
        this.Sized(Breadth, Length).With(_picture.Sized(Length - (2 * Gap.Small)), amount.Grow());
        if (collect is not null)
        {
            Clicked.Add(collect);
            new Badge().SetParent(this);
        }
        else if (SubModule_Premium.Instance.GetOffer(row.OfferId) is { IsBooster: true } booster)
        {
            Clicked.Add(() => GameManager.OpenPopup<UIDecorationBoosterInformation>(new BoosterPopupData(booster)));
        }
        else
        {
            Enabled = false;
        }
    }

    public DataParkContestRewards Row { get; }
    public bool IsCollectable { get; }

    protected override void OnCreate()
    {
        if (IsCollectable)
        {
            // Starts at one extreme, so that the turn swings through 16 degrees, from -8 to 8.
            _picture.Rotation = -ShakeDegrees;
            _picture.RotateTo(ShakeDegrees, ShakeSeconds).Looping();
        }
    }
}
