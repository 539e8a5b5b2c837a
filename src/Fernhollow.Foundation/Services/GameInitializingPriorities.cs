namespace Fernhollow.Foundation.Services;

/// <summary>The order of start-up routines, lowest first; a service may use a value between the names.</summary>
public enum GameInitializingPriorities
{
    LanguageService = int.MinValue,
    LocalizationService = int.MinValue + 1,
    SavegameService = -2200,
    SaveLoadService = -2100,
    SavegameOther = -2050,
    ConfigService = -2001,
    SerializationService = -2000,
    PreInitialization = -1000,
    NormalInitialization = 0,
    DelayedInitialization = 1000,
    PostInitialization = 2000,
    OfflineTimeSimulation = 99999999,
}
