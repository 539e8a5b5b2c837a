/*
 * Follows a player's record between device and server: creation and return, credentials, clock
 * differences, purchases, the research cache, notifications and time spent away. The tests start
 * from a loaded BackendHost, change something on the device or directly on the server, and then
 * restart or let time pass. What counts afterwards is read from host.Sent, host.Heard, the
 * module's own state and the server's player. Changes made through OnServer bypass the device,
 * which learns of them by a restart or a poll.
 */
using Fernhollow.Game.Attractions.ProductResearch;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core;
using Fernhollow.Server.Core;
using static Fernhollow.Game.Tests.Core.Backend.BackendHost;

namespace Fernhollow.Game.Tests.Core.Backend;

public sealed class PlayerRecordTests
{
    /// <summary>
    /// Looked up at each use, because a restart puts a new module in place of the old one.
    /// </summary>
    private static BackendCoreModule Module => BackendCoreModule.Module;

    [Fact]
    public void A_new_player_is_created_once_and_comes_back_with_blobs_and_settings()
    {
        using var host = new BackendHost();
        var id = Module.ActualUser.Id;
        // The order matters: the player is created before it is loaded, and the research info
        // comes last. The second start below does without creation, the full config and that info.
        Assert.Equal(
            ["api/config", "api/user/create", "api/user/load", "api/research/overview", "api/achievement/overview", "api/research/info"],
            host.Sent);
        Assert.Equal(1, Module.SubModulesReady());
        Assert.False(Application.Settings.Has(Credentials.PassphraseKey));

        // Changed settings are marked by hand through SettingsChanged, whereas save data is handed
        // over by a call. The volume does not come back as it was set: -20 is read as 0.1 after
        // the restart.
        Module.SetSaveData("Note", new Item { Amount = 5 });
        (Module.ActualUser.Settings.SoundVolume, Module.ActualUser.SettingsChanged) = (-20, true);
        Module.Save();
        host.Settle();
        host.Restart();

        Assert.Equal(["api/config/version", "api/user/load", "api/research/overview", "api/achievement/overview"], host.Sent);
        Assert.Equal(
            (id, 5, 0.1f),
            (Module.ActualUser.Id, Module.GetSavedData<Item>("Note")?.Amount, Module.ActualUser.Settings.SoundVolume));
        // Reading the note as the wrong type logs an error and gives false instead of throwing, so
        // the error has to be allowed first.
        host.AllowErrors("Problem with Note");
        Assert.False(Module.TryToGetSaveData<int[]>("Note", out _));
    }

    [Fact]
    public void A_player_is_known_by_what_lies_beside_the_passphrase_however_old_the_settings_are()
    {
        using var host = new BackendHost();
        var id = Module.ActualUser.Id;

        // An older version kept the id in the settings alone.
        Application.ProtectedStorage.Delete(Credentials.PlayerIdKey);
        // This start finds the id in the settings and has to copy it to the protected storage,
        // since the settings are wiped before the next one.
        host.Restart();
        Application.Settings.DeleteAll();
        host.Restart();
        Assert.Equal(id, Module.ActualUser.Id);

        // When the two places disagree, the protected storage wins and the settings are put right.
        Application.Settings.Set(Credentials.PlayerIdKey, "another");
        host.Restart();
        Assert.Equal((id, id), (Module.ActualUser.Id, Application.Settings.GetString(Credentials.PlayerIdKey)));
    }

    [Fact]
    public void A_passphrase_whose_player_is_forgotten_is_not_given_up_unasked()
    {
        using var host = new BackendHost();
        var passphrase = Credentials.Passphrase;
        // With both copies of the id gone, just the passphrase is left. The start has to end in an
        // error, for creating a new player would replace the passphrase and with it the way back
        // to the old account.
        Application.ProtectedStorage.Delete(Credentials.PlayerIdKey);
        Application.Settings.DeleteAll();
        host.Restart();

        Assert.Equal(["error invalid_credentials"], host.Heard);
        Assert.Equal(passphrase, Credentials.Passphrase);
    }

    /// <summary>
    /// The limit lies between 179 and 181 seconds and holds in both directions.
    /// </summary>
    [Theory]
    [InlineData(179, true)]
    [InlineData(181, false)]
    [InlineData(-181, false)]
    public void A_clock_that_is_far_off_stops_the_load(int serverAhead, bool loads)
    {
        using var host = new BackendHost(serverAhead);

        Assert.Equal(loads, Module.IsLoaded);
        Assert.Equal(loads ? [] : ["reload wrong_time"], host.Heard);
        // The offset is server time minus device time, and it is set even when the load is
        // refused.
        Assert.Equal(serverAhead, FernDateTime.Offset.TotalSeconds, tolerance: 0.1);
    }

