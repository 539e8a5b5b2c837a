/*
 * Shows one pharmacy slot as a card and turns its buttons into calls to the healer's module.
 * Refresh looks the slot up by its id each time, so the card keeps no copy of it, only the recipe
 * shown last. Starting, collecting and buying go through the delegate given to the constructor,
 * while choosing a recipe and skipping open popups. After an answer the card stays as it was until
 * its owner calls Refresh.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Healer.Pharmacy;

/// <summary>One slot of the pharmacy: locked, idle with a chosen recipe, brewing, or ready to be collected.</summary>
public sealed class PharmacyEntry : Card
{
    private readonly DataMedicineProductionSlots _row;
    private readonly Action<Action> _send;
    private readonly IconAmount[] _herbs = [new(size: IconSize.Medium), new(size: IconSize.Medium)];
    private readonly ProgressBar _bar = new(72);
    private readonly Node _locked, _unlocked, _brewing;
    /// <summary>
    /// The recipe that is shown and would be started. It outlives the brewing: once medicine 3 is
    /// collected the slot names none, Refresh keeps 3, and the same can be brewed again. Medicine 1
    /// must exist in the config, since a fresh idle slot looks it up.
    /// </summary>
    private int _medicineId = 1;

    /// <param name="send">Makes a call, with the screen locked until it is answered.</param>
    public PharmacyEntry(DataMedicineProductionSlots row, Action<Action> send)
    {
        _row = row;
        _send = send;
        StretchesAcross = true;
        StretchChildren = true;
        _brewing = new Row { Spacing = Gap.Small, Children = [_bar.Wide(420), SkipButton] };
        var recipe = new Row { Spacing = Gap.Small, Children = [.. _herbs, new Icon(IconSize.Tiny, KitArt.Right), SelectButton] };
        _unlocked = Add(new Split { recipe, new Stack { StartButton, _brewing }.Wide(580).High(130) });
        _locked = Add(new Row
        {
            Spacing = Gap.Large,
            Children = [new Image(Art.Get("DwarfHealer/Cauldron")) { GreyScale = true }.Sized(180), Lock.Wide(620)],
        });

        SelectButton.Clicked.Add(() => GameManager.OpenPopup<UIMedicineSelection>(new MedicineSelectionPopupData(ChangeMedicineId)));
        // The slot is read at the click, not when the card is built. It cannot be null there,
        // because Refresh shows this button only for an owned slot that is still brewing.
        SkipButton.Clicked.Add(() => GameManager.OpenPopup<UISkipMedicineProduction>(new SkipMedicineProductionPopupData(Slot!)));
        StartButton.Clicked.Add(() => send(StartOrFinish));
    }

    public int SlotId => _row.Id;

    /// <summary>Starts the brewing, and later collects it.</summary>
    public TextButton StartButton { get; } = new TextButton("start").Compact().AtLeast(380, 130);

    public IconButton SelectButton { get; } = new IconButton(null, ButtonStyle.Normal, 200).Named("Medicine");
    public IconButton SkipButton { get; } = new(FieldArt.Skip, ButtonStyle.Gold);
    public PlaceLock Lock { get; } = new();

    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;
    private MedicineProductionSlotData? Slot => Module.GetProductionSlot(SlotId);

    public void Refresh()
    {
        var slot = Slot;
        (_locked.Active, _unlocked.Active) = (slot is null, slot is not null);
        Plate = slot is null ? Ui.Kit.Plate.CardLocked : Ui.Kit.Plate.Card;
        if (slot is null)
        {
            // A quest outranks a price: the lock offers the price only if there is no quest, and
            // then hands currency and price to BuySlot.
            Lock.Show(_row.UnlockedByQuestId, _row.UnlockPriceHC, ButtonStyle.Blue, BuySlot);
            return;
        }

        var isIdle = slot.MedicineId is null;
        _medicineId = slot.MedicineId ?? _medicineId;
        var medicine = ConfigManager.Config.Medicine[_medicineId];
        foreach (var (view, herb) in _herbs.Zip(medicine.Recipe()))
        {
            (view.Icon.Sprite, view.Label.Text) = (ConfigManager.Config.Herbs[herb.Id].ProductIcon, $"{herb.Amount}");
            // Shortage matters only before the start. Once brewing, the herbs have been taken from
            // the stock, so a low stock says nothing about this recipe.
            view.Label.MarkLacking(isIdle && Module.HerbAmount(herb.Id) < herb.Amount);
        }

        SelectButton.Icon.Sprite = medicine.Icon;
        SelectButton.Interactable = isIdle;
        // An idle slot has no end, and comparing null gives false, so it gets the start button.
        // With an end of 12:00:10 the bar shows until 12:00:09, and from 12:00:10 the button
        // returns to collect.
        _brewing.Active = slot.End > FernDateTime.UtcNow;
        StartButton.Active = !_brewing.Active;
        StartButton.Interactable = !isIdle || Module.IsStartable(medicine);
        StartButton.Text = (isIdle ? "start" : "button_absence").Translate();
        if (slot is { Start: { } start, End: { } end })
        {
            _bar.CountDownTo(end, end - start);
        }
    }

    private void ChangeMedicineId(int id)
    {
        _medicineId = id;
        Refresh();
    }

    private void StartOrFinish()
    {
        // The choice follows the slot as it is now, not the button's text. When collecting,
        // Refresh has already copied the slot's medicine into _medicineId, so the right stock is
        // checked and raised.
        if (Slot?.MedicineId is null)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.Brewing);
            Module.StartMedicineProduction(SlotId, _medicineId);
        }
        else
        {
            Module.FinishMedicineProduction(SlotId, _medicineId, instant: false);
        }
    }

    private void BuySlot(int currencyId, int price) => _send(() => Module.BuySlot(SlotId, currencyId, price));
}
