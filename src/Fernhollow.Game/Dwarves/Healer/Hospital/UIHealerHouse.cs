/*
 * Stands between the player's clicks and the healer module. A click sends a request through
 * AwaitAnswerTo, the module's events end the waiting, and SetView redraws the ward from the
 * module's data; a ticker calls it as well, so that clocks and cures move on. While _chosen holds
 * a patient, a click on a bed places him instead of treating whoever lies there. The figures in
 * Patients match the module's waiting list by index, so an entry that leaves one has to leave the
 * other.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

/// <summary>The hospital: a click on a patient and one on a free bed lay him down, and the bed then takes the clicks of his cure.</summary>
public sealed partial class UIHealerHouse : Screen
{
    private const float QueueSeconds = 1, FarewellSeconds = 5;
    private const int NoticeSize = 55;

    private Patient? _chosen;

    public List<HospitalBed> Beds { get; } = [];

    /// <summary>The figures in line. A patient's id is his place here, so the ids are right the moment that one has left.</summary>
    public List<Patient> Patients { get; } = [];

    private static Submodule_DwarfHealer Module => Submodule_DwarfHealer.Instance;
    private static FernConfigData Config => ConfigManager.Config;

    protected override void Initialize()
    {
        this.SlideOverScene();
        _coins.AddCurrencies(CurrencyIds.Money);
        _gems.AddCurrencies(CurrencyIds.Premium);
        _boosters.With([.. Config.HospitalBooster.Values.Select(booster => new HospitalBoosterIconEntry(booster))]);
        _cityButton.Clicked.Add(OnClickClose);
        _addMoneyButton.Clicked.Add(CurrencySources.OpenBank);
        _addPremiumButton.Clicked.Add(() => CurrencySources.OpenPremiumShop(closeOthers: false));
        BoosterButton.Clicked.Add(() => GameManager.OpenPopup<UIHospitalBooster>());
        MedicineButton.Clicked.Add(() => GameManager.OpenPopup<UIMedicineSelection>(new MedicineSelectionPopupData()));
        QuestButton.Clicked.Add(() => DwarfHealerManager.OpenQuest());
        DwarfHealer.FeedButton.Clicked.Add(StartFeeding);
        // Later code finds a bed as Beds[bedId - 1], so the keys have to come as 1, 2, 3 and so
        // on, in that order.
        foreach (var id in Config.HospitalBeds.Keys)
        {
            var bed = _beds.Add(new HospitalBed(id, (currencyId, price) => AwaitAnswerTo(() => Module.BuyBed(id, currencyId, price))));
            bed.Button.Clicked.Add(() => HandleBedClick(bed));
            Beds.Add(bed);
        }

        Module.OnAssignPatient += HandleAssignPatient;
        Module.OnEndTreatment += HandleEndTreatment;
        Module.OnStartTreatment += HandleAnswer;
        Module.OnFeedHealer += HandleAnswer;
        Module.OnBuyBed += HandleAnswer;
        // A failed request has to end the waiting too; the redraw then shows the state as the
        // module has it.
        Module.OnWardFail += _ => HandleAnswer();
        Module.OnHospitalOverview += SetView;
        Module.OnPatientOverview += SetView;
        Module.OnBoosterBuy += SetView;
        Add(new SecondTicker(SetView));
    }

    protected override void OnOpened() => SetView();

    protected override void OnHidden()
    {
        // Ends a placing that was under way, or the ward would still refuse clicks at the next
        // opening. The figures go as well, and AddPatients makes new ones from the waiting list.
        Hold(null);
        Patients.Clear();
        _patients.DestroyChildren();
    }

    private void SetView()
    {
        // The handlers stay subscribed while the screen is hidden, so an event can still lead
        // here. Going on would put figures into a ward that OnHidden has just emptied.
        if (!ActiveInScene)
        {
            return;
        }

        Beds.ForEach(bed => bed.Refresh(isPlacing: _chosen is not null));
        DwarfHealer.SetHealer();
        AddPatients();
        Patients.ForEach(patient => patient.SetMedicine());
        _boosters.Children.OfType<HospitalBoosterIconEntry>().ToList().ForEach(icon => icon.SetEntry());

        // Without a next patient the date falls back to the default, which is long past, so the
        // clock stays hidden.
        var next = Module.HospitalData.NextPatient(Config) ?? default;
        _nextPatient.Active = Patients is [] && next > FernDateTime.UtcNow;
        _nextPatientText.Text = _nextPatient.Active ? $"{"next_patient".Translate()} {TimeHelper.GetTimeString(TimeType.DHMS, next)}" : "";
    }

    private void AddPatients()
    {
        var layout = WardLayout.Current;
        var waiting = Module.HospitalData.Patients;
        // Adds figures until the line is full or each waiting patient has one. With three waiting
        // and one figure present, two are added; they set off after 0 and 1 seconds, so they don't
        // walk in on top of each other.
        for (var newcomers = 0; Patients.Count < Math.Min(waiting.Count, layout.Line.Length); newcomers++)
        {
            var sickness = Config.Sickness[waiting[Patients.Count].Sickness[0]];
            var patient = _patients.Add(new Patient(sickness, ChooseLook(), layout.Door));
            patient.Clicked.Add(() => HandlePatientClick(patient));
            patient.WalkTo(layout.Line[Patients.Count], newcomers * QueueSeconds);
            Patients.Add(patient);
        }
    }

    /// <summary>A dwarf who is not in line yet.</summary>
    private int ChooseLook()
    {
        // A query over numbers would have to be compiled as the ward opens.
        List<int> looks = [.. Config.Dwarfs.Keys];
        // Two figures in line share a look only when all looks are taken, and then the newcomer
        // gets skin 1.
        looks.RemoveAll(look => Patients.Exists(other => other.SkinId == look));
        return looks is [] ? 1 : looks[Chance.Range(0, looks.Count)];
    }

    private void HandlePatientClick(Patient patient)
    {
        // A locked bed has null data and so does not count as free. The notice appears only when
        // nobody is being placed; otherwise the click falls through and cancels the placing.
        if (_chosen is null && !Beds.Exists(bed => bed.Data is { Occupied: false }))
        {
            FlyingTextService.Instance.SpawnFlyingText("healer_no_free_bed".Translate(), patient, NoticeSize);
        }
        else
        {
            Choose(_chosen is null ? patient : null);
        }
    }

    /// <summary>Leaves only the patient and the free beds to be clicked, and shows that of the buttons.</summary>
    private void Hold(Patient? patient)
    {
        _chosen = patient;
        _ward.Interactable = patient is null;
        // Hidden buttons are included, so that one which appears during the placing is switched
        // off too.
        _ward.FindAll<StyledButton>(includeInactive: true).ForEach(button => button.Interactable = patient is null);
    }

    private void Choose(Patient? patient)
    {
        // Hold sets _chosen, which SetView hands to the beds, so it has to come first. With null
        // no figure matches below, and each loses its ring.
        Hold(patient);
        Patients.ForEach(each => each.IsPlacing = each == patient);
        SetView();
        if (patient is not null)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.PatientSneeze, pitch: true);
        }
    }

    /// <summary>
    /// The branches follow a patient through the bed: lay him down, see him off, start his
    /// treatment. The second asks only whether an end is set, not whether it has passed; Refresh
    /// keeps the button off while the treatment runs.
    /// </summary>
    private void HandleBedClick(HospitalBed bed)
    {
        if (_chosen is { } patient)
        {
            // This clears _chosen and reopens the ward, while the local variable keeps the patient
            // for the request. His index in the line serves as his id.
            Choose(null);
            AwaitAnswerTo(() => Module.AssignPatient(bed.BedId, Patients.IndexOf(patient), patient.SkinId));
        }
        else if (bed.Data is { End: not null } treated)
        {
            AwaitAnswerTo(() => Module.EndTreatment(treated));
        }
        else if (bed.Data is { Sickness: [var id, ..] } && Config.Sickness[id] is var sickness)
        {
            if (Module.HasMedicineFor(sickness))
            {
                AwaitAnswerTo(() => Module.StartTreatment(bed.BedId, sickness));
            }
            else
            {
                var medicine = Config.Medicine[sickness.NeededMedicineId].TranslatedName;
                FlyingTextService.Instance.SpawnFlyingText("healer_no_medicine".TranslateFormatted(medicine), bed, NoticeSize);
            }
        }
    }

    private void StartFeeding()
    {
        if (Module.HospitalData.Feeding is var (productId, amount, _))
        {
            AwaitAnswerTo(() => Module.FeedHealer(productId, amount));
        }
    }

    private void HandleAnswer()
    {
        StopAwaiting();
        SetView();
    }

    private void HandleAssignPatient(int bedId, int patientId, int dwarfSkin)
    {
        // Once he is removed, those behind him have moved up one index and walk to match. If
        // patient 1 of 0 to 3 leaves, the former 2 and 3 go to Line[1] and Line[2]. HandleAnswer
        // then fills the gap at the end if more are waiting.
        if (Patients.ElementAtOrDefault(patientId) is { } patient)
        {
            Patients.Remove(patient);
            patient.Leave();
            Patients.Index().Skip(patientId).ToList().ForEach(each => each.Item.WalkTo(WardLayout.Current.Line[each.Index]));
            Beds[bedId - 1].Sparkle();
        }

        HandleAnswer();
    }

    private void HandleEndTreatment(BedData bed)
    {
        // The farewell needs a visible ward, but the rest happens either way. SeeOff looks up the
        // skin by bed id, so it comes before the SaveBedSkin call for that bed.
        if (ActiveInScene)
        {
            SeeOff(bed.Id);
        }

        DwarfHealerManager.SaveBedSkin(bed.Id);
        HandleAnswer();
    }

    /// <summary>The cured patient gets up and walks out.</summary>
    private void SeeOff(int bedId)
    {
        var layout = WardLayout.Current;
        var size = Patient.Stature * WardLayout.Current.Scale;
        var start = layout.Beside(bedId);
        var dwarf = Patient.Dress(new(), DwarfHealerManager.GetDwarfSkinByBedId(bedId), sickness: null);
        _patients.Add(dwarf.Sized(size.X, size.Y).At(Anchor.Bottom, start.X, start.Y)).SendToBack();
        dwarf.ChangeAnimation(SingingDwarfAnimationName.Walk);
        // Places are measured from the middle, so half the width is the right edge, and one more
        // figure width takes him out of sight: 1700 for a window of 2800 and a figure of 300.
        dwarf.MoveTo(start with { X = (Width / 2) + size.X }, FarewellSeconds, Ease.Linear).Then(dwarf.Destroy);
        Beds[bedId - 1].Sparkle();
        SoundManager.Instance.PlayNormalSound(SoundName.PatientCured);
    }
}