    [Fact]
    public void Overlapping_requests_are_each_booked_with_their_own_values()
    {
        using var host = new BackendHost();
        // Granted behind the device's back, so the restart is needed before the module knows of
        // the money, the seeds and the unlocked feature.
        host.OnServer(player => player.Grant(new(RewardType.Currency, CurrencyIds.Premium, 1000), new(RewardType.Seeds, 1, 1000)));
        host.OnServer(player => player.Unlock(FeatureType.Research));
        host.Restart();

        // Nothing waits between these calls, so later ones are made while earlier ones are still
        // under way. If an answer were booked with the values of another request, the device's
        // money would drift from the server's.
        foreach (var offer in host.OnServer(player => player.Config.CurrencyExchange.Values.Take(3)))
        {
            Module.SubModulePlayer.ExchangeCurrency(
                offer.Id, offer.SourceCurrency, offer.Price, offer.TargetCurrency, offer.TargetAmount, offer.Bonus);
        }

        SubModule_Research.Instance.Upgrade(1, CurrencyIds.Premium);
        SubModule_Research.Instance.Upgrade(1, CurrencyIds.Money);
        Module.SubModulePlayer.UpdateName("Ada_1", 0);
        // Made while the first renaming is still open, so it is to have no effect on either side.
        Module.SubModulePlayer.UpdateName("Dropped", 0);
        host.Settle();

        Assert.Empty(host.Heard);
        Assert.Equal(host.OnServer(player => player.User.Money), Module.ActualUser.Money);
        Assert.Equal(("Ada_1", "Ada_1"), (Module.ActualUser.UserName, host.OnServer(player => player.User.UserName)));
        Assert.Equal(host.OnServer(player => player.Data.Research[1][2].Duration), SubModule_Research.Instance.GetProductInfo(1).Duration);
    }

    [Fact]
    public void Broken_answers_neither_lose_the_account_nor_open_a_file()
    {
        using var host = new BackendHost();
        var before = (Credentials.PlayerId, Credentials.Passphrase);
        // All requests get this answer, which claims success but names another user and links to a
        // local file. Neither the credentials nor the opened addresses may follow from it.
        host.Intercept((_, _) => Answer(200, """{"Success":true,"userId":"other","Link":"file:///bin/sh"}"""));

        Module.TransferAccount("code", "Ada");
        Module.ReportContent("conversation", "m1", "EN");
        host.Settle();

        Assert.Equal(before, (Credentials.PlayerId, Credentials.Passphrase));
        Assert.Empty(host.Platform.OpenedUrls);
    }

    [Fact]
    public void A_corrupt_research_cache_is_fetched_again()
    {
        using var host = new BackendHost();
        var file = Path.Combine(Application.DataFolder, "researchconfig.dat");
        var sound = File.ReadAllBytes(file);
        // Makes sure that this is the research cache before it is damaged: compressed, and holding
        // JSON as a string inside JSON.
        Assert.StartsWith("\"{\\\"Info\\\":{\\\"1\\\":", Module.Compressor.Decompress(sound));
        // Forty bytes leave a file that exists but cannot be read to its end, which is a different
        // case from a missing one.
        File.WriteAllBytes(file, sound[..40]);

        host.Restart();

        Assert.Contains(ApiCalls_Research.Info.Path, host.Sent);
        // The cache is written again byte for byte, not merely passed over.
        Assert.Equal(sound, File.ReadAllBytes(file));
    }

    [Fact]
    public void Notifications_reach_their_feature_and_are_acknowledged_unless_the_load_already_showed_them()
    {
        using var host = new BackendHost();
        // The "payment" notification logs an error, which must not keep the gifts behind it from
        // arriving.
        host.AllowErrors("\"payment\"");
        var gifts = new List<int>();
        SubModule_Notification.Instance.OnGiftHouseNotification += gift =>
        {
            gifts.Add(gift.Amount);
            // Acknowledging is left to the handler: the id joins a batch that is sent later.
            SubModule_Notification.Instance.AddNotificationToBatch(gift.Id);
        };
        host.OnServer(player =>
        {
            player.Notify("payment", new BaseNotification());
            // Marked Runtime and already waiting when the device first polls, so it counts as
            // shown by the load and is not raised. Gift 3 carries the same mark but comes later,
            // and is raised.
            player.Notify("gifthouse", new GiftHouseNotification(1) { Runtime = true });
            player.Notify("gifthouse", new GiftHouseNotification(2));
        });
        host.Wait(15);
        Assert.Equal([2], gifts);

        host.OnServer(player =>
        {
            player.Notify("gifthouse", new GiftHouseNotification(3) { Runtime = true });
            player.Notify("general", new BaseNotification { Name = "filedelete" });
        });
        host.Wait(50);

        Assert.Equal([2, 3], gifts);
        // "filedelete" empties the data folder as well as asking for a reload.
        Assert.Equal(["reload filedelete"], host.Heard);
        Assert.Empty(Directory.GetFileSystemEntries(Application.DataFolder));
        Assert.Single(host.OnServer(player => player.Inbox));
    }

