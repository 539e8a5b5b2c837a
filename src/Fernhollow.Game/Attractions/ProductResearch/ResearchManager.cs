using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Core.Timing.Processes;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Attractions;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>The countdown of the running research.</summary>
public sealed class ResearchProcess(int duration) : Process(duration);

/// <summary>Holds the research that the player has chosen or is running, and counts it down.</summary>
public sealed class ResearchManager : SaveLoadManager<ResearchManager>
{
    /// <summary>The chosen product's research, if there is one.</summary>
    public ResearchSubject? ActualResearch { get; private set; }

    public ResearchProcess? ResearchProcess { get; private set; }

    /// <summary>From the start of a timed research until the screen has shown its completion.</summary>
    public bool IsResearching => ResearchProcess is not null;

    public override void Initialize()
    {
        var backend = SubModule_Research.Instance;
        backend.OnUpgrade += HandleUpgrade;
        backend.OnGetOverview += CheckUpgrades;
        if (backend.Initialized && backend.GetOverview() is { } researches)
        {
            CheckUpgrades(researches);
        }
    }

    /// <summary>Chooses a product, or none, and drops the countdown.</summary>
    public void SetResearch(int? productId)
    {
        GameManager.Instance.Processor.RemoveProcess(ResearchProcess);
        (ActualResearch, ResearchProcess) = (productId is { } id ? new ResearchSubject(id) : null, null);
    }

    private static void EndUpgrade()
    {
        if (GameManager.PopUpModule.GetPopupOfType<UIResearch>() is { ActiveInScene: true } screen)
        {
            screen.HandleTimeUp();
        }
    }

    private void CheckUpgrades(Dictionary<int, Research> researches)
    {
        if (researches.Where(entry => entry.Value.UpgradeFinished is not null).OrderBy(entry => entry.Value.UpgradeFinished).ToList()
            is [{ Key: var productId, Value.UpgradeFinished: { } end }, ..])
        {
            StartCountdown(productId, end);
        }
    }

    private void HandleUpgrade(int productId, int currencyId, int price, DateTime end)
    {
        StartCountdown(productId, end);
        GameManager.GameStats.LoggingHandler.Log(
            1, price, currencyId, LogAction.Research_Upgrade, $"{productId}", $"{ActualResearch?.Record.Level}");
    }

    private void StartCountdown(int productId, DateTime end)
    {
        SetResearch(productId);

        // One that ended while the game was closed ends a second after loading.
        var seconds = (int)(end - FernDateTime.UtcNow).TotalSeconds;
        ResearchProcess = new ResearchProcess(seconds < 0 ? 1 : seconds);
        ResearchProcess.EventEnded += _ => EndUpgrade();
        GameManager.Instance.Processor.AddProcess(ResearchProcess);
        ResearchProcess.Start();
    }
}
