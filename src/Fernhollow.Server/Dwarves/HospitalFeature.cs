/*
 * Runs the hospital on the data kept in the player's HealerState. Patients arrive as calls come
 * in: Open, and Overview for its own answer, bring the waiting line up to date first. A patient
 * moves from the line to a bed in Assign, is treated in StartTreatment and leaves in EndTreatment,
 * which pays the reward, teaches the healer and may leave a meal for Feed to settle. Replace swaps
 * a bed for a whole new record, and Numbered keeps each patient's id equal to the place in line.
 */
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Server.Attractions;
using Fernhollow.Server.Garden;

namespace Fernhollow.Server.Dwarves;

/// <summary>The hospital: patients come, are bedded and treated, and the healer learns and now and then gets hungry.</summary>
internal sealed class HospitalFeature : ServerFeature, IOwner
{
    private const int LargestMeal = 30;

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_DwarfHealer.HospitalOverview, Overview);
        routes.Map(ApiCalls_DwarfHealer.PatientOverview, WaitingLine);
        routes.Map(ApiCalls_DwarfHealer.BuyBed, BuyBed);
        routes.Map(ApiCalls_DwarfHealer.BuyBooster, BuyBooster);
        routes.Map(ApiCalls_DwarfHealer.AssignPatient, Assign);
        routes.Map(ApiCalls_DwarfHealer.StartTreatment, StartTreatment);
        routes.Map(ApiCalls_DwarfHealer.EndTreatment, EndTreatment);
        routes.Map(ApiCalls_DwarfHealer.FeedHealer, Feed);
    }

    public void Claim(Owners owners) =>
        owners.Reward(RewardType.HospitalBed, (player, bed) => player.AddBed(bed.Id), config => config.HospitalBeds.Keys);

    public override void OnDonating(Player player, FeatureType target) =>
        Refuse.If(target == FeatureType.DwarfHealer && !player.MayUse(FeatureType.Pharmacy), "Donation_Locked_By_Pharmacy");

    public override void Repair(Player player)
    {
        var hospital = player.Healer.Hospital;
        var config = player.Config;
        hospital.HealerLevel = Repairs.NearestLevel(hospital.HealerLevel, config.HealerLevels.Keys);
        hospital.Feeding = hospital.Feeding is { } meal && config.Products.ContainsKey(meal.ProductId) ? meal : null;
        hospital.Boosters.RemoveAll(booster => !config.HospitalBooster.ContainsKey(booster.Id));
        // Ids must match places again after a removal, as Assign looks a patient up by index.
        hospital.Patients = Numbered(hospital.Patients.Where(patient => patient.Sickness.All(config.Sickness.ContainsKey)));
        hospital.Beds.RemoveAll(bed => !config.HospitalBeds.ContainsKey(bed.Id));
        // Loops over a copy, because Replace writes to the list and would break its enumeration.
        foreach (var bed in hospital.Beds.ToList())
        {
            var kept = bed with { Boosters = Array.FindAll(bed.Boosters, config.HospitalBooster.ContainsKey) };
            // A bed whose patient has a sickness that is gone is emptied; otherwise it loses just
            // the unknown boosters.
            Replace(hospital, bed.Sickness.All(config.Sickness.ContainsKey) ? kept : new(bed.Id));
        }
    }

    private static HospitalOverviewResponseData Overview(Player player)
    {
        var state = player.Healer;
        player.EquipHealer();
        // Unlike Open this refuses nobody, as the answer also carries slots, herbs and medicine;
        // patients come only once the healer may be used.
        if (player.MayUse(FeatureType.DwarfHealer))
        {
            Admit(player, state.Hospital);
        }

        return new(state.Hospital) { ProductionSlots = state.Slots, Herbs = state.Herbs, Medicine = state.Medicine };
    }

    /// <summary>The hospital as it is by now.</summary>
    private static TreatmentResponseData Open(Player player)
    {
        player.Require(FeatureType.DwarfHealer);
        player.EquipHealer();
        Admit(player, player.Healer.Hospital);
        return player.Healer.Hospital;
    }

    private static PatientOverviewResponseData WaitingLine(Player player)
    {
        var hospital = Open(player);
        return new(hospital.Patients, hospital.LastPatient);
    }

    private static void Admit(Player player, TreatmentResponseData hospital)
    {
        var table = player.Config.Sickness;
        int[] sicknesses = [.. table.Keys.Where(id => table[id].NeededHealerLevel <= hospital.HealerLevel)];
        // Catches up on the arrivals due since the last call. The due moment is stored, not the
        // present, so a late call does not delay those that follow.
        while (hospital.NextPatient(player.Config) is { } due && player.HasReached(due))
        {
            hospital.Patients.Add(new(hospital.Patients.Count, player.Random.GetItems(sicknesses, 1)));
            hospital.LastPatient = due;
        }

        // Nobody waits outside a full house: the next one sets out only when there is room.
        if (hospital.NextPatient(player.Config) is null)
        {
            hospital.LastPatient = player.Now;
        }
    }

    private static void BuyBed(Player player, BedIdRequestData request)
    {
        var row = player.Config.HospitalBeds.Known(request.BedId);
        // Open is evaluated before PayForPlace runs, so the feature is checked and free beds are
        // added before any charge.
        player.PayForPlace(Open(player).Bed(row.Id) is not null, row.UnlockedByQuestId, row.PriceHC);
        player.AddBed(row.Id);
    }

    private static void BuyBooster(Player player, BuyHospitalBoosterRequestData request)
    {
        var hospital = Open(player);
        var row = player.Config.HospitalBooster.Known(request.BoosterId);
        var booster = hospital.Booster(row.Id);
        // A booster that still has uses cannot be bought again, and one that is not listed fails
        // the same pattern.
        Refuse.If(booster is not { UsesLeft: 0 } || row.NeededHealerLevel > hospital.HealerLevel, Errors.NotAvailable);
        player.Wallet.Pay(row.Currency, row.Price);
        booster.UsesLeft = row.Uses;
    }

    private static TreatmentResponseData Assign(Player player, AssignPatientRequestData request)
    {
        var hospital = Open(player);
        // The id is an index into the line; one out of range gives null and is refused.
        var patient = hospital.Patients.ElementAtOrDefault(request.PatientId) ?? throw new Refusal(Errors.UnknownId);
        Refuse.If(Bed(hospital, request.BedId).Occupied, "bed_is_taken");
        Replace(hospital, new(request.BedId) { Occupied = true, Sickness = patient.Sickness });
        // With 0, 1 and 2 waiting, taking 1 turns the old 2 into 1, so the next request must use
        // the numbers in this answer.
        hospital.Patients = Numbered(hospital.Patients.Except([patient]));
        return hospital;
    }

    private static TreatmentResponseData StartTreatment(Player player, StartTreatmentRequestData request)
    {
        var hospital = Open(player);
        var bed = Bed(hospital, request.BedId);
        // Just the first sickness in the bed's list can be treated, and the request has to name
        // it.
        Refuse.Unless(bed is { Treatment: null, Sickness: [var next, ..] } && next == request.Sickness, "no_patient_waits");
        var sickness = player.Config.Sickness[request.Sickness];
        player.Medicine.Take(sickness.NeededMedicineId, sickness.NeededMedicineAmount);

        // Each booster with uses left spends one on this treatment. Their ids are stored with the
        // bed, so the reward later depends on these and not on those active at the end.
        var active = hospital.Boosters.FindAll(booster => booster.UsesLeft > 0);
        active.ForEach(booster => booster.UsesLeft--);
        int[] boosters = [.. active.Select(booster => booster.Id)];
        var end = player.Now + player.Config.DurationOf(sickness.Id, boosters);
        Replace(hospital, bed with { Treatment = sickness.Id, Boosters = boosters, End = end });
        return hospital;
    }

    private static TreatmentResponseData EndTreatment(Player player, BedIdRequestData request)
    {
        var hospital = Open(player);
        var bed = Bed(hospital, request.BedId);
        Refuse.If(bed.Treatment is null, "no_treatment_runs");
        Refuse.Unless(player.HasReached(bed.End), Errors.NotReadyYet);

        var reward = player.Config.RewardOf(bed.Treatment.Value, bed.Boosters);
        Replace(hospital, new(bed.Id));
        player.Wallet.Add(CurrencyIds.Money, reward.Coins);
        player.AddExperience(reward.Experience);
        player.Count(Deed.Patients);
        Teach(player, hospital, reward.HealerExperience);
        // Rolls only if no meal is pending, so an open one is not overwritten.
        hospital.Feeding ??= RollMeal(player);
        return hospital;
    }

    private static TreatmentResponseData Feed(Player player)
    {
        var hospital = Open(player);
        var meal = hospital.Feeding ?? throw new Refusal("healer_not_hungry");
        player.Stock.Take(meal.ProductId, meal.Amount);
        hospital.Feeding = null;
        Teach(player, hospital, meal.HealerXp);
        return hospital;
    }

    /// <summary>
    /// One gain can bring several levels: with 40 points at level 1, and 10 and then 25 needed, 30
    /// and then 5 remain and the healer is at level 3. At the top level the points keep adding up.
    /// </summary>
    private static void Teach(Player player, TreatmentResponseData hospital, int experience)
    {
        var levels = player.Config.HealerLevels;
        hospital.HealerExperience += experience;
        while (levels.ContainsKey(hospital.HealerLevel + 1) && hospital.HealerExperience >= levels[hospital.HealerLevel].LevelUpXP)
        {
            hospital.HealerExperience -= levels[hospital.HealerLevel++].LevelUpXP;
        }

        // A new level may unlock herbs and medicine, which are put into the stock here.
        player.EquipHealer();
    }

    /// <summary>A meal is what a whole garden grows of one plant in the tuned number of minutes.</summary>
    private static HealerFeedingData? RollMeal(Player player)
    {
        var config = player.Config;
        int[] plants = [.. config.Products.Keys.Where(player.MayGrow)];
        // Next(100) gives 0 to 99, so a chance of 0 never brings a meal, and 100 does whenever a
        // plant can be grown.
        if (plants is [] || player.Random.Next(100) >= config.HospitalFeedingChance)
        {
            return null;
        }

        var plant = plants[player.Random.Next(plants.Length)];
        // How often one field could be harvested in that time: 60 minutes at 1200 seconds a
        // harvest make 3, which is then multiplied by the number of fields. Fractions are cut, and
        // the amount is kept from 1 to 30.
        var harvests = TimeSpan.FromMinutes(config.HospitalFeedingTimeValue).TotalSeconds / player.ResearchInfo(plant).Duration;
        return new(plant, (int)Math.Clamp(harvests * GardenRules.FieldCount, 1, LargestMeal), config.HospitalFeedingHealerXp);
    }

    private static BedData Bed(TreatmentResponseData hospital, int id) => hospital.Bed(id) ?? throw new Refusal(Errors.NotAvailable);

    /// <summary>
    /// The bed must be in the list, or the index is -1 and the write throws.
    /// </summary>
    private static void Replace(TreatmentResponseData hospital, BedData bed) =>
        hospital.Beds[hospital.Beds.FindIndex(other => other.Id == bed.Id)] = bed;

    private static List<PatientData> Numbered(IEnumerable<PatientData> line) =>
        [.. line.Select((patient, place) => patient with { PatientId = place })];
}
