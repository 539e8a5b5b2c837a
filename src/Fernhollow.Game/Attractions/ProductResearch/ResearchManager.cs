using Fernhollow.Game.Core;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Attractions;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>Holds the research that the player has chosen or is running, and counts it down.</summary>
public sealed class ResearchManager : SaveLoadManager<ResearchManager>
{
    private Routine? _countdown;

    /// <summary>The chosen product's research, if there is one.</summary>
    public ResearchSubject? ActualResearch { get; private set; }

    /// <summary>From the start of a timed research until the screen has shown its completion.</summary>
    public bool IsResearching => _countdown is not null;

    public override void Initialize()
    {
        var backend = SubModule_Research.Instance;
        backend.OnUpgrade += (productId, currencyId, price, _) => HandleUpgrade(productId, currencyId, price);
        backend.OnGetOverview += CheckUpgrades;
        if (backend.Initialized && backend.GetOverview() is { } researches)
        {
            CheckUpgrades(researches);
        }
    }

    /// <summary>Chooses a product, or none, and drops the countdown.</summary>
    public void SetResearch(int? productId)
    {
        _countdown?.Stop();
        ActualResearch = productId is { } id ? new ResearchSubject(id) : null;
        _countdown = null;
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
        var running = researches.Where(entry => entry.Value.UpgradeFinished is not null).OrderBy(entry => entry.Value.UpgradeFinished);
        foreach (var (productId, _) in running.Take(1))
        {
            StartCountdown(productId);
        }
    }

    private void HandleUpgrade(int productId, int currencyId, int price)
    {
        StartCountdown(productId);
        GameManager.GameStats.LoggingHandler.Log(
            1, price, currencyId, LogAction.Research_Upgrade, $"{productId}", $"{ActualResearch?.Record.Level}");
    }

    // Not a timed process: those are all dropped with a garden that is left, and stand still while the window is minimised.
    private void StartCountdown(int productId)
    {
        SetResearch(productId);
        _countdown = After(Wait.Until(() => ActualResearch?.SecondsLeft is not > 0), EndUpgrade);
    }
}