    [Fact]
    public void A_notification_whose_receipt_gets_lost_brings_its_goods_once()
    {
        using var host = new BackendHost();
        var gifts = 0;
        SubModule_Notification.Instance.OnGiftHouseNotification += gift =>
        {
            gifts++;
            SubModule_Notification.Instance.AddNotificationToBatch(gift.Id);
        };
        var receipts = ApiCalls_Notification.DeliverNotificationsBatch.Path;
        // While the receipts fail, the gift stays in the server's inbox and can be fetched again.
        // The device has to know it by its id, raise it once and still repeat the receipt, or the
        // inbox would not be empty at the end.
        host.Intercept((path, _) => path == receipts ? Answer(500, "{}") : null);
        host.OnServer(player => player.Notify("gifthouse", new GiftHouseNotification(1)));
        host.Wait(35);
        host.Intercept(null);
        host.Wait(30);

        Assert.Equal(1, gifts);
        Assert.Empty(host.OnServer(player => player.Inbox));
    }

    /// <summary>
    /// Two seconds are too short to be heard. Ten minutes hold twenty rounds of the 30-second
    /// check, yet it fires once, and 15 * 3600 = 54000 seconds also reach the next day.
    /// </summary>
    [Theory]
    [InlineData(2, false, "")]
    [InlineData(600, false, "saved, tick, passed 600")]
    [InlineData(600, true, "saved, tick, passed 600")]
    [InlineData(15 * 3600, false, "saved, tick, passed 54000, new day")]
    public void Sleep_is_made_up_for_like_a_pause_whether_or_not_the_engines_clock_counts_it(int seconds, bool isCounted, string heard)
    {
        using var host = new BackendHost();
        Module.OnSaving += () => host.Heard.Add("saved");
        Module.AddTimeCheck(() => host.Heard.Add("tick"), 30, repeat: true);
        Module.OnTimePassed += passed => host.Heard.Add($"passed {passed}");
        Module.OnNewDay += () => host.Heard.Add("new day");

        if (isCounted)
        {
            host.Step(TimeSpan.FromSeconds(seconds));
        }
        else
        {
            host.Clock.Jump(TimeSpan.FromSeconds(seconds));
        }

        host.Wait(5);

        Assert.Equal(heard, string.Join(", ", host.Heard));
    }

    /// <summary>
    /// After 366 days the year event takes the place of the tick, the passed time and the new day;
    /// saving still comes first.
    /// </summary>
    [Theory]
    [InlineData(600, "saved, tick, passed 600")]
    [InlineData(15 * 3600, "saved, tick, passed 54000, new day")]
    [InlineData(366 * 86400, "saved, year")]
    public void A_pause_is_made_up_for_at_once(int seconds, string heard)
    {
        using var host = new BackendHost();
        Module.OnSaving += () => host.Heard.Add("saved");
        Module.AddTimeCheck(() => host.Heard.Add("tick"), 30, repeat: true);
        Module.OnTimePassed += passed => host.Heard.Add($"passed {passed}");
        Module.OnNewDay += () => host.Heard.Add("new day");
        Module.OnOneYearPassed += _ => host.Heard.Add("year");

        host.Host.SetPaused(true);
        host.Step(TimeSpan.FromSeconds(seconds));
        host.Host.SetPaused(false);
        host.Wait(5);

        Assert.Equal(heard, string.Join(", ", host.Heard));
    }

    [Fact]
    public void Short_pauses_add_up()
    {
        using var host = new BackendHost();
        var made = 0;
        Module.OnTimePassed += passed => made += passed;
        for (var pause = 0; pause < 4; pause++)
        {
            host.Host.SetPaused(true);
            host.Step(TimeSpan.FromSeconds(2.5));
            host.Host.SetPaused(false);
            host.Wait(5);
        }

        // 4 * 2.5 = 10. The event carries whole seconds, so dropping the half of each pause would
        // give 8; the rest has to be carried over. The waits between the pauses are not counted.
        Assert.Equal(10, made);
    }
}
