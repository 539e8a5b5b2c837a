/*
 * Proposes the moves for favours and for the healer, in the order favour, beds, brewing, herbs.
 * The healer's part works backwards from the patient: medicine is brewed when stock is low, and
 * the herb garden is visited when the recipe can't be started or a quest wants herbs. In that
 * garden TendHerbs takes over, one step per call, and then walks back. Game state is read afresh
 * each time, so the steps need no memory of each other beyond the next look at the herb garden.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Dwarves.Favours;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Dwarves.Healer.Hospital;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Journeys.Dwarves;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Journeys.Playthrough;

// Favours, and the healer's chain from herb to cure with the first medicine.
internal sealed partial class Gardener
{
    /// <summary>
    /// The stock of each herb to aim for, on top of what quests ask; see Lacking.
    /// </summary>
    private const int HerbFields = 6;

    private static Submodule_DwarfHealer Healer => Submodule_DwarfHealer.Instance;
    private static DataMedicine Remedy => Config.Medicine[HealerVerbs.Salve];

    private Move? HelpDwarves() => DoFavour() ?? Nurse() ?? Brew() ?? VisitHerbs();

    private Move? DoFavour()
    {
        var state = SubModule_DwarfenFavour.Instance.CurrentFavour;
        // Without an end the comparison is false, so the code goes on to the offer of new favours.
        if (state.End > FernDateTime.UtcNow)
        {
            var favour = Config.GetFavourById(state.CurrentId)!;
            // A favour that asks too much gives no move and is left to run out.
            return favour.Need() is not { } need || IsEasy(need)
                ? new("favour", () => InFavourHouse(house => house.Entries.Find(row => row.Favour == favour)!.CollectButton), favour.Id)
                : null;
        }

        // A favour that ended at 10:00 with a cooldown of 2 hours blocks the next until 12:00.
        // Without an end the stored cooldown counts, and if that is null too there is no pause.
        var pause = state.End?.AddHours(Config.GetAllFavoursByMinLevel(state.MinLevel)[0].CooldownHours ?? 0) ?? state.Cooldown;
        return game.User.Level >= state.MinLevel && !(pause > FernDateTime.UtcNow)
            ? new("favours", () => InFavourHouse(house => house.StartButton))
            : null;

        // Products must be spare, a video is within reach at any time, and other things must be
        // held, at least one even if the amount is zero.
        bool IsEasy(NeedItem need) => need.Type == NeededType.Product
            ? CanSpare(new(need.Id, need.Amount))
            : need.Type == NeededType.VideoAd || Game.Core.Player.Owners.All.Held(need) >= Math.Max(need.Amount, 1);
    }

    private void InFavourHouse(Func<UIDwarvenFavourHouse, Node> button)
    {
        var house = game.Visit<UIDwarvenFavourHouse>(FeatureType.DwarvenFavour);
        // Read before the click, because the click can change the current favour.
        var isVideo = Config.GetFavourById(SubModule_DwarfenFavour.Instance.CurrentFavour.CurrentId) is { NeededVideo: true };
        game.Wait(1);
        game.ClickAndSettle(button(house));
        // The start button leads to no video, even if the favour current before the click needed
        // one.
        if (isVideo && button(house) != house.StartButton)
        {
            Services.VideoVerbs.WatchVideo(game);
            game.Settle();
        }
    }

    private Move? Nurse()
    {
        var hospital = Healer.HospitalData;
        // A bed with an end is due when that has passed; one without is due if it is occupied and
        // medicine for the sickness is there.
        var due = hospital.Beds.Find(bed => bed.End is { } end ? end < FernDateTime.UtcNow : bed.Occupied && CanCure(bed.Sickness));
        var (free, patient) = (hospital.Beds.Find(bed => !bed.Occupied), hospital.Patients.Find(each => CanCure(each.Sickness)));
        // Beds in use go before new patients. Ids count from one and the list from zero, so bed 1
        // is Beds[0].
        return due is not null ? new("treatment", () => game.ClickAndSettle(Ward().Beds[due.Id - 1].Button), due.Id)
            : free is not null && patient is not null ? new("patient", () => Admit(Ward()), free.Id)
            : null;

        static bool CanCure(int[] sickness) => Healer.HasMedicineFor(Config.Sickness[sickness[0]]);

        UIHealerHouse Ward() => game.Visit<UIHealerHouse>(FeatureType.DwarfHealer);

        void Admit(UIHealerHouse ward) => game.Bed(ward, ward.Patients[patient.PatientId], ward.Beds[free.Id - 1]);
    }

    /// <summary>
    /// Two in stock are enough, and then finished slots wait as well. Below that, a slot is due
    /// when its brew is done or, if it has none, when the ingredients allow a start.
    /// </summary>
    private Move? Brew() =>
        Healer.MedicineAmount(Remedy.Id) < 2
        && Healer.ProductionSlots.Find(slot => slot.End is { } end ? end < FernDateTime.UtcNow : Healer.IsStartable(Remedy)) is { } due
            ? new("brew", () => game.ClickAndSettle(game.Visit<UIPharmacy>(FeatureType.Pharmacy).Entries[due.SlotId - 1].StartButton), due.SlotId)
            : null;

    private Move? VisitHerbs() =>
        (Healer.HasHerbGarden || Gardens.GetUnboughtHerbGarden()?.CurrencyAmount <= SpareCoins)
        && (!Healer.IsStartable(Remedy) || QuestNeeds(NeededType.Herb).Any())
        && _nextLook.GetValueOrDefault(HealerVerbs.HerbGarden) <= diary.Played
            ? new("herbs", game.EnterHerbGarden)
            : null;

    private Move? TendHerbs()
    {
        if (Gardens.ActiveGardenType != GardenType.Herb)
        {
            return null;
        }

        _nextLook[HealerVerbs.HerbGarden] = TimeSpan.MaxValue;
        var empty = FieldsThatAre(FieldState.Empty);
        // The remedy's herbs go before those of quests. An id of 0 means that no herb is both
        // unlocked and lacking.
        var herb = Remedy.Recipe().Select(part => part.Id).Concat(QuestNeeds(NeededType.Herb).Select(need => need.Id))
            .FirstOrDefault(id => Healer.UserHerbs.GetValueOrDefault(id) is { Level: > 0 } && Lacking(id) > 0);
        // Sowing uses the selected herb, so a different one is picked first and sown in a later
        // call.
        return Sweep("harvest", FieldsThatAre(FieldState.Finished)) ?? Water()
            ?? (herb == 0 || empty is [] ? new("stroll", () => Enter(GardenRules.FirstGarden))
                : herb == FieldManager.SelectedHerbId ? Sweep("plant", [.. empty.Take(Lacking(herb))])
                : new("pick", () => Pick(DataProduct.ForHerb(Config.Herbs[herb])), herb));

        // With 4 wanted by quests, 3 in stock and 2 in the ground, 6 + 4 - 3 - 2 = 5 are lacking,
        // and at most 5 fields are sown. Counting planted fields prevents sowing the same need
        // twice.
        int Lacking(int id) => HerbFields + QuestNeeds(NeededType.Herb).Where(need => need.Id == id).Sum(need => need.Amount)
            - (int)Healer.HerbAmount(id) - game.Fields.Count(field => field.GetPlantedHerb() == id);
    }
}
