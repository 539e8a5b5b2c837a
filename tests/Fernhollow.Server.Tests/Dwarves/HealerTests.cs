/*
 * Covers the dwarf healer from herb to cure, and the chain of dwarven favours. Herbs are grown in
 * a garden of their own, brewed into medicine in slots, and spent on treating patients in beds,
 * which raises the healer's experience. The constructor opens the needed features and gives money,
 * so that refusals in the tests come from the rule under test. Time passes only when a test
 * advances the server's clock.
 */
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Services;
using Fernhollow.Server.Dwarves;
using Fernhollow.Server.Garden;
using static Fernhollow.Model.Dwarves.ApiCalls_DwarfHealer;

namespace Fernhollow.Server.Tests.Dwarves;

public sealed class HealerTests : IDisposable
{
    /// <summary>
    /// Herbs, medicines and illnesses are numbered separately, so equal numbers here do not mean
    /// the same thing.
    /// </summary>
    private const int Aloe = 1, Chamomile = 2, Mandrake = 10, Salve = 1, Bump = 1;

    private readonly TestServer _test = new();
    private readonly ProtocolClient _ada;

    public HealerTests()
    {
        _ada = _test.NewPlayer("Ada", FeatureType.Pharmacy, FeatureType.DwarfHealer, FeatureType.DwarvenFavour);
        _ada.Arrange(player => player.Wallet.Add(CurrencyIds.Money, 100_000));
        _ada.Call(HospitalOverview);
    }

    public void Dispose() => _test.Dispose();

    [Fact]
    public void The_herb_garden_yields_only_ripe_and_known_herbs_and_is_no_normal_garden()
    {
        Assert.Equal("garden_not_owned", _ada.Refused(LoadGarden, None.Value));
        _ada.Call(BuyGarden, new(CurrencyIds.Money));
        Assert.Equal("garden_already_owned", _ada.Refused(BuyGarden, new(CurrencyIds.Money)));
        // The unknown herb and the unripe harvest are passed over without failing the call, so
        // field 0 alone stays planted.
        Apply(new(0, FieldActionType.plant, HerbId: Aloe), new(1, FieldActionType.plant, HerbId: Mandrake));
        Apply([new(0, FieldActionType.harvest)]);
        Assert.Equal([0], _ada.Call(LoadGarden).Fields.Where(field => field.HerbId is not null).Select(field => field.FieldId));
        Assert.Single(_ada.Call(ApiCalls_Garden.GardenAll).Gardens!);
        // Herb 1 and garden product 1 share a number; growing the herb must not count as growing
        // the product.
        Assert.False(_ada.Read(player => player.IsGrowing(Aloe)));

        _test.Clock.Advance(TimeSpan.FromMinutes(30));
        // Both harvests of the same field travel in one batch, and only the first may yield a
        // herb.
        Apply(new(0, FieldActionType.harvest), new(0, FieldActionType.harvest));
        Assert.Equal(1, _ada.Read(player => player.Herbs[Aloe]));
    }

    [Fact]
    public void Brewing_is_refused_without_free_herbs_and_collecting_early_or_twice()
    {
        _ada.Arrange(player =>
        {
            player.Herbs.Add(Aloe, 4);
            player.Herbs.Add(Chamomile, 3);
            // One of three is held back, leaving two free, which is one too few for the salve.
            // Releasing it below is all that lets the brewing start.
            player.Herbs.Reserve(Chamomile, 1);
        });
        Assert.Equal("not_enough_products", _ada.Refused(MedicineProductionStart, new(1, Salve)));
        _ada.Arrange(player => player.Herbs.Release(Chamomile, 1));
        Assert.Equal("not_available", _ada.Refused(MedicineProductionStart, new(2, Salve)));
        Assert.Equal("not_available", _ada.Refused(MedicineProductionBuySlot, new(2)));
        _ada.Call(MedicineProductionStart, new(1, Salve));
        Assert.Equal("slot_in_use", _ada.Refused(MedicineProductionStart, new(1, Salve)));
        Assert.Equal("not_ready_yet", _ada.Refused(MedicineProductionFinish, new(1, Instant: false)));

        _test.Clock.Advance(TimeSpan.FromMinutes(10));
        // Finishing instantly costs nothing once the time has passed.
        Assert.Equal(0, _ada.Call(MedicineProductionFinish, new(1, Instant: true)).Price);
        Assert.Equal("slot_is_idle", _ada.Refused(MedicineProductionFinish, new(1, Instant: false)));
        // The brew has used all four aloe and yielded one salve, in spite of the second attempt to
        // collect.
        Assert.Equal((0, 1), _ada.Read(player => (player.Herbs[Aloe], player.Medicine[Salve])));
    }

