using Fernhollow.Game.Core;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Fields.Kinds;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Fields;

/// <summary>The fields of the shown garden taken together, the choice of what to plant, and the rules of the storage.</summary>
public sealed partial class FieldManager : SaveLoadManager<FieldManager>
{
    /// <summary>A crop that is ripe sooner than this is not worth a reminder.</summary>
    private const int LongestUnremindedSeconds = 900;

    public bool Initialized { get; private set; }

    /// <summary>The fields by id.</summary>
    public Field[] Fields => FieldsUi.Instance.Fields;

    public static GardenRecord? ActualGarden => SubModule_Garden.Instance.ActualGarden;

    /// <summary>The biome of the normal garden that was loaded last.</summary>
    public static DataBiome ActualBiome => Config.Biomes[Config.Garden[ActualGarden?.Id ?? GardenRules.FirstGarden].Biome];

    private static FernConfigData Config => ConfigManager.Config;
    private static User User => GameManager.User;

    public static Field? GetFieldById(int fieldId) => Instance.Fields.ElementAtOrDefault(fieldId);

    public static List<int> GetAllFieldIdsWithState(FieldBlockedState state) => Ids(field => field.FieldBlockedState == state);

    public static List<int> GetAphidFieldIds() => GetAllFieldIdsWithState(FieldBlockedState.BlockedAphids);

    public static List<int> GetAllFreeFields() => Ids(field => field is { IsFree: true, FieldState: FieldState.Empty });

    /// <summary>The fields that aphids could still reach: planted and free.</summary>
    public static List<Field> GetUnreachedAphidFields() => Where(field => field is { IsFree: true, FieldState: not FieldState.Empty });

    /// <summary>Those of them next to a field; the end of a row counts as next to the start of the following one.</summary>
    public static List<Field> GetSurroundingFields(int fieldId) =>
        GetUnreachedAphidFields().FindAll(field => Math.Abs(field.FieldId - fieldId) is 1 or GardenRules.Columns);

    /// <summary>The fields around one aphid field taken at random; none if there are no aphids.</summary>
    public static List<Field> GetPossibleSpreadingFields() =>
        GetAphidFieldIds() is { Count: > 0 } ids ? GetSurroundingFields(ids[Chance.Range(0, ids.Count)]) : [];

    public static void ReduceProcessTime(int substractSeconds, bool showTimeEffect) =>
        ForEach(field => field.ReduceProductionTime(substractSeconds, showTimeEffect));

    public static void WaterAllFields() => Where(field => field.FieldState == FieldState.Dry).ForEach(field => field.WaterField());

    public static void ClearAllFieldsWithState(FieldBlockedState state, bool video, bool instant)
    {
        Where(field => field.FieldBlockedState == state).ForEach(field => field.StartClearField(video, instant));
        if (state == FieldBlockedState.BlockedAphids)
        {
            EventManager.Instance.StopSpreadAphids();
        }
    }

    /// <summary>Removes every blocker but the tents, instantly.</summary>
    public static void ClearAllBlockedFields() =>
        Where(field => field.FieldBlockedState is not (FieldBlockedState.NotBlocked or FieldBlockedState.BlockedTent))
            .ForEach(field => field.StartClearField(video: true, instant: true));

    public void HideFields() => ForEach(field => field.Hide());

    public void ShowFields() => ForEach(field => field.Show());

    public void RefreshFields() => ForEach(field => field.RefreshFieldVisuals());

    public void SetShowTime() => ForEach(field => field.ShowTimer(autoDeactivate: true));

    public void DeselectBoostFields(IEnumerable<int> ids) =>
        Where(field => ids.Contains(field.FieldId)).ForEach(field => field.DeactivateBoostField());

    /// <summary>The seconds until the slowest crop is ripe, or 0 if that is soon.</summary>
    public int GetNextProductRemaining() =>
        Fields.Max(field => field.GetRemainingProductionTime()) is > LongestUnremindedSeconds and var seconds ? seconds : 0;

    /// <summary>The seconds until the last removal ends.</summary>
    public int GetNextGardenHelperRemaining() => Fields.Max(field => field.GetRemainingEventClearingTime());

    /// <summary>Takes over the fields of a garden that was fetched.</summary>
    /// <param name="contentOf">Reads the server's record of a field.</param>
    internal void LoadFields(FieldKind kind, Func<int, FieldContent> contentOf)
    {
        ForEach(field => field.LoadField(kind, contentOf(field.FieldId)));
        EventManager.Instance.CheckForAphids();
    }

    public override void Initialize()
    {
        SubModule_Product.Instance.OnProductUnlocked += id => SubModule_Shop.Instance.SetAvailable(id, Config.MaxProducts);
        GameManager.SaveModule.OnTimePassed += HandleTimePassed;
        foreach (var kind in TendedKind.All)
        {
            kind.Module.OnComplete += (fieldId, _) => HandleComplete(fieldId);
        }

        foreach (var id in Config.Products.Keys)
        {
            User.Products.TryAdd(id, new Item());
        }

        foreach (var id in Config.Herbs.Keys)
        {
            Submodule_DwarfHealer.Instance.UserHerbs.TryAdd(id, new Item());
        }

        RestoreSelection();
        Initialized = true;
    }

    private static void ForEach(Action<Field> action) => Array.ForEach(Instance.Fields, action);

    private static List<Field> Where(Func<Field, bool> applies) => [.. Instance.Fields.Where(applies)];

    private static List<int> Ids(Func<Field, bool> applies) => Where(applies).ConvertAll(field => field.FieldId);

    // A garden that was left is loaded anew, and its pictures are gone until then.
    private static void HandleTimePassed(int seconds)
    {
        if (GardenManager.Instance.AreFieldsInPlay)
        {
            ReduceProcessTime(seconds, showTimeEffect: false);
        }
    }

    private void HandleComplete(int fieldId)
    {
        // The removal may have ended by itself while the skip was on its way.
        var blocker = Fields[fieldId].FieldBlockedState;
        var endsAll = Config.Events.GetValueOrDefault((int)blocker) is { RemoveAll: true };
        Where(field => endsAll ? field.FieldBlockedState == blocker : field.FieldId == fieldId).ForEach(field => field.EndClearField());
    }
}
