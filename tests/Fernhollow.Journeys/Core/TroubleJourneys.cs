/*
 * Plays through the ways a session can be interrupted: a lost server, maintenance, a refused call,
 * new configuration, an outdated version, a wrong clock, a ban, a moved account and a very long
 * absence. A journey brings the trouble about through the simulated network, server data or clock,
 * waits for the screen that reports it and checks which buttons it leaves. Where play can resume,
 * the cause is removed or accepted and the reload awaited. Troubles that belong to the launch are
 * set up before game.Launch is called.
 */
using System.Net;
using Fernhollow.Foundation.Cryptography;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Premium.Piggybank;
using Fernhollow.Server.Core;

namespace Fernhollow.Journeys.Core;

public sealed class TroubleJourneys
{
    private const int Carrot = 1;
    /// <summary>
    /// The longest wait, in seconds, for the error screen to appear once the server has stopped
    /// answering.
    /// </summary>
    private const double UntilNextPoll = 45;

    [Theory, BothLayouts]
    public void A_lost_server_leaves_only_support_and_the_game_returns_with_it(bool landscape)
    {
        using var game = Play.AfterTutorial(player => player.Unlock(FeatureType.Piggybank), landscape);
        game.AllowErrors("Failed to Load Notifications");
        game.Work(game.Fields[0]);
        game.WaitUntilRipe();
        // Sends what was done so far while the server still answers, so that what follows is the
        // work at stake in the outage.
        game.SendBatch();
        game.Network.Answer("api/", HttpStatusCode.ServiceUnavailable);
        game.Work(game.Fields[0]);
        PiggybankManager.Instance.AddCoins(1);
        // Taken while the server is already gone. The same pair after the reload shows that
        // neither the harvest nor the added coin was lost.
        var earned = (game.Stock(Carrot), PiggybankManager.Instance.Coins);
        var screen = game.Screen<UIError>(UntilNextPoll);
        Assert.Equal(["Support"], Buttons(game, screen));
        game.Snapshot($"{nameof(UIError)}-offline");
        // While the error stands other screens are refused, and OpenPopup answers with null.
        Assert.Null(GameManager.OpenPopup<UIPiggybankInformation>());

        game.Click("Support");
        var hash = MD5Helper.CalculateHash($"{GameSettings.Current.SupportSalt}EN{game.User.PaymentUserId}11");
        Assert.Equal(
            $"/pages/support/EN/index.php?lang=EN&game=1&username=Ada&user={game.User.PaymentUserId}&server=1&isApp=1&hash={hash}",
            Assert.Single(game.Platform.OpenedUrls).PathAndQuery);
        // The hash is part of the address that was opened, but it must not turn up in the log.
        Assert.DoesNotContain(game.Logged, line => line.Message.Contains(hash));

        game.Network.Restore();
        game.WaitForReload();
        Assert.Equal(earned, (game.Stock(Carrot), PiggybankManager.Instance.Coins));
    }

    [Theory, BothLayouts]
    public void Maintenance_ends_with_a_reload_button_and_costs_no_harvest(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        game.AllowErrors("Failed to Load Notifications");
        game.Work(game.Fields[0]);
        game.WaitUntilRipe();
        game.SendBatch();
        // Maintenance comes as a successful HTTP answer whose body carries the flag, so the status
        // code alone does not reveal it.
        game.Network.Answer("api/", HttpStatusCode.OK, """{"Success":true,"Maintenance":true}""");
        game.Work(game.Fields[0]);
        var carrots = game.Stock(Carrot);
        var screen = game.Screen<UIError>(UntilNextPoll);
        // Gives the game time to ask again; as long as maintenance lasts, no reload button may
        // appear.
        game.Wait(25);
        Assert.Equal(["Support"], Buttons(game, screen));
        game.Snapshot($"{nameof(UIError)}-maintenance");

        game.Network.Restore();
        // The open screen has to notice the end by itself: the same instance changes its text and
        // swaps Support for Reload.
        game.WaitUntil(() => game.Shows("Maintenance_Inactive".Translate()));
        Assert.Equal(["Reload"], Buttons(game, screen));
        game.Click("Reload");
        game.WaitForReload();
        Assert.Equal(carrots, game.Stock(Carrot));
    }

    [Theory, BothLayouts]
    public void A_refusal_is_told_and_play_goes_on(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        game.Network.Refuse("api/user/update/blobs", "request_too_large");
        GameManager.SaveModule.Save();
        game.Screen<UIError>();
        // The refusal was answered already, and lifting it keeps later saves from raising the
        // error again.
        game.Network.Restore();
        game.AssertShows("request_too_large".Translate());
        game.Snapshot(nameof(UIError));
        game.Click("OK");
        game.WaitUntilClosed<UIError>();
        Assert.True(game.IsPlaying);
    }

