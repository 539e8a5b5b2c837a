/*
 * Lists the pharmacy's slots and keeps them current by refreshing every entry on opening, on the
 * module's events and once a second. The entries make their calls through AwaitAnswerTo, which
 * holds the screen until HandleAnswer releases it. Every outcome of starting, collecting or buying
 * must therefore be wired to HandleAnswer in Initialize, or the screen would go on waiting.
 */
using Fernhollow.Game.Garden;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Dwarves.Healer.Pharmacy;

/// <summary>The pharmacy: a row for each slot in which medicine is brewed, and the way to the herb garden.</summary>
public sealed class UIPharmacy : Screen
{
    private readonly ScrollArea _list = new();

    public List<PharmacyEntry> Entries { get; } = [];
    public TextButton ToGardenButton { get; } = new("Goto_Herbgarden", ButtonStyle.Blue);

    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;

    protected override Node Build()
    {
        var description = new Label(Landscape ? TextStyle.Body : TextStyle.Small, "Pharmacy_Description");
        return new Dialog("Pharmacy_Header", DialogSize.Large)
        {
            Landscape
                ? (Node)new Row
                {
                    Spacing = Gap.Large,
                    Children =
                    [
                        new Section { new Image(Art.Get("DwarfHealer/Apothecary")).High(760), description, ToGardenButton }.Wide(800),
                        new Section { _list }.Stretch().High(1400),
                    ],
                }
                : new Section { description, _list, new ButtonRow { ToGardenButton } }.Grow(),
        };
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // Each configured slot gets an entry, owned or not; the entry itself shows the lock while
        // the player lacks the slot.
        Entries.AddRange(ConfigManager.Config.MedicineProductionSlots.Values.Select(slot => _list.Add(new PharmacyEntry(slot, AwaitAnswerTo))));
        ToGardenButton.Clicked.Add(() => GardenManager.Instance.OpenGardenSelection(GardenType.Herb));
        Module.OnMedicineStart += HandleAnswer;
        Module.OnMedicineStartFail += _ => HandleAnswer();
        Module.OnMedicineEnd += HandleMedicineEnd;
        Module.OnMedicineEndFail += _ => HandleAnswer();
        Module.OnBuySlot += HandleAnswer;
        Module.OnBuySlotFail += _ => HandleAnswer();
        // This comes from inside FinishMedicineProduction when nothing was posted, so no answer
        // will follow and the waiting must end here.
        Module.OnMedicineStorageFull += _ => HandleAnswer();
        // An overview answers none of the entries' calls, so it only redraws and leaves any
        // waiting in place.
        Module.OnMedicineOverview += SetView;
        // No event tells that a brewing time has run out; this tick swaps the bar for the collect
        // button.
        Add(new SecondTicker(SetView));
    }

    protected override void OnOpened() => SetView();

    private void SetView()
    {
        ToGardenButton.Text = (GardenManager.Instance.GetUnboughtHerbGarden() is null ? "Goto_Herbgarden" : "Buy_Herbgarden").Translate();
        Entries.ForEach(entry => entry.Refresh());
    }

    private void HandleAnswer()
    {
        StopAwaiting();
        SetView();
    }

    private void HandleMedicineEnd(int medicineId, int slotId)
    {
        HandleAnswer();
        SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
        // The event also arrives when this screen is not showing. The flying icon needs places on
        // the screen, so it is left out then, while the refresh and the sound still happen.
        if (ActiveInScene && Entries.Find(entry => entry.SlotId == slotId) is { } entry)
        {
            var icon = ConfigManager.Config.Medicine[medicineId].Icon;
            var storage = MainUI.Instance.StorageButton;
            SpawnFlyingIconsService.Instance.SpawnProducts(1, icon, entry.SelectButton.WorldCenter, storage.WorldCenter);
        }
    }
}
