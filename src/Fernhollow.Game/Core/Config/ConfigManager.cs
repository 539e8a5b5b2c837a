using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Quests.Config;
using Fernhollow.Model.Services.Config;

namespace Fernhollow.Game.Core.Config;

/// <summary>Holds the static game data that every feature reads, and the lookups into it that depend on the player.</summary>
public sealed class ConfigManager : Manager<ConfigManager>
{
    public const string VersionTooOld = "version_too_old";

    /// <summary>The layer of the error screens, and of every screen until the configuration says otherwise.</summary>
    public const int TopLayer = 100;

    private FernConfigData? _data;

    /// <summary>The configuration is set and complete.</summary>
    public event Action? OnConfigLoaded;

    /// <summary>Short for <c>Instance.FernConfigData</c>.</summary>
    public static FernConfigData Config => Instance.FernConfigData;

    /// <summary>False until a configuration is accepted, and for good when the application is too old for it.</summary>
    public bool HasConfig => _data is not null;

    public FernConfigData FernConfigData
    {
        get => _data ?? throw new InvalidOperationException("The configuration has not been loaded.");
        set => _data = value;
    }

    private static User User => BackendCoreModule.Module.ActualUser;

    /// <summary>Takes over the configuration that the sub-module has accepted, if this application may use it.</summary>
    public void GetConfigData()
    {
        var source = SubModule_Config.Instance;
        try
        {
            if (MinimumVersion(source.ConfigData) > Version.Parse(Application.Version))
            {
                BackendCoreModule.Module.RaiseCriticalError(VersionTooOld);
                return;
            }

            FernConfigData = source.GetConfig<FernConfigData>();
        }
        catch (ConfigException fault)
        {
            source.Reject(fault);
            return;
        }

        CheckDecorationsAvailable();
        OnConfigLoaded?.Invoke();
    }

    public DataDropTypes? GetDropTypeById(int id) => FernConfigData.GetDropTypeById(id);

    public DataDropTypes? GetDropTypeByName(string name) => FernConfigData.GetDropTypeByName(name);

    public int GetBadgeLevel(BadgeType badgeType, int amount) => FernConfigData.GetBadgeLevel(badgeType, amount);

    public DataTrophies[] GetOrderedDataTrophies() => FernConfigData.GetOrderedDataTrophies();

    /// <summary>A screen's display layer by its class name; 0 for one that the configuration does not list.</summary>
    /// <remarks>The screens that can stop a start are always on top, where the loading screen does not cover them.</remarks>
    public int GetDataPopupLayer(string popupName) =>
        popupName is "UIError" or "UINeedReload" or "UIAccountBanned" || _data?.PopupLayer is not { } layers
            ? TopLayer
            : layers.Values.FirstOrDefault(popup => popup.PopupName == popupName)?.Layer ?? 0;

    /// <summary>The price of the player's next removal of this kind of blocker.</summary>
    public DataEventCountPrice GetEventCountPrice(int eventId, int biomId) =>
        FernConfigData.GetEventCountPrice(eventId, biomId, User.RemovedBlockers.GetValueOrDefault(eventId));

    /// <summary>The price of removing this kind of blocker at the player's level.</summary>
    public DataEventLevelPrice GetEventLevelPrice(int eventId, int biomId) =>
        FernConfigData.GetEventLevelPrice(eventId, biomId, User.Level);

    /// <summary>Tells how an avatar is unlocked; one that no rule names is sold in the premium shop.</summary>
    public string GetAvatarLockedText(int id) =>
        FernConfigData.AvatarUnlocks.Values.Where(rule => rule.Avatar == id).Select(UnlockText).FirstOrDefault(text => text is not null)
        ?? "premiumshop_header".Translate();

    private static Version MinimumVersion(ConfigData config) => Version.TryParse(config.MinGameVersion, out var version)
        ? version
        : throw new ConfigException(nameof(config.MinGameVersion), null, $"\"{config.MinGameVersion}\" is not a version");

    private static string LineAndName(DataQuest quest) => $"{quest.QuestLineName}<br>{quest.QuestName}";

    private static string LineAndName(DataSpecialQuests quest) => $"{quest.QuestLineName}<br>{quest.QuestName}";

    private string? UnlockText(DataAvatarUnlocks rule) => rule switch
    {
        { LevelUnlock: { } level } => $"{"Level".Translate()} {FernConfigData.Levels[level].Level + 1}",
        { QuestUnlock: { } quest } => LineAndName(FernConfigData.Quests[quest]),
        { AchievementUnlock: { } group } => $"{"header_achievements".Translate()}<br>{FernConfigData.AchievementGroups[group].Name}",
        { BeeQuestUnlock: { } quest } => LineAndName(FernConfigData.BeeQuests[quest]),
        { SnailQuestUnlock: { } quest } => LineAndName(FernConfigData.SnailQuests[quest]),
        _ => null,
    };

    // A server may know decorations that this build cannot draw.
    private void CheckDecorationsAvailable()
    {
        foreach (var (kind, decorations) in FernConfigData.OrderedDecorations)
        {
            foreach (var (id, decoration) in decorations.ToList())
            {
                if (Art.Find($"{SpriteAtlasName.Decoration}/{decoration.GetAdressableName()}") is null)
                {
                    decorations.Remove(id);
                    Log.Info($"Removed: {kind}");
                }
            }
        }
    }
}
