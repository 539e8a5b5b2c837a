/*
 * Registers the backend's sub-modules and offers a static shortcut to each one's Instance.
 * InitializeSaveModule calls RegisterSubModules straight after StartLoading, then adds the late
 * managers and raises EventSubModulesRegistered. The portal, configuration and guild sub-modules
 * have shortcuts here but are registered elsewhere in the start-up, since two of them can depend
 * on a loaded save. CheckForStart polls SubModulesReady and holds the game back until it reaches
 * 1.
 */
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

// The backend's sub-modules, and the way to each for those who come from here. Its own Instance leads to the same.
public sealed partial class GameManager
{
    /// <summary>
    /// InitializeSaveModule registers this one before StartLoading, ahead of the sub-modules in
    /// RegisterSubModules. Like the other shortcuts it looks up Instance at each read, so nothing
    /// is cached here that a reload would have to replace.
    /// </summary>
    public static SubModule_Portal SubModulePortal => SubModule_Portal.Instance;
    /// <summary>
    /// Registered by InitializeConfig: at once for a known player, but for a new one only when the
    /// save has loaded. Its OnConfigLoaded fills ConfigManager and then starts CheckForStart, so
    /// without a loaded configuration the game does not begin.
    /// </summary>
    public static SubModule_Config SubModuleConfig => SubModule_Config.Instance;
    /// <summary>
    /// Registered from OnSaveLoaded for new and known players alike, so do not count on it in code
    /// that runs straight after RegisterSubModules.
    /// </summary>
    public static SubModule_Guild SubModuleGuild => SubModule_Guild.Instance;
    /// <summary>
    /// From here down the shortcuts stand in the same order as the calls in RegisterSubModules,
    /// which makes a missing entry easy to spot.
    /// </summary>
    public static SubModule_Notification SubModuleNotification => SubModule_Notification.Instance;
    public static SubModule_Conversation SubModuleConversation => SubModule_Conversation.Instance;
    public static SubModule_Relationship SubModuleRelationship => SubModule_Relationship.Instance;
    public static SubModule_Contract SubModuleContract => SubModule_Contract.Instance;
    public static SubModule_Product SubModuleProduct => SubModule_Product.Instance;
    public static SubModule_Quest SubModuleQuest => SubModule_Quest.Instance;
    public static SubModule_Shop SubModuleShop => SubModule_Shop.Instance;
    public static SubModule_Customer SubModuleCustomer => SubModule_Customer.Instance;
    /// <summary>
    /// The spelling varies between SubModule and Submodule, and a property need not match its type:
    /// SubmoduleShowcase leads to SubModule_Showcase, and SubModuleMonsterPlants to
    /// Submodule_MonsterPlants. Search without regard to case before renaming or adding one.
    /// </summary>
    public static Submodule_Market SubmoduleMarket => Submodule_Market.Instance;
    public static SubModule_Showcase SubmoduleShowcase => SubModule_Showcase.Instance;
    public static SubModule_Research SubmoduleResearch => SubModule_Research.Instance;
    public static SubModule_Garden SubModuleGarden => SubModule_Garden.Instance;
    public static SubModule_Premium SubModulePremium => SubModule_Premium.Instance;
    public static SubModule_Highscore SubModuleHighscore => SubModule_Highscore.Instance;
    public static SubModule_Inventory SubModuleInventory => SubModule_Inventory.Instance;
    public static SubModule_Park SubModulePark => SubModule_Park.Instance;
    public static Submodule_MonsterPlants SubModuleMonsterPlants => Submodule_MonsterPlants.Instance;
    public static SubModule_Piggybank SubModulePiggybank => SubModule_Piggybank.Instance;
    public static SubModule_GiftHouse SubModuleGiftHouse => SubModule_GiftHouse.Instance;
    public static SubModule_Contest SubModuleContest => SubModule_Contest.Instance;
    public static SubModule_Bees SubModuleBees => SubModule_Bees.Instance;
    public static SubModule_WheelOfFortune SubModuleWheelOfFortune => SubModule_WheelOfFortune.Instance;
    public static SubModule_DailyQuest SubModuleDailyQuest => SubModule_DailyQuest.Instance;
    public static SubModule_Snails SubModuleSnails => SubModule_Snails.Instance;
    public static SubModule_SnailProduction SubModuleSnailProduction => SubModule_SnailProduction.Instance;
    public static SubModule_DwarfenFavour SubModuleDwarfenFavour => SubModule_DwarfenFavour.Instance;
    public static SubModule_Mine SubModuleMine => SubModule_Mine.Instance;
    public static SubModule_Animals SubmoduleAnimals => SubModule_Animals.Instance;
    public static Submodule_DwarfHealer SubmoduleDwarfHealer => Submodule_DwarfHealer.Instance;
    public static SubModule_PairGame SubModulePairGame => SubModule_PairGame.Instance;

    /// <summary>Null unless the game speaks to a development server.</summary>
    public static SubModule_Dev? SubmoduleDev => SubModule_Dev.HasInstance ? SubModule_Dev.Instance : null;

    /// <summary>
    /// Unlike SubmoduleDev this needs no HasInstance check, because it is registered whether or not
    /// UseLive is set.
    /// </summary>
    public static SubModule_OfferCalendar SubModuleOfferCalendar => SubModule_OfferCalendar.Instance;

    /// <summary>In the order of their first calls, in which the loading bar counts them.</summary>
    private void RegisterSubModules(BackendCoreModule backend)
    {
        // A line's place in this list sets its place in the loading order, so a new sub-module
        // belongs where its first call should come, not simply at the end.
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
        // RegisterLateManagers runs after this method returns, so PairGameManager, MarketManager
        // and the other late managers are added when these registrations have been made.
        backend.RegisterSubModule<SubModule_PairGame>();
        if (!UseLive)
        {
            // UseLive comes from GameSettings and is true by default, so an ordinary run skips
            // this and SubmoduleDev stays null. With UseLive false it is the 31st registration in
            // this method.
            backend.RegisterSubModule<SubModule_Dev>();
        }

        // Comes last in either case: 31st on a live server, 32nd on a development server, where
        // SubModule_Dev goes before it.
        backend.RegisterSubModule<SubModule_OfferCalendar>();
    }
}
