/*
 * Fills one row of the garden list and handles its clicks. SetEntry stores the id, kind and owning
 * list, then Refresh reads the garden's present state and picks the locked card or the bought one.
 * The click handlers are attached once in the constructor and read those fields when clicked, so
 * SetEntry must run before the row is used, and a row given another garden needs no new handlers.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Kinds;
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

    /// <summary>
    /// Null for the special kinds, whose ids are not looked up in Config.Garden; SetToBought then
    /// leaves the place name empty.
    /// </summary>
    private DataBiome? Biome => _kind == GardenType.Normal ? Config.Biomes[Config.Garden[GardenId].Biome] : null;

    public void SetEntry(GardenEntryData row, UIGardenSelection list)
    {
        GardenId = row.Id;
        _kind = row.GardenType;
        _list = list;
        BuyNewGardenButton.Active = row.IsBuyNewGarden;
        Refresh();
    }

    /// <summary>Draws the same garden from fresh data.</summary>
    public void Refresh()
    {
        // Other kinds of garden are never shown as locked. A normal garden that is not Bought gets
        // the locked card even when no quest is behind it.
        _locked.Active = _kind == GardenType.Normal && Gardens.GetGardenState(GardenId) != GardenState.Bought;
        ChangeGardenButton.Active = _kind != GardenType.None && !_locked.Active;
        // SetToBought alone can turn the badge on, so it is cleared here for rows that do not get
        // there.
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

    /// <summary>
    /// Compares the kind as well, since a contest's garden goes by the contest's id and the number
    /// alone does not name a garden.
    /// </summary>
    public bool IsCurrentGardenActive() => Gardens.ActiveGardenType == _kind && Gardens.ActualGardenId == GardenId;

    private void SetToLocked()
    {
        _quest = Gardens.GetGardenState(GardenId) == GardenState.LockedByQuest ? Gardens.GetRewardGardenQuest(GardenId) : null;
        _lockedPicture.Sprite = Biome?.ProductIcon;
        QuestButton.Active = _quest is not null;
        _lockedText.Text =
            _quest is null ? "GardenSelection_Locked".Translate() : $"{"GardenSelection_LockedByQuest".Translate()} {_quest.QuestName}";
    }

    private void SetToBought(NamedGarden record)
    {
        _here.Active = IsCurrentGardenActive();
        ChangeGardenButton.Plate = _here.Active ? Plate.CardSelected : Plate.Card;
        _name.Text = record.GardenName;
        _place.Text = Biome?.TranslatedName ?? "";
        _place.Active = ChangeNameButton.Active = _kind == GardenType.Normal;
        _icon.Show(GardenIcon.Of(record).Picture);
        // A LastVisit that still has its default value counts as never visited. The garden that is
        // being shown gets no badge even then.
        _new.Active = !_here.Active && record.LastVisit == default;

        var products = Gardens.KindOf(_kind).Growing(GardenId).ToList();
        _strip.Active = products.Count > 0;
        // With two products, slots 0 and 1 are filled, while slots 2 and 3 get an empty crop,
        // which clears the picture and ripe mark of an earlier garden, and are hidden.
        foreach (var (index, slot) in _slots.Index())
        {
            (slot.Sprite, slot.Ready.Active, slot.Hungry.Active) =
                products.ElementAtOrDefault(index) ?? new GardenCrop(Icon: null, IsReady: false);
            slot.Active = index < products.Count;
        }
    }

    private void ChangeGarden()
    {
        if (IsCurrentGardenActive())
        {
            _list?.OnClickClose();
            return;
        }

        Gardens.Change(_kind, GardenId);
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonArrow);
    }
}