    [Fact]
    public void A_treatment_needs_its_medicine_and_its_time_and_pays_once()
    {
        Assert.Equal([0, 1, 2, 3], _ada.Call(AssignPatient, new(1, 2)).Patients.Select(patient => patient.PatientId));
        // Patient 0 is waiting, so the refusal is about the bed and not the patient.
        Assert.Equal("bed_is_taken", _ada.Refused(AssignPatient, new(1, 0)));
        Assert.Equal("not_enough_products", _ada.Refused(StartTreatment, new(1, Bump)));
        _ada.Arrange(player =>
        {
            player.Medicine.Add(Salve, 2);
            // Puts the healer close enough to the next level for this one treatment to reach it,
            // with 5 experience carried over.
            player.Healer.Hospital.HealerExperience = 25;
        });
        _ada.Call(BuyBooster, new(4));
        Assert.Equal("not_available", _ada.Refused(BuyBooster, new(4)));
        _ada.Call(StartTreatment, new(1, Bump));
        // The patient in bed 1 is already under treatment, so a second dose must not be started or
        // paid for.
        Assert.Equal("no_patient_waits", _ada.Refused(StartTreatment, new(1, Bump)));
        Assert.Equal("not_ready_yet", _ada.Refused(EndTreatment, new(1)));
        Assert.Equal("healer_not_hungry", _ada.Refused(FeedHealer, None.Value));

        // The hourglass has halved the ten minutes, and five bring one more patient.
        _test.Clock.Advance(TimeSpan.FromMinutes(5));
        var hospital = _ada.Call(EndTreatment, new(1));
        Assert.Equal((2, 5), (hospital.HealerLevel, hospital.HealerExperience));
        Assert.Equal((5, 4), (hospital.Patients.Count, hospital.Booster(4)!.UsesLeft));
        Assert.Equal("no_treatment_runs", _ada.Refused(EndTreatment, new(1)));
    }

    [Theory]
    [InlineData(1, -1)]
    [InlineData(1, int.MaxValue)]
    [InlineData(8, 1)]
    [InlineData(99, 1)]
    public void Only_what_is_held_can_be_thrown_away(int id, int amount)
    {
        // Any refusal will do here. The balances are checked as well because subtracting -1 from
        // an empty store would leave 1.
        _ada.Refused(DeleteProduct, new(id, amount));
        _ada.Refused(MedicineStorageDelete, new(id, amount));
        Assert.Equal((0, 0), _ada.Read(player => (player.Herbs[Aloe], player.Medicine[Salve])));
    }

    [Theory]
    [InlineData(102)]
    [InlineData(103)]
    [InlineData(104)]
    [InlineData(204)]
    [InlineData(205)]
    [InlineData(305)]
    public void A_favour_whose_need_is_not_met_is_refused(int id)
    {
        _ada.Arrange(player =>
        {
            // Puts the favour in place directly, running and with a day left, so that the refusal
            // can only come from its unmet need.
            var state = player.State<FavourState>();
            (state.CurrentId, state.Since, state.End) = (id, player.Now, player.Now.AddDays(1));
        });
        Assert.Equal("favour_not_fulfilled", _ada.Refused(ApiCalls_DwarvenFavour.CollectFavour, None.Value));
    }

    [Fact]
    public void A_chain_that_runs_out_comes_again_only_after_its_pause()
    {
        Assert.Equal("level_too_low", _ada.Refused(ApiCalls_DwarvenFavour.StartFavour, None.Value));
        _ada.Arrange(player => player.User.Level = 21);
        _ada.Call(ApiCalls_DwarvenFavour.StartFavour);
        var video = new VideoParameter(VideoAdType.dwarvenFavour, null, null, null).Format(SharedSettings.Shipped.AdGameId, _ada.Id);
        Assert.Equal("not_available", _ada.Refused(ApiCalls.AdmobCheat, new(0, null, null, 0, video)));
        _ada.Call(ApiCalls_DwarvenFavour.CollectFavour);
        // Collecting does not let the player start the next favour by hand.
        Assert.Equal("not_available", _ada.Refused(ApiCalls_DwarvenFavour.StartFavour, None.Value));

        _test.Clock.Advance(TimeSpan.FromHours(48));
        // After 48 hours no favour is left to collect, but the pause still holds; 72 hours after
        // collecting, the chain begins again with favour 101.
        Assert.Equal("no_favour_running", _ada.Refused(ApiCalls_DwarvenFavour.CollectFavour, None.Value));
        Assert.Equal("not_ready_yet", _ada.Refused(ApiCalls_DwarvenFavour.StartFavour, None.Value));
        _test.Clock.Advance(TimeSpan.FromHours(24));
        Assert.Equal(101, _ada.Call(ApiCalls_DwarvenFavour.StartFavour).CurrentId);
    }

    /// <summary>
    /// Sends all actions as one batch stamped with the test clock, so that the stamp keeps up with
    /// the server's time after each advance.
    /// </summary>
    private void Apply(params List<HerbFieldAction> actions) =>
        _ada.Call(GardenApply, new(new() { [_test.Clock.GetUtcNow().UtcDateTime] = actions }));
}
