using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Quests.Config;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>A row of the garden list: a garden with what grows in it, a locked one, or the offer of a new one.</summary>
public sealed partial class GardenEntry : Stack
{
    private UIGardenSelection? _list;
    private GardenType _kind;
    private DataQuest? _quest;

    public GardenEntry()
    {
        Build();
        ChangeGardenButton.Clicked.Add(ChangeGarden);
        ChangeNameButton.Sounds(SoundName.ButtonRect).Clicked.Add(() =>
            GameManager.OpenPopup<UISetGarden>(new GardenIdData(GardenId, _kind)));
        QuestButton.Sounds(SoundName.ButtonRect).Clicked.Add(() => _quest?.OpenDetail());
        BuyNewGardenButton.Sounds(SoundName.ButtonClose).Clicked.Add(() => _list?.BuyGardenAction());
    }

    /// <summary>A contest's id for its garden, and 0 on the buy row.</summary>
    public int GardenId { get; private set; }

    private static GardenManager Gardens => GardenManager.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    private DataBiome? Biome => _kind == GardenType.Normal ? Config.Biomes[Config.Garden[GardenId].Biome] : null;

    public void SetEntry(GardenEntryData row, UIGardenSelection list)
    {
        (GardenId, _kind, _list, BuyNewGardenButton.Active) = (row.Id, row.GardenType, list, row.IsBuyNewGarden);
        Refresh();
    }

    /// <summary>Draws the same garden from fresh data.</summary>
    public void Refresh()
    {
        _locked.Active = _kind == GardenType.Normal && Gardens.GetGardenState(GardenId) != GardenState.Bought;
        ChangeGardenButton.Active = _kind != GardenType.None && !_locked.Active;
        _new.Active = false;
        if (_locked.Active)
        {
            SetToLocked();
        }
        else if (ChangeGardenButton.Active)
        {
            SetToBought(Gardens.RecordOf(_kind, GardenId));
        }
    }

    public bool IsCurrentGardenActive() => Gardens.ActiveGardenType == _kind && Gardens.ActualGardenId == GardenId;

    private void SetToLocked()
    {
        _quest = Gardens.GetGardenState(GardenId) == GardenState.LockedByQuest ? Gardens.GetRewardGardenQuest(GardenId) : null;
        (_lockedPicture.Sprite, QuestButton.Active) = (Biome?.ProductIcon, _quest is not null);
        _lockedText.Text =
            _quest is null ? "GardenSelection_Locked".Translate() : $"{"GardenSelection_LockedByQuest".Translate()} {_quest.QuestName}";
    }

    private void SetToBought(NamedGarden record)
    {
        _here.Active = IsCurrentGardenActive();
        ChangeGardenButton.Plate = _here.Active ? Plate.CardSelected : Plate.Card;
        (_name.Text, _place.Text) = (record.GardenName, Biome?.TranslatedName ?? "");
        _place.Active = ChangeNameButton.Active = _kind == GardenType.Normal;
        _icon.Show(GardenIcon.Of(record).Picture);
        _new.Active = LastVisit(record) == default;

        var products = Growing(record).ToList();
        _strip.Active = products.Count > 0;
        foreach (var (index, slot) in _slots.Index())
        {
            (slot.Sprite, slot.Ready.Active) = products.ElementAtOrDefault(index);
            slot.Active = index < products.Count;
        }
    }

    private static DateTime LastVisit(NamedGarden record) => record switch
    {
        PlantedGarden planted => planted.LastTimeActive,
        HerbGardenSaveData herbs => herbs.LastVisited,
        VisitedGarden visited => visited.LastVisited,
        _ => default,
    };

    private static IEnumerable<(Sprite? Icon, bool Ready)> Growing(NamedGarden record) => record switch
    {
        GardenData garden => OnFields(garden.PlantedProducts, id => Config.Products[id].ProductIcon),
        HerbGardenSaveData garden => OnFields(garden.PlantedHerbs, id => Config.Herbs[id].ProductIcon),
        ContestGardenData garden =>
            OnFields(garden.PlantedProducts, id => Config.GardenContestData.Values.First(crop => crop.ContestId == id).ProductIcon),
        AnimalGardenSaveData { Animals: { } animals } garden =>
            animals.Values.Where(next => next <= FernDateTime.UtcNow).Select(_ => (Config.Animals[garden.GardenId].IconSprite, true)),
        // TODO(monster plants): the garden's plant or honey, ready from its End on; a growing plant that may be fed gets a hungry mark.
        // TODO(attractions): a snail garden's started production, ready from its End on.
        _ => [],
    };

    // A ripe field reports the moment of asking as its end, which may be this very one.
    private static IEnumerable<(Sprite?, bool)> OnFields(Dictionary<int, GardenFieldData> planted, Func<int, Sprite?> iconOf) =>
        planted.Select(each => (iconOf(each.Key), FernDateTime.UtcNow >= each.Value.EndDate));

    private void ChangeGarden()
    {
        if (IsCurrentGardenActive())
        {
            _list?.OnClickClose();
            return;
        }

        Action<int> change = _kind switch
        {
            GardenType.Normal => id => Gardens.ChangeGarden(id),
            GardenType.Monster => Gardens.ChangeMonsterGarden,
            GardenType.Contest => Gardens.ChangeContestGarden,
            GardenType.Bee => Gardens.ChangeBeeGarden,
            GardenType.SnailProduction => Gardens.ChangeSnailProductionGarden,
            GardenType.Animal => Gardens.ChangeAnimalGarden,
            GardenType.Herb => _ => Gardens.ChangeHerbGarden(),
            _ => throw new ArgumentOutOfRangeException(nameof(_kind), _kind, null),
        };
        change(GardenId);
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonArrow);
    }
}
