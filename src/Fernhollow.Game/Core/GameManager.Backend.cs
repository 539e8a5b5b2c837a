using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core.Reporting;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Services.Portal;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Market;

namespace Fernhollow.Game.Core;

// The start of the backend.
public sealed partial class GameManager
{
    /// <summary>Sets up the backend and starts loading the player, as soon as errors can be told in the player's language.</summary>
    private void InitializeSaveModule()
    {
        var backend = SaveModule;
        var settings = GameSettings.Current;
        RouteErrors(backend);
        backend.OnTimePassed += HandleTimePassed;
        backend.SetApiKey(settings.ApiKey, settings.ServerUrl);
        backend.RegisterSubModule<SubModule_Portal>();
        backend.OnSaveLoaded += () => backend.RegisterSubModule<SubModule_Guild>();
        backend.OnSaveLoaded += () => Scene.Find<FernExceptionHandler>()?.ReportFor(User);
        if (backend.IsNewUser())
        {
            // The call for the configuration names the player, who has no id yet.
            backend.OnSaveLoaded += InitializeConfig;
        }
        else
        {
            InitializeConfig();
        }

        backend.StartLoading();
        RegisterSubModules(backend);
        RegisterLateManagers();
        EventSubModulesRegistered?.Invoke();
    }

    /// <summary>Adds the managers that start after those of the scene: <c>Node.Add(new SomeManager())</c>.</summary>
    private void RegisterLateManagers()
    {
        Node.Add(new PairGameManager());
        Node.Add(new ResearchManager());
        Node.Add(new RelationshipManager());
        Node.Add(new MarketManager());
        Node.Add(new ContractManager());
        Node.Add(new DwarfHealerManager());
    }

    private void InitializeConfig()
    {
        var config = SaveModule.RegisterSubModule<SubModule_Config>();
        config.OnConfigLoaded += ConfigManager.Instance.GetConfigData;
        config.OnConfigLoaded += () => StartRoutine(CheckForStart());
    }
}
