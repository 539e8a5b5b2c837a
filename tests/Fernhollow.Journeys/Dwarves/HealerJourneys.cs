/*
 * Plays through the dwarf healer's houses: the herb garden, the pharmacy and the ward with its
 * patients, beds, boosters and herb quests. Journeys arrange the server's player first, with
 * OpenHealerHouses as the common base, then act through the screens and compare the client's
 * Healer module with worked-out numbers. Brewing and curing take hours or minutes, which Minimise
 * or a restart with time away lets pass. WithTwoCures serves the two journeys about celebrations,
 * where the order of cure and level is the point.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Dwarves.Healer.Hospital;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Journeys.Garden;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Quests;
using Fernhollow.Server.Core;
using Fernhollow.Server.Dwarves;
using Fernhollow.Server.Quests;
using static Fernhollow.Journeys.Dwarves.HealerVerbs;

namespace Fernhollow.Journeys.Dwarves;

public sealed class HealerJourneys
{
    /// <summary>
    /// Looked up on each use, so that no journey holds on to a module across a restart.
    /// </summary>
    private static Submodule_DwarfHealer Healer => Submodule_DwarfHealer.Instance;

    [Theory, BothLayouts]
    public void Herbs_are_grown_in_a_garden_of_their_own_which_outlasts_a_restart(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.OpenHealerHouses();
                player.Unlock(FeatureType.Summerrain);
                player.Wallet.Add(CurrencyIds.RainbowCoins, 10);
            },
            landscape);
        // The arrangement above unlocked the feature for the server's player; here the running
        // client is told as well.
        FeatureManager.Instance.AddFeatureUnlock(FeatureType.Summerrain);
        var coins = game.Coins;
        // The aloe's id is also the carrot's, and no herb may end up among the products.
        var carrots = game.Stock(Aloe);
        game.EnterHerbGarden();
        // The first visit opens the garden and costs 20,000 coins.
        Assert.Equal(coins - 20_000, game.Coins);
        game.Work(game.Fields[..3]);
        game.Work(game.Fields[..2]);
        game.BuyStorm("Storm for rainbow coins");
        game.Wait(15);
        var left = game.Fields[0].GetRemainingProductionTime();

        game.Restart();
        game.EnterHerbGarden();
        // Growth has to go on from where it was. A restart may use up as much as a minute, but
        // more time left than before would mean that the crop had begun anew.
        Assert.InRange(game.Fields[0].GetRemainingProductionTime(), left - 60, left);
        game.Restart(away: TimeSpan.FromMinutes(30));
        game.EnterHerbGarden();
        game.Wait(1);
        game.Snapshot("HerbGarden");
        game.Work(game.Fields[..3]);
        game.SendBatch();

        // Three fields bring three aloes, and the carrot stock, which has the same id, stays as it
        // was.
        Assert.Equal((3, carrots), (Healer.HerbAmount(Aloe), game.Stock(Aloe)));
    }

    [Theory, BothLayouts]
    public void Medicine_is_brewed_collected_and_skipped_and_a_full_storage_offers_its_upgrade(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.OpenHealerHouses();
                player.Healer.Hospital.HealerLevel = 2;
                Array.ForEach([Aloe, Chamomile, Mint], herb => player.Herbs.Add(herb, 8));
                player.Medicine.Add(Salve, 5);
            },
            landscape);
        var pharmacy = game.Visit<UIPharmacy>(FeatureType.Pharmacy);
        var gems = game.Premium;
        var first = pharmacy.Entries[0];
        // The fourth slot is locked and has to be bought before a medicine can be chosen for it.
        var bought = pharmacy.Entries[3];
        game.ClickAndSettle(first.StartButton);
        game.ClickAndSettle(bought.Lock.PriceButton);
        game.Click(bought.SelectButton);
        var list = game.Screen<UIMedicineSelection>();
        game.Snapshot(nameof(UIMedicineSelection));
        game.Click<MedicineEntry>(row => row.MedicineId == Tea, list);
        game.WaitUntilClosed<UIMedicineSelection>();
        game.ClickAndSettle(bought.StartButton);
        // Out of eight herbs of each kind the two brews have taken four aloes, eight chamomile and
        // three mint between them.
        Assert.Equal((4, 0, 5), (Healer.HerbAmount(Aloe), Healer.HerbAmount(Chamomile), Healer.HerbAmount(Mint)));
        game.Snapshot(nameof(UIPharmacy));

        // The price falls from four gems to three while the offer is open.
        game.Click(bought.SkipButton);
        var skip = game.Screen<UISkipMedicineProduction>();
        game.Snapshot(nameof(UISkipMedicineProduction));
        // The offer stays open while the time passes, so it must charge the price of the moment of
        // purchase and not the one it opened with.
        game.Minimise(TimeSpan.FromMinutes(7));
        game.ClickAndSettle(skip.BuyButton);
        game.WaitUntilClosed<UISkipMedicineProduction>();
        // Forty gems went for the slot and three for the skip. The tea is already in stock, so
        // skipping also collects it.
        Assert.Equal((1, gems - 40 - 3, false), (Healer.MedicineAmount(Tea), game.Premium, bought.StartButton.Interactable));

        game.Minimise(TimeSpan.FromMinutes(4));
        game.WaitUntil(() => first.StartButton.Active);
        // Five salves fill the storage, so this click collects nothing and leads to the upgrade
        // instead.
        game.Click(first.StartButton);
        game.ClickText("donation_storage", game.Screen<UISimplePopup>());
        game.Click(game.Screen<UIStorageUpgrade>().BuyButton);
        game.WaitUntilClosed<UIStorageUpgrade>();
        // The brew was kept through the upgrade; collecting it now raises the salves from five to
        // six.
        game.ClickAndSettle(first.StartButton);
        Assert.Equal(6, Healer.MedicineAmount(Salve));
    }

    [Theory, BothLayouts]
    public void A_fed_healer_knows_a_new_herb_and_a_boosted_cure_pays_double(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.OpenHealerHouses();
                player.Medicine.Add(Salve, 1);
                player.Stock.Add(1, 12);
                (player.Healer.Hospital.HealerExperience, player.Healer.Hospital.Feeding) = (27, new(1, 12, 5));
            },
            landscape);
        var ward = game.Visit<UIHealerHouse>(FeatureType.DwarfHealer);
        game.Click(ward.BoosterButton);
        var boosters = game.Screen<UIHospitalBooster>();
        game.ClickAndSettle(boosters.Entries[0].PriceButton);
        game.Snapshot(nameof(UIHospitalBooster));
        game.Click("Close", boosters);
        game.WaitUntilClosed<UIHospitalBooster>();
        // The arrangement leaves the healer just below level 2 and the stock with the twelve
        // products that the feeding asks for, so one click is enough to reach it.
        game.ClickAndSettle(ward.DwarfHealer.FeedButton);
        game.AssertShows("Level 2", ward.DwarfHealer.Bar);
        // Level 1 is what makes a herb or medicine known, and the new healer level brings one of
        // each.
        Assert.Equal((1, 1), (Healer.UserHerbs[Mint].Level, Healer.UserMedicine[Tea].Level));
        // Remembered while the patient still waits, to recognise the same dwarf in bed, after the
        // restart and on the way out.
        var skin = ward.Patients[0].SkinId;
        game.Bed(ward, ward.Patients[0], ward.Beds[1]);
        game.ClickAndSettle(ward.Beds[1].Button);
        // The last salve is spent when the treatment starts, and the booster's use is counted then
        // too, not when the patient is cured.
        Assert.Equal((0, 4, false), (Healer.MedicineAmount(Salve), Healer.GetBoosterUsesLeft(1), ward.Beds[1].Button.Interactable));

        game.Restart(away: TimeSpan.FromMinutes(10));
        // Beds count from 0 on the screen but their ids from 1, so Beds[1] has id 2.
        Assert.Equal(skin, DwarfHealerManager.GetDwarfSkinByBedId(2));
        (ward, var coins) = (game.Visit<UIHealerHouse>(FeatureType.DwarfHealer), game.Coins);
        game.ClickAndSettle(ward.Beds[1].Button);
        game.Wait(2.5);
        game.Snapshot("UIHealerHouse-cured");
        // Waited for 2.5 seconds above, so that the cured dwarf is on his feet; the walking
        // animation tells him from the other figures in the ward.
        var leaving = game.Find<DwarfFigure>(dwarf => dwarf.Animation?.Name == SingingDwarfAnimationName.Walk, ward);
        Assert.Same(Wardrobe.OfDwarf(skin), leaving.Outfit);

        // The booster doubles the reward of 550, which makes 1,100 coins on top of those counted
        // just before the click.
        Assert.Equal((coins + (2 * 550), 2, 12), (game.Coins, Healer.HospitalData.HealerLevel, Healer.HospitalData.HealerExperience));
    }

    [Fact]
    public void A_new_level_and_the_cures_that_brought_it_are_celebrated_one_after_another()
    {
        using var game = WithTwoCures(cureOfTheLevel: 1);
        var ward = game.Visit<UIHealerHouse>(FeatureType.DwarfHealer);
        game.ClickAndSettle(ward.Beds[0].Button);
        var levelUp = game.Screen<UILevelUp>();
        // The level screen comes first, and the praise for the cure is held back until it has been
        // closed.
        Assert.Empty(game.FindAll<Congratulation>());
        game.ClickText("Button_LevelUp", levelUp);
        game.WaitUntilClosed<UILevelUp>();

        // The pattern matches a list of exactly one, so two praises at once would not satisfy the
        // wait.
        game.WaitUntil(() => game.FindAll<Congratulation>() is [_]);
        var first = game.Find<Congratulation>();
        game.ClickAndSettle(ward.Beds[1].Button);
        // The second cure must neither replace the praise on show nor add another beside it; its
        // own follows as a new object once the first has gone.
        Assert.Same(first, Assert.Single(game.FindAll<Congratulation>()));
        game.WaitUntil(() => game.FindAll<Congratulation>() is [var second] && second != first);
    }

    [Fact]
    public void The_praise_for_one_cure_gives_way_to_the_level_that_the_next_one_brings()
    {
        using var game = WithTwoCures(cureOfTheLevel: 2);
        var ward = game.Visit<UIHealerHouse>(FeatureType.DwarfHealer);
        game.ClickAndSettle(ward.Beds[0].Button);
        // The praise must already be visible before the next cure, or there would be nothing for
        // the level to displace.
        game.WaitUntil(() => game.FindAll<Congratulation>() is [_]);
        game.ClickAndSettle(ward.Beds[1].Button);

        var levelUp = game.Screen<UILevelUp>();
        game.Wait(1);
        // After a second the level screen stands alone; closing it lets a praise appear again.
        Assert.Empty(game.FindAll<Congratulation>());
        game.ClickText("Button_LevelUp", levelUp);
        game.WaitUntil(() => game.FindAll<Congratulation>() is [_]);
    }

    [Theory, BothLayouts]
    public void Patients_bedded_in_quick_succession_are_the_ones_that_were_clicked_and_new_ones_follow(bool landscape)
    {
        using var game = Play.AfterTutorial(
            player =>
            {
                player.OpenHealerHouses();
                player.Medicine.Add(Tea, 2);
                var hospital = player.Healer.Hospital;
                (hospital.HealerLevel, hospital.HealerExperience, hospital.Feeding) = (9, 500, new(4, 20, 5));
                // Patient number n, counted from 0, has sickness n + 1, so a bed's sickness tells
                // who was put into it.
                hospital.Patients = [.. Enumerable.Range(0, 5).Select(place => new PatientData(place, [place + 1]))];
                // This cure lasts longer than the five minutes that pass further down, so the
                // third bed stays taken throughout.
                hospital.Beds.Add(new(3) { Occupied = true, Sickness = [7], Treatment = 7, End = player.Now.AddMinutes(20) });
                hospital.Boosters.ForEach(booster => booster.UsesLeft = 3);
            },
            landscape);
        var ward = game.Visit<UIHealerHouse>(FeatureType.DwarfHealer);
        game.Wait(12);
        game.Snapshot(nameof(UIHealerHouse));
        game.ClickAt(ward.Patients[2].Bubble.WorldCenter);
        // While a patient is being placed, the boosters and the other patients cannot be used.
        Assert.False(ward.BoosterButton.Interactable || game.CanClick(ward.Patients[0]));
        game.Snapshot("UIHealerHouse-placing");
        // A second click on the same patient ends the placing, which frees the others for the
        // steps below.
        game.Click(ward.Patients[2]);

        game.Bed(ward, ward.Patients[1], ward.Beds[0]);
        game.Bed(ward, ward.Patients[3], ward.Beds[1]);
        // The first patient bedded leaves the queue, so the others move up: from sicknesses 1 to
        // 5, taking index 1 removes 2, and index 3 of the remaining 1, 3, 4, 5 is 5.
        Assert.Equal([2, 5], ward.Beds[..2].Select(bed => bed.Data!.Sickness[0]));
        Assert.Equal([true, false], ward.Beds[..2].Select(bed => bed.Bubble.IsCovered));
        game.Click(ward.Beds[1].Button);
        // The name is taken from the configuration by way of the sickness, so the expected message
        // follows the data if the medicine is renamed.
        var lacking = ConfigManager.Config.Medicine[ConfigManager.Config.Sickness[5].NeededMedicineId];
        game.AssertShows("healer_no_medicine".TranslateFormatted(lacking.TranslatedName));
        // Both free beds were just filled and the third was arranged as occupied, so no bed is
        // left for this patient.
        game.Click(ward.Patients[0]);
        game.AssertShows("healer_no_free_bed".Translate());
        game.ClickAndSettle(ward.Beds[4].Lock.PriceButton);
        Assert.NotNull(ward.Beds[4].Data);

        game.Minimise(TimeSpan.FromMinutes(5));
        // Two of five patients were bedded, which leaves three; a fourth means that a new one has
        // arrived.
        game.WaitUntil(() => ward.Patients.Count == 4);
        game.Snapshot("UIHealerHouse-full");
    }

    [Fact]
    public void A_locked_bed_leads_to_the_quest_that_frees_it()
    {
        using var game = Play.AfterTutorial(player =>
        {
            player.OpenHealerHouses();
            player.Herbs.Add(Chamomile, 15);
            player.Medicine.Add(Salve, 1);
            // Starting the line comes first, and its current quest is then set to 6903, the one
            // that the bed's lock points to.
            player.StartSpecialLine(SpecialQuestType.Herb, player.Config.HerbQuests[6903].QuestLine).QuestId = 6903;
        });
        var ward = game.Visit<UIHealerHouse>(FeatureType.DwarfHealer);
        game.Click(ward.Beds[2].Lock.QuestButton);
        var quest = game.Screen<UISpecialQuestDetail>();
        game.Snapshot("HerbQuest");
        game.ClickText("Quest_SolveButton", quest);

        // The lock has to vanish from the open ward without another visit.
        game.WaitUntil(() => !ward.Beds[2].Lock.Active);
        // Solving the quest takes all fifteen chamomile and the salve, exactly what was arranged.
        Assert.Equal((0, 0), (Healer.HerbAmount(Chamomile), Healer.MedicineAmount(Salve)));
    }

    /// <summary>
    /// Arranges two finished cures and just enough experience for the chosen one to bring the
    /// level. If the level needs 1,000 and a cure gives 50, cureOfTheLevel 1 starts at 999 and the
    /// first cure passes it; 2 starts at 949, the first reaches 999 and the second passes it. This
    /// needs a reward of at least one point.
    /// </summary>
    private static Play WithTwoCures(int cureOfTheLevel) => Play.AfterTutorial(player =>
    {
        player.OpenHealerHouses();
        player.User.Experience = player.Config.Levels[player.User.Level].NeededXp - 1
            - ((cureOfTheLevel - 1) * player.Config.RewardOf(1, []).Experience);
        // The beds that came with the houses are removed first, since the new ones use ids 1 and
        // 2. Their cures end at the present moment, so both can be collected as soon as the ward
        // opens.
        player.Healer.Hospital.Beds.Clear();
        player.Healer.Hospital.Beds.AddRange(
            from id in new[] { 1, 2 } select new BedData(id) { Occupied = true, Sickness = [1], Treatment = 1, End = player.Now });
    });
}
