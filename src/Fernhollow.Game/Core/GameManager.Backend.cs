using Fernhollow.Game.Attractions.Animals;
using Fernhollow.Game.Attractions.Gifts;
using Fernhollow.Game.Attractions.Mines;
using Fernhollow.Game.Attractions.Pairs;
using Fernhollow.Game.Attractions.Production;
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Attractions.Wheel;
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Community.People.Highscores;
using Fernhollow.Game.Community.People.Messages;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Reporting;
using Fernhollow.Game.Dwarves.Favours;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Guild;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Park;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Inventory;
using Fernhollow.Game.Premium.OfferCalendar;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Game.Quests.Daily;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Services.Portal;
using Fernhollow.Game.Trade.Contracts;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Trade.Market;
using Fernhollow.Game.Trade.Store;

namespace Fernhollow.Game.Core;

// The backend's sub-modules. Their order is that of their first calls, and the loading bar counts them in it.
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

    private void RegisterSubModules(BackendCoreModule backend)
    {
        backend.RegisterSubModule<SubModule_Notification>();
        backend.RegisterSubModule<SubModule_Conversation>();
        backend.RegisterSubModule<SubModule_Relationship>();
        backend.RegisterSubModule<SubModule_Contract>();
        backend.RegisterSubModule<SubModule_Product>();
        backend.RegisterSubModule<SubModule_Quest>();
        backend.RegisterSubModule<SubModule_Shop>();
        backend.RegisterSubModule<SubModule_Customer>();
        backend.RegisterSubModule<Submodule_Market>();
        backend.RegisterSubModule<SubModule_Showcase>();
        backend.RegisterSubModule<SubModule_Research>();
        backend.RegisterSubModule<SubModule_Garden>();

        backend.RegisterSubModule<SubModule_Premium>();
        backend.RegisterSubModule<SubModule_Highscore>();
        backend.RegisterSubModule<SubModule_Inventory>();
        backend.RegisterSubModule<SubModule_Park>();
        backend.RegisterSubModule<Submodule_MonsterPlants>();
        backend.RegisterSubModule<SubModule_Piggybank>();
        backend.RegisterSubModule<SubModule_GiftHouse>();
        backend.RegisterSubModule<SubModule_Contest>();
        backend.RegisterSubModule<SubModule_Bees>();
        backend.RegisterSubModule<SubModule_WheelOfFortune>();
        backend.RegisterSubModule<SubModule_DailyQuest>();
        backend.RegisterSubModule<SubModule_Snails>();
        backend.RegisterSubModule<SubModule_SnailProduction>();
        backend.RegisterSubModule<SubModule_DwarfenFavour>();
        backend.RegisterSubModule<SubModule_Mine>();
        backend.RegisterSubModule<SubModule_Animals>();
        backend.RegisterSubModule<Submodule_DwarfHealer>();
        backend.RegisterSubModule<SubModule_PairGame>();
        if (!UseLive)
        {
            backend.RegisterSubModule<SubModule_Dev>();
        }

        backend.RegisterSubModule<SubModule_OfferCalendar>();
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