    [Theory, BothLayouts]
    public void A_newer_configuration_asks_for_a_restart_and_is_then_used(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        // With yields a changed data set, which replaces the server's while the game is running.
        game.Server.Data = game.Server.Data.With("trade/Tuning", json => json["MarketFee"] = 42);
        // Waits up to 305 seconds, since the running game has to find out about the change by
        // itself.
        var screen = game.Screen<UINeedReload>(305);
        Assert.Equal(["Restart"], Buttons(game, screen));
        game.Snapshot(nameof(UINeedReload));
        game.Click("Restart");
        game.WaitForReload();
        Assert.Equal(42, SubModule_Config.Instance.ConfigData.MarketFee);
    }

    [Fact]
    public void A_version_that_is_too_old_leaves_only_the_store()
    {
        using var game = new Play(data: data => data.With("core/Tuning", json => json["MinGameVersion"] = "99.0"));
        game.Launch();
        Assert.Equal(["To the store"], Buttons(game, game.Screen<UINeedReload>()));
        // The button must still be there after ten seconds, and the game must not have gone on
        // loading behind the screen.
        game.Wait(10);
        game.Click("To the store");
        Assert.Equal("/pages/store", Assert.Single(game.Platform.OpenedUrls).AbsolutePath);
        Assert.False(GameManager.Instance.Loaded);
    }

    [Fact]
    public void A_wrong_clock_leaves_only_closing()
    {
        using var game = new Play();
        // Puts the server's time 200 seconds ahead of the device's, measured when the answer is
        // rewritten and not when the journey is set up.
        game.Network.Rewrite("api/user/load", json => json["UtcTime"] = game.Clock.GetUtcNow().UtcDateTime.AddSeconds(200));
        game.Launch();
        Assert.Equal(["Close game"], Buttons(game, game.Screen<UINeedReload>()));
        game.Snapshot($"{nameof(UINeedReload)}-wrong-time");
        game.Click("Close game");
        Assert.True(game.Host.QuitRequested);
    }

    [Theory, BothLayouts]
    public void A_banned_player_sees_the_support_key(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        // Read before quitting, because the refused load below brings no user from which the key
        // could be taken.
        var key = game.User.SupportKey;
        game.Quit();
        game.Network.Refuse("api/user/load", "account_has_been_banned");
        game.Launch();
        Assert.Empty(Buttons(game, game.Screen<UIAccountBanned>()));
        // Even a call that closes all popups must leave the ban on view, so the key is looked for
        // afterwards.
        GameManager.PopUpModule.CloseAllPopups();
        game.Wait(1);
        game.AssertShows($"Your support key: {key}");
        game.Snapshot(nameof(UIAccountBanned));
    }

    [Fact]
    public void A_device_whose_account_moved_away_can_start_a_new_one()
    {
        using var game = Play.AfterTutorial();
        var moved = game.User.Id;
        game.Quit();
        // The setting is stored under the player's id. It and the renewed passphrase are put in
        // place between Quit and Launch, so that the next start meets both.
        Application.Settings.Set("AccountTransfer_" + moved, 1);
        game.OnServer(player => player.Session.Players.RenewPassphrase(player));
        game.Launch();
        game.AssertShows("grows on your other device", game.Screen<UIError>());
        game.Click("New account");
        game.WaitForReload();
        Assert.NotEqual(moved, Credentials.PlayerId);
    }

    [Theory, BothLayouts]
    public void After_a_year_away_the_game_restarts(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        // Half a day over, to show that the text counts whole days: 366.5 becomes 366.
        game.Minimise(TimeSpan.FromDays(366.5));
        game.Screen<UITimeCheat>();
        game.AssertShows("366 days");
        game.Snapshot(nameof(UITimeCheat));
        GameManager.PopUpModule.CloseAllPopups();
        game.Wait(1);
        game.Click("Restart");
        game.WaitForReload();
    }

    /// <summary>
    /// Returns the texts shown on the buttons of a screen, after checking that the screen, or
    /// something inside it, is the first thing hit at Vector2.Zero. A hit on nothing fails as well,
    /// since the null result is not true. A button with two texts would add two entries.
    /// </summary>
    private static List<string> Buttons(Play game, Node screen)
    {
        Assert.True(Scene.HitFirst(Vector2.Zero)?.IsWithin(screen), $"Something covers {screen.Name}.");
        return [.. game.FindAll<Button>(screen).SelectMany(game.ShownTexts)];
    }
}
