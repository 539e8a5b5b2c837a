using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Premium.Reminders;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;
using System.Globalization;

namespace Fernhollow.Game.Garden;

/// <summary>Knows every kind of garden, and leads the player from one to another.</summary>
public sealed partial class GardenManager : SaveLoadManager<GardenManager>
{
    /// <summary>How long the quest bubble greets the player in a bed.</summary>
    public const float QuestTextSeconds = 1.5f;

    private static readonly GardenType[] s_listOrder =
    [
        GardenType.Normal, GardenType.Monster, GardenType.Bee, GardenType.SnailProduction, GardenType.Animal, GardenType.Contest,
        GardenType.Herb,
    ];

    private readonly List<GardenKind> _kinds = [];
    private readonly List<IRainTarget> _rainTargets = [];

    /// <summary>The town has taken the garden's place.</summary>
    public event Action? OnOpenCity;

    /// <summary>Every kind, in the order of the garden list.</summary>
    public IReadOnlyList<GardenKind> Kinds => _kinds;

    public IReadOnlyList<IRainTarget> RainTargets => _rainTargets;

    /// <summary>The kind that is shown; null during a switch, in the town and in the park.</summary>
    public GardenKind? ActiveKind => Whereabouts.Instance.InView as GardenKind;

    public GardenType ActiveGardenType => ActiveKind?.Type ?? GardenType.None;

    /// <summary>Whether the bed holds the shown garden's fields, ready to be worked.</summary>
    public bool AreFieldsInPlay => ActiveKind is BedKind;

    /// <summary>The normal garden that was loaded last, also while another kind is shown.</summary>
    public GardenRecord? ActualGarden => SubModule_Garden.Instance.ActualGarden;

    public DataGarden ActualConfigDataGarden => Config.Garden[ActualGarden?.Id ?? GardenRules.FirstGarden];

    /// <summary>The id of the shown garden, or of its contest; -1 while none is shown.</summary>
    public int ActualGardenId => ActiveKind?.CurrentId ?? -1;

    private static FernConfigData Config => ConfigManager.Config;

    private static int SelectedGardenId =>
        GameManager.SaveModule.TryToGetSaveData<GardenManagerSaveData>(GardenManagerSaveData.BlobKey, out var saved)
        && SubModule_Garden.Instance.IsGardenUnlocked(saved.GardenId)
            ? saved.GardenId
            : GardenRules.FirstGarden;

    public void AddKind(GardenKind kind)
    {
        _kinds.Add(kind);
        _kinds.Sort((a, b) => s_listOrder.IndexOf(a.Type) - s_listOrder.IndexOf(b.Type));
        if (kind.RainType is not null)
        {
            AddRainTarget(kind);
        }
    }

    /// <summary>Lets the rainbow sell rain for something that is no garden.</summary>
    public void AddRainTarget(IRainTarget target) => _rainTargets.Add(target);

    public GardenKind KindOf(GardenType type) => _kinds.First(kind => kind.Type == type);

    /// <summary>Goes to a garden of any kind.</summary>
    public void Change(GardenType type, int gardenId) => KindOf(type).GoTo(gardenId);

    public void ChangeGarden(int gardenId) => Change(GardenType.Normal, gardenId);

    public void ChangeHerbGarden() => Change(GardenType.Herb, gardenId: -1);

    public void ChangeContestGarden(int contestId) => Change(GardenType.Contest, contestId);

    public void ChangeMonsterGarden(int gardenId) => Change(GardenType.Monster, gardenId);

    public void ChangeBeeGarden(int gardenId) => Change(GardenType.Bee, gardenId);

    public void ChangeSnailProductionGarden(int gardenId) => Change(GardenType.SnailProduction, gardenId);

    public void ChangeAnimalGarden(int gardenId) => Change(GardenType.Animal, gardenId);

    /// <summary>Closes the screens, and returns to the selected normal garden from wherever the player is.</summary>
    public void BackToGarden()
    {
        if (ActiveGardenType == GardenType.Normal)
        {
            GameManager.PopUpModule.CloseAllPopups();
        }
        else
        {
            ChangeGarden(SelectedGardenId);
        }
    }

    /// <summary>Closes the screens, and goes to a normal garden in which a plant grows, with its seeds in hand.</summary>
    public void GoToPlant(DataProduct plant)
    {
        int[] own = [ActualConfigDataGarden.Id, SelectedGardenId, .. SubModule_Garden.Instance.AllGarden.Select(garden => garden.Id)];
        var beds = Array.FindAll(own, id => Config.Garden[id] is { IsHerbGarden: false } garden && garden.Biome == plant.Biome);
        if (beds is [] || (ActiveGardenType == GardenType.Normal && beds[0] == ActualGardenId))
        {
            BackToGarden();
        }
        else
        {
            ChangeGarden(beds[0]);
        }

        if (beds is not [])
        {
            FieldManager.TakeAlong(plant);
        }
    }

    /// <summary>Leaves the garden for the town, once that covers it: any sooner would let it go after it has been asked back.</summary>
    public void OpenCity(IPlace town, Wait covered)
    {
        Whereabouts.Instance.SetOut(town);
        Whereabouts.Instance.Arrive(town, () => OnOpenCity?.Invoke(), covered);
    }

    /// <summary>Brings back the garden that was shown before the town; from the park the way leads to a normal one.</summary>
    public void CloseCity() => (Whereabouts.Instance.Last as GardenKind ?? KindOf(GardenType.Normal)).Return();

    /// <summary>Sends the field actions that any kind is still collecting.</summary>
    public void SendFieldBulks() => _kinds.ForEach(kind => kind.Flush());

    public override void Initialize()
    {
        CheckKinds();
        ReadRecords();
        _kinds.ForEach(kind => kind.Initialize());

        var gardens = SubModule_Garden.Instance;
        gardens.OnProtectionAdded += HandleAddProtection;
        ChangeGarden(SelectedGardenId);
        foreach (var (eventId, end) in gardens.Protections)
        {
            HandleAddProtection(eventId, end);
        }
    }

    // A garden that was half added would else be missed only by the first player to go there.
    private void CheckKinds()
    {
        foreach (var type in Enum.GetValues<GardenType>().Where(type => type != GardenType.None))
        {
            if (!_kinds.Exists(kind => kind.Type == type))
            {
                throw new InvalidOperationException(
                    $"Nobody knows the {type} gardens: a registered sub-module must give {nameof(AddKind)} a {nameof(GardenKind)}.");
            }

            if (!s_listOrder.Contains(type))
            {
                throw new InvalidOperationException($"{nameof(s_listOrder)} does not say where the garden list has the {type} gardens.");
            }
        }

        foreach (var type in Enum.GetValues<GardenIconType>().Where(type => !_kinds.Exists(kind => kind.Icons?.Type == type)))
        {
            throw new InvalidOperationException($"No {nameof(GardenKind)} has {type} icons: {nameof(GardenKind.Icons)} states them.");
        }
    }

    private void HandleAddProtection(string eventId, DateTime endTime)
    {
        if (AreFieldsInPlay && int.TryParse(eventId, CultureInfo.InvariantCulture, out var id)
            && BlockerRules.Preventable.Contains((FieldBlockedState)id))
        {
            FieldManager.ClearAllFieldsWithState((FieldBlockedState)id, video: true, instant: true);
        }

        if (endTime >= FernDateTime.UtcNow)
        {
            InformationOverlaySystem.Instance.AddInformationTrigger(eventId, InformationData.OfProtection(eventId, endTime));
        }
    }
}
