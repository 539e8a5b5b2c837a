using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Attractions.Config;

namespace Fernhollow.Game.Attractions.Wheel;

/// <summary>The wheel of fortune. The server names the next prize in advance, and every spin ends on the segment that holds it.</summary>
public sealed partial class UIWheelOfFortune : Screen
{
    private const int HighestRank = 3;
    private const float FlipPause = 0.08f, LandedSeconds = 0.4f, SettleSeconds = 0.3f;

    private Stage _stage;
    private Routine? _show;
    private int _targetIndex;

    /// <summary>What the last spin won, until the player has accepted it.</summary>
    private (List<RewardData> Goods, bool IsOffer)? _prize;

    private enum Stage
    {
        /// <summary>The wheel still shows what was won, and gets new prizes once there is a spin to win them with.</summary>
        Spent,

        Refilling,
        Ready,
        Spinning,

        /// <summary>The needle points at what the player has yet to accept.</summary>
        Won,
    }

    private static SubModule_WheelOfFortune Module => SubModule_WheelOfFortune.Instance;

    private static DataWheelOfFortuneLevel Band =>
        WheelOfFortuneManger.Instance.ConfigData ?? ConfigManager.Config.WheelofFortuneLevels.Values.First();

    private static DataWheelOfFortuneItem? NextPrize => ConfigManager.Config.WheelofFortune.GetValueOrDefault(Module.NextItem);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Add(new SecondTicker(Refresh));
        SpinButton.Clicked.Add(Spin);
        FreeSpinButton.Clicked.Add(Module.CollectFreeSpin);
        AdSpinButton.Clicked.Add(WheelOfFortuneManger.Instance.CollectAdSpin);
        Module.OnSpinsChanged += HandleSpinsChanged;
        Module.OnSpinCollectedFail += _ => Module.GetOverview();
        Module.OnItemCollectedFail += _ =>
        {
            Fill();
            Refresh();
        };
        WheelOfFortuneManger.Instance.OnItemCollected += (goods, isOffer) =>
        {
            _prize = (goods, isOffer);
            PresentPrize();
        };
    }

    protected override void OnOpened()
    {
        // Closing has cut a spin or a refill short.
        if (_stage is Stage.Spinning or Stage.Won)
        {
            Land();
        }
        else if (_stage is not Stage.Ready)
        {
            Fill();
        }

        AdSpinButton.Active = !GameManager.AdService.AdsDisabled;
        _chest.Active = false;
        PresentPrize();
        Refresh();
    }

    /// <summary>Draws up a new wheel, the next prize among the others, and remembers where that lies.</summary>
    private DataWheelOfFortuneItem[] ShufflePrizes()
    {
        var prizes = ConfigManager.Config.WheelPrizes(Band);
        while (prizes.Count < PrizeWheel.Segments)
        {
            prizes.Add(prizes[Chance.Range(0, prizes.Count)]);
        }

        var shuffled = prizes.ToArray();
        Chance.Source.Shuffle(shuffled);
        shuffled = shuffled[..PrizeWheel.Segments];
        _targetIndex = Array.IndexOf(shuffled, NextPrize) is >= 0 and var found ? found : Chance.Range(0, PrizeWheel.Segments);
        shuffled[_targetIndex] = NextPrize ?? shuffled[_targetIndex];
        return shuffled;
    }

    private void Fill()
    {
        _show?.Stop();
        Wheel.Rest();
        foreach (var (index, prize) in ShufflePrizes().Index())
        {
            Wheel.Show(index, prize);
        }

        _stage = Stage.Ready;
    }

    private IEnumerator<Wait> Refill()
    {
        _stage = Stage.Refilling;
        yield return Wait.Seconds(LandedSeconds);
        var round = Enumerable.Range(_targetIndex, PrizeWheel.Segments).Select(index => index % PrizeWheel.Segments).ToList();
        foreach (var index in round)
        {
            Wheel.Hide(index);
            yield return Wait.Seconds(FlipPause);
        }

        var prizes = ShufflePrizes();
        foreach (var index in round)
        {
            Wheel.Reveal(index, prizes[index]);
            yield return Wait.Seconds(FlipPause);
        }

        yield return Wait.Seconds(SettleSeconds);
        _stage = Stage.Ready;
        Refresh();
    }

    private void Spin()
    {
        // An answer that came after the wheel was filled may have named another prize.
        Wheel.Show(_targetIndex, NextPrize!);
        _stage = Stage.Spinning;
        _show = StartRoutine(Turn());
        Module.Spins--;
        Module.CollectItem();
    }

    private IEnumerator<Wait> Turn()
    {
        yield return Wait.For(Wheel.Spin(_targetIndex));
        yield return Wait.For(Wheel.Celebrate(_targetIndex));
        _stage = Stage.Won;
        PresentPrize();
    }

    private void Land()
    {
        Wheel.Rest(_targetIndex);
        _stage = Stage.Won;
    }

    private void HandleSpinsChanged()
    {
        if (ActiveInScene && _stage is Stage.Spent && Module.Spins > 0)
        {
            _show = StartRoutine(Refill());
        }

        Refresh();
    }

    private void PresentPrize()
    {
        if (!ActiveInScene || _stage is Stage.Spinning || _prize is not var (goods, isOffer))
        {
            return;
        }

        if (isOffer)
        {
            _chest.ResetChest(goods);
        }

        GameManager.OpenPopup<UIRewardPopup>(new RewardPopupData
        {
            HeaderText = "wheeloffortune_win_header".Translate(),
            DescriptionText = "wheeloffortune_win_description".Translate(),
            ButtonText = "wheeloffortune_acceptitem".Translate(),
            RewardData = goods,

            // The prize is held until here, so that the next opening shows it again if its screen is dropped.
            ButtonMethod = () =>
            {
                _prize = null;
                _stage = Stage.Spent;
                HandleSpinsChanged();
            },
        });
    }

    /// <summary>Offers a spin of the day's allowance, or counts down to the next day.</summary>
    private static void ShowDaily(TextButton button, int left, string offer, Sprite? icon)
    {
        button.Interactable = left > 0;
        (button.Icon.Sprite, button.Text) = button.Interactable
            ? (icon, offer)
            : (KitArt.Clock, TimeHelper.GetTimeString(TimeType.OnlyTwo, TimeHelper.GetTimeTillUTCMidnight));
    }

    private void Refresh()
    {
        GameManager.SaveModule.CheckForNewDay();
        ShowDaily(FreeSpinButton, Module.FreeSpinsLeft, "wheeloffortune_freespin".Translate(), _spinIcon.Sprite);
        ShowDaily(AdSpinButton, Module.VideoSpinsLeft, "wheeloffortune_videospin".Translate(), KitArt.Video);

        _rank.Sprite = Art.Get($"WheelOfFortune/rank_{Math.Min(Band.RewardLevel, HighestRank)}");
        (_rewardLevel.Text, _spins.Text) = ($"{Band.RewardLevel}", $"{Module.Spins}");
        SpinButton.Interactable = _stage is Stage.Ready && Module.Spins > 0 && NextPrize is not null
            && _prize is null && !GameManager.SaveModule.IsPending(ApiCalls_WheelOfFortune.Collect_Item);
    }
}
