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

    private (List<RewardData> Goods, bool IsOffer)? _prize;
    private Routine? _spin, _refill;
    private int _targetIndex;
    private bool _filled, _waitingForItem, _hasLanded;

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
        Module.OnItemCollectedFail += _ => AbandonSpin();
        WheelOfFortuneManger.Instance.OnItemCollected += (goods, isOffer) =>
        {
            _prize = (goods, isOffer);
            PresentPrize();
        };
    }

    protected override void OnOpened()
    {
        // A spin that closing cut short counts as landed.
        _hasLanded = true;
        if (!_filled || _waitingForItem)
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
        _spin?.Stop();
        _refill?.Stop();
        Wheel.Rest();
        foreach (var (index, prize) in ShufflePrizes().Index())
        {
            Wheel.Show(index, prize);
        }

        _filled = true;
    }

    private IEnumerator<Wait> Refill()
    {
        _filled = false;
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
        _filled = true;
        Refresh();
    }

    private void Spin()
    {
        // An answer that came after the wheel was filled may have named another prize.
        Wheel.Show(_targetIndex, NextPrize!);
        _prize = null;
        _hasLanded = false;
        _waitingForItem = true;
        _spin = StartRoutine(Turn());
        Module.Spins--;
        Module.CollectItem();
    }

    private IEnumerator<Wait> Turn()
    {
        yield return Wait.For(Wheel.Spin(_targetIndex));
        yield return Wait.For(Wheel.Celebrate(_targetIndex));
        _hasLanded = true;
        PresentPrize();
        yield return Wait.Seconds(LandedSeconds);
        _filled = false;
        HandleSpinsChanged();
    }

    private void AbandonSpin()
    {
        _waitingForItem = false;
        Fill();
        Refresh();
    }

    private void HandleSpinsChanged()
    {
        if (ActiveInScene && !_filled && Module.Spins > 0 && _refill is not { IsRunning: true })
        {
            _refill = StartRoutine(Refill());
        }

        Refresh();
    }

    private void PresentPrize()
    {
        if (!ActiveInScene || !_hasLanded || _prize is not var (goods, isOffer))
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
                _waitingForItem = false;
                Refresh();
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
        SpinButton.Interactable = _filled && !_waitingForItem && _spin is not { IsRunning: true }
            && Module.Spins > 0 && NextPrize is not null;
    }
}
