using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Attractions.Mines;

/// <summary>The mine in the town, marked once a layer is dug through.</summary>
public sealed class MineDoor() : CityDoor<UIMine>(new(FeatureType.Mine, "MineHouse", 5480, 1330))
{
    public override bool HasNews => SubModule_Mine.Instance.IsMineFinished();
}

/// <summary>All mines. It covers the town and the display, so it has a rain button of its own.</summary>
public sealed partial class UIMine : Screen
{
    /// <summary>Keeps a collapse that the server will not finish from being asked for every second.</summary>
    private bool _wasRefused;

    /// <summary>A gallery for each mine, by level.</summary>
    public Dictionary<int, MineLayer> Layers { get; } = [];

    protected override bool Dims => false;

    private static SubModule_Mine Module => SubModule_Mine.Instance;

    protected override void Initialize()
    {
        this.SlideOverScene();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        CityButton.Sounds(SoundName.ButtonClose).Clicked.Add(OnClickClose);
        RainButton.Clicked.Add(() => GameManager.OpenPopup<UIRainbow>(new SummerrainPopUpData(SummerrainType.Mine)));
        foreach (var level in ConfigManager.Config.MineLevels.Values)
        {
            Layers[level.Level] = _galleries.Add(new MineLayer(level, AwaitAnswerTo));
        }

        Module.OnMinesChanged += OnOpened;
        Module.OnMineFinished += ReloadMine;
        Module.OnMineFail += HandleFail;
        Add(new SecondTicker(Step));
    }

    protected override void OnOpened()
    {
        _wasRefused = false;
        StopAwaiting();
        Refresh();
    }

    private void Refresh()
    {
        foreach (var layer in Layers.Values)
        {
            layer.Setup();
        }

        RainButton.Interactable = Layers.Values.Any(layer => layer.Status is MineStatus.Running or MineStatus.Cooldown);
    }

    private void Step()
    {
        Refresh();
        if (Layers.Values.Any(layer => layer.Status == MineStatus.Running))
        {
            SoundManager.Instance.PlayNormalSound(SoundName.MineMining);
        }

        // One at a time, so that each one's finds are seen.
        var overdue = FernDateTime.UtcNow.AddSeconds(-1);
        if (!IsAwaiting && !IsClosing && !_wasRefused && !GameManager.PopUpModule.IsPopupActive<UIRewardPopup>()
            && Module.Mines.Values.FirstOrDefault(mine => mine.CollapseAt <= overdue) is { } collapsing)
        {
            AwaitAnswerTo(() => Module.FinishMine(collapsing.Level));
        }
    }

    private void ReloadMine(MineFinishResponseData answer)
    {
        OnOpened();
        if (Layers[answer.Mine.Level] is { Status: MineStatus.Cooldown, ActiveInScene: true } layer)
        {
            layer.CaveIn(answer.Collapsed);
        }
    }

    private void HandleFail(string error)
    {
        OnOpened();
        _wasRefused = true;
    }
}
