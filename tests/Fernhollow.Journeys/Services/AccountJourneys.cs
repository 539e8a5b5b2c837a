/*
 * Plays the account features through the running game: moving a garden by transfer code, linking
 * it with a portal login, losing the stored keys, and deleting the account. Each test drives one
 * Play that starts after the tutorial, changes the device, the network or the server's players
 * underneath it, and then checks which user id the game ends up with. MoveToDevice changes the
 * profile while the server keeps its players, so an id noted on the first device can be expected
 * on the second. The private helpers start from the settings button, so the game must be in play
 * when they are called.
 */
using System.Net;
using Fernhollow.Engine.Input;
using Fernhollow.Foundation.AccountDeletion;
using Fernhollow.Foundation.Portal;
using Fernhollow.Foundation.Portal.Popups;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Services.Account;
using Fernhollow.Game.Ui.Kit;
using Fernhollow.Model.Services;

namespace Fernhollow.Journeys.Services;

public sealed class AccountJourneys
{
    /// <summary>
    /// PortalFailure goes to AllowErrors in the tests where portal trouble is expected at a start.
    /// Password is also searched for in the written files and the log, so it has to be a text that
    /// would not turn up there by chance.
    /// </summary>
    private const string PortalName = "rosebud", Password = "compost-heap", PortalFailure = "Portal communication error";

    [Theory, BothLayouts]
    public void A_code_moves_the_garden_to_a_device_even_if_that_is_linked_with_the_portal(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var ada = game.User.Id;
        OpenTransfer(game);
        game.Snapshot(nameof(UIAccountTransfer));
        game.ClickText("Transfer_OpenSendAccountButton");
        game.ClickText("Transfer_Back");
        game.ClickText("Transfer_OpenSendAccountButton");
        var code = game.Find<Label>("ReceivedCode").Text;
        // The code changes from one issue to the next, so the node around it is left out of the
        // snapshot.
        game.Snapshot($"{nameof(UIAccountTransfer)}-send", except: game.Find<Label>("ReceivedCode").Parent!);
        // The send page has been opened twice by now; a single call shows that a code still valid
        // is displayed again instead of being requested anew.
        Assert.Single(game.Network.Calls, ApiCalls.GetTransferCode.Path);
        game.ClickText("Transfer_Back");
        // Moves the clock by exactly one lifetime, so the next opening has to fetch another code;
        // the wait of a second leaves time for the answer.
        game.Clock.Advance(GetTransferCodeResponse.Lifetime);
        game.ClickText("Transfer_OpenSendAccountButton");
        game.Wait(1);
        // Arguments are evaluated from left to right: the first is the old code, the second reads
        // the label and assigns it. From here on the variable holds the new code, which the second
        // device types.
        Assert.NotEqual(code, code = game.Find<Label>("ReceivedCode").Text);

        game.MoveToDevice("second", newPlayer: "Bert");
        // Writes a portal login straight into the second device's storage, which makes it a linked
        // device without any registration.
        PortalCredentials.PortalDataSaveToPlayerPrefs(new(PortalName, Password));
        OpenTransfer(game);
        game.ClickText("Transfer_OpenReceiveAccountButton");
        game.Type(game.Find<TextInput>("Transfer_UsernamePlaceholder"), Play.PlayerName);
        // The leading blank and the capitals are deliberate: the transfer below has to succeed
        // although the code is not typed as it was shown.
        game.Type(game.Find<TextInput>("Transfer_TransfercodePlaceholder"), $" {code.ToUpperInvariant()}");
        game.Snapshot($"{nameof(UIAccountTransfer)}-receive", except: game.Find<TextInput>("Transfer_TransfercodePlaceholder"));

        // Her name may be older than the rule that no field takes letters which cannot be drawn.
        game.Server.WithPlayer(ada, player => player.Session.Players.Rename(player, "李小龙"));
        game.Type(game.Find<TextInput>("Transfer_UsernamePlaceholder"), "李小龙");

        // An impatient second click must not cost the passphrase that the first one brings.
        var transfer = game.Find<Button>("Transfer_TransferAccountButton");
        transfer.Click();
        transfer.Click();
        game.WaitForReload();
        Assert.Equal(ada, game.User.Id);
        // The device held a portal login when the transfer began, yet no form request may have
        // gone to the portal.
        Assert.DoesNotContain(ApiCalls_Portal.Form, game.Network.Calls);
        // The log handler has to follow the change of player, or later reports would carry the
        // support key of the player who was replaced.
        Assert.Equal(game.User.SupportKey, GameManager.GameStats.LoggingHandler.SupportKey);
    }

    [Theory, BothLayouts]
    public void A_registered_garden_is_offered_to_a_second_device_and_stays_playable_on_the_first(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var ada = game.User.Id;
        // A display name in front of an address is accepted by general mail parsers such as .NET's
        // MailAddress, but the form has to refuse it. The form stays open after the refusal, so
        // the same object is corrected and submitted below.
        var form = FillInRegistration(game, "Ada <ada@example.org>");
        game.Click(form.RegisterButton);
        game.AssertShows("no valid email address");
        game.Type(form.Email, "ada@example.org");
        game.Snapshot(nameof(PortalRegisterPopup));
        SubmitRegistration(game, form);
        game.AssertShows($"Linked with {PortalName}");

        game.MoveToDevice("second", newPlayer: "Bert");
        game.OpenSettings();
        game.LogInAtPortal(PortalName, Password);
        // Logging in only offers the linked garden; Bert's is replaced after the player has
        // agreed, and the reload then brings Ada's id.
        game.AssertShows("the garden of Ada (level 1)", game.View<PortalBasePopup>());
        game.Snapshot(nameof(PortalBasePopup));
        game.ClickText("Portal_YesButtonText");
        game.WaitForReload();
        Assert.Equal(ada, game.User.Id);

        // No new player is stored for this move, so the start has to find Ada's own player still
        // valid on the first device.
        game.MoveToDevice("");
        Assert.Equal(ada, game.User.Id);
        // Quitting first means that anything written on the way out is searched too. The log
        // messages join the file contents in one sequence, so the password may appear in neither.
        game.Quit();
        var written = Directory.GetFiles(game.Host.Options.ProfileFolder, "*", SearchOption.AllDirectories).Select(File.ReadAllText);
        Assert.DoesNotContain(written.Concat(game.Logged.Select(entry => entry.Message)), text => text.Contains(Password));
    }

    [Fact]
    public void A_start_goes_on_with_the_stored_player_whatever_the_portal_does()
    {
        using var game = Play.AfterTutorial();
        game.AllowErrors(PortalFailure);
        SubmitRegistration(game, FillInRegistration(game, "ada@example.org"));
        (HttpStatusCode Status, string Body, string Title)[] failures =
        [
            (HttpStatusCode.OK, """{"code":102,"error":"No."}""", "LoginInvalidCredentials"),
            (HttpStatusCode.OK, """{"token":"t","token_secret":""}""", "FailedUnknown"),
            (HttpStatusCode.OK, "<html>", "FailedUnknown"),
            (HttpStatusCode.BadGateway, "", "FailedUnknown"),
        ];
        // Each round replaces the portal's form answer and starts again with the login stored by
        // the registration. Only the answer with an error code in a readable body gets the
        // credentials title; a blank token secret, a body that is no JSON and a 502 all end in
        // FailedUnknown.
        foreach (var (status, body, title) in failures)
        {
            game.Network.Answer(ApiCalls_Portal.Form, status, body);
            game.Restart();
            game.AssertShows(title, game.Find<PortalBasePopup>());
        }

        // This response exists at once, but its content has an infinite delay, so the start has to
        // stop waiting by itself. Quit and Launch are used separately here so that the patience of
        // two seconds is set before the next start begins.
        var silence = new LateContent(new StringContent(""), game.Clock, Timeout.InfiniteTimeSpan);
        game.Network.Intercept(ApiCalls_Portal.Form, (_, _) => new HttpResponseMessage { Content = silence });
        game.Quit();
        game.NetworkPatience = TimeSpan.FromSeconds(2);
        game.Launch();
        game.WaitUntil(() => game.IsPlaying, seconds: 60);

        // Restore takes away the silent answer before the refusal is set. Unlike the failed form
        // answers above, a refused Fetch leads to the error screen.
        game.Network.Restore();
        game.Network.Refuse(ApiCalls_Portal.Fetch.Path, "portal_not_linked");
        game.Restart();
        game.Screen<UIError>();

        // Without the cipher key the stored login is of no use, and the next start has to remove
        // it. Fetch is still refused at this point, yet the settings open, and the link is shown
        // from the user's own PortalId.
        Application.ProtectedStorage.Delete(PortalCredentials.CipherKeyName);
        game.Restart();
        Assert.False(Application.Settings.Has(PortalCredentials.PLAYERPREFSKEY));
        game.OpenSettings();
        game.AssertShows($"Linked with {game.User.PortalId}");
    }

    [Fact]
    public void A_link_that_the_server_turns_down_is_explained_and_stores_nothing()
    {
        using var game = Play.AfterTutorial();
        SubmitRegistration(game, FillInRegistration(game, "ada@example.org"));
        game.MoveToDevice("second", newPlayer: "Bert");
        game.OpenSettings();
        // Restore clears the rewrite of the round before, and Rewrite changes just the Result of
        // the server's answer. The text completes a translation key: 401 gives
        // Portal_PortalLoginCredentialsInvalidTitle. Confirming the message leaves the settings
        // open, which the next login needs.
        foreach (var (result, text) in new[] { (401, "CredentialsInvalid"), (410, "AlreadyLinked"), (500, "GenericError") })
        {
            game.Network.Restore();
            game.Network.Rewrite(ApiCalls_Portal.Validate.Path, answer => answer["Result"] = result);
            game.LogInAtPortal(PortalName, Password);
            var message = game.View<PortalBasePopup>();
            game.AssertShows($"Portal_PortalLogin{text}Title".Translate(), message);
            game.ClickText("Portal_OkButtonText", message);
            Assert.Null(PortalCredentials.PortalDataLoadFromPlayerPrefs());
        }

        // Now Validate succeeds and the player agrees, so the failure comes one step later, at
        // Fetch. The login must not have been stored by then.
        game.Network.Restore();
        game.Network.Refuse(ApiCalls_Portal.Fetch.Path, "portal_not_linked");
        game.LogInAtPortal(PortalName, Password);
        game.ClickText("Portal_YesButtonText", game.View<PortalBasePopup>());
        game.DismissError();
        Assert.Null(PortalCredentials.PortalDataLoadFromPlayerPrefs());
    }

    [Fact]
    public void A_linked_device_can_start_afresh_when_its_account_was_deleted_on_another()
    {
        using var game = Play.AfterTutorial();
        game.AllowErrors(PortalFailure);
        var ada = game.User.Id;
        SubmitRegistration(game, FillInRegistration(game, "ada@example.org"));
        game.Quit();
        // The player is deleted while the game is closed, so the device still holds both its
        // stored player and its portal login at the next start.
        game.Server.WithPlayer(ada, player => player.Session.Players.Delete(player));

        game.Launch();

        game.ClickText("Button_NewAccount", game.Screen<UIError>());
        game.WaitForReload();
        Assert.NotEqual(ada, game.User.Id);
    }

    [Fact]
    public void A_server_that_does_not_know_the_player_asks_for_another_profile()
    {
        using var game = Play.AfterTutorial();
        var ada = game.User.Id;
        game.Quit();
        game.Server.WithPlayer(ada, player => player.Session.Players.Delete(player));
        game.Launch();
        var error = game.Screen<UIError>();
        game.AssertShows("account_unknown_here".Translate(), error);
        // The test ends without a player on the server, so the check behind this switch is turned
        // off before the game is disposed.
        game.BooksMustAgree = false;
    }

    [Theory, BothLayouts]
    public void A_device_that_has_lost_its_key_gets_the_linked_garden_back(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var ada = game.User.Id;
        SubmitRegistration(game, FillInRegistration(game, "ada@example.org"));
        game.Quit();
        // Removes the protected entries and leaves the other files, so the device still has a
        // player but can no longer prove who it is.
        Application.ProtectedStorage.DeleteAll();
        game.Launch();
        var error = game.Screen<UIError>();
        game.AssertShows("account_key_lost".Translate(), error);
        game.Snapshot($"{nameof(UIError)}-lost-key");

        // The first login is refused to show that the error screen reports it and stays usable;
        // the second goes through the same screen object.
        game.Network.Refuse(ApiCalls_Portal.Fetch.Path, "portal_not_linked");
        LogIn();
        game.WaitUntil(() => game.Shows("portal_not_linked".Translate(), error));
        game.Network.Restore();
        LogIn();
        game.WaitForReload();
        Assert.Equal(ada, game.User.Id);

        // LogInAtPortal cannot serve here because it starts from the open settings, which a failed
        // start does not reach.
        void LogIn()
        {
            game.ClickText("Portal_LoginButtonText", error);
            var form = game.View<PortalLoginPopup>();
            game.Type(form.Username, PortalName);
            game.Type(form.Password, Password);
            game.Click(form.LoginButton);
        }
    }

    [Theory, BothLayouts]
    public void Deleting_needs_the_tick_and_leaves_nothing_on_server_or_device(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        var ada = game.User.Id;
        var request = OpenDeletion(game);
        Assert.False(game.Find<Button>(button => game.Shows("Delete for good", button), request).IsUsable);
        game.Click<CheckBox>();
        game.Snapshot(nameof(UserAccountDeletionRequestPopup));
        game.Click("Delete for good");
        game.AssertShows("Your account is deleted");
        // Emptying the list here means that any call made during the 200 seconds, or while
        // quitting, is found by the check after Quit.
        game.Network.Calls.Clear();
        game.Wait(200);
        game.Snapshot(nameof(UserAccountDeletionSuccessPopup));
        Assert.Empty(Directory.GetFileSystemEntries(Application.DataFolder));

        game.BooksMustAgree = false;
        // The folder is checked again after quitting, because a save on exit would bring the
        // deleted player back to the device.
        game.Quit();
        Assert.Empty(game.Network.Calls);
        Assert.Empty(Directory.GetFileSystemEntries(Application.DataFolder));
        Assert.Null(game.Server.Transact(session => session.Players.Find(ada)));
        game.Start();
        Assert.NotEqual(ada, game.User.Id);
    }

    [Theory, BothLayouts]
    public void A_refused_deletion_keeps_the_player_on_the_device(bool landscape)
    {
        using var game = Play.AfterTutorial(landscape: landscape);
        game.Network.Refuse(ApiCalls.DeleteUser.Path, "not_available");
        OpenDeletion(game);
        game.Click<CheckBox>();
        game.Click("Delete for good");
        game.AssertShows("could not be deleted");
        game.Wait(1);
        game.Snapshot(nameof(UserAccountDeletionErrorPopup));
        // The name after a restart shows that the refusal left the stored player in place.
        game.Restart();
        Assert.Equal(Play.PlayerName, game.User.UserName);
    }

    [Fact]
    public void A_deletion_whose_answer_is_lost_leaves_a_device_that_can_start_afresh()
    {
        using var game = Play.AfterTutorial();
        var ada = game.User.Id;
        // The server is asked first, so the deletion really happens, and the exception then hides
        // its success from the game. An unsuccessful answer is passed on unchanged.
        game.Network.Intercept(ApiCalls.DeleteUser.Path, (_, askServer) =>
        {
            var answer = askServer();
            return answer.IsSuccessStatusCode ? throw new HttpRequestException("Dropped") : answer;
        });
        OpenDeletion(game);
        game.Click<CheckBox>();
        game.Click("Delete for good");
        game.ClickText("Button_NewAccount", game.Screen<UIError>(seconds: 10));
        game.WaitForReload();
        Assert.NotEqual(ada, game.User.Id);
    }

    private static void OpenTransfer(Play game)
    {
        game.OpenSettings();
        game.ClickSetting("Settings_TransferAccount".Translate());
        game.Screen<UIAccountTransfer>();
    }

    private static UserAccountDeletionRequestPopup OpenDeletion(Play game)
    {
        game.OpenSettings();
        game.ClickSetting("Delete account");
        return game.View<UserAccountDeletionRequestPopup>();
    }

    /// <summary>
    /// Opens the login popup from the settings, goes on to the registration form and returns it
    /// filled in with the terms ticked, but not sent. The e-mail address may be invalid, since
    /// nothing is submitted here.
    /// </summary>
    private static PortalRegisterPopup FillInRegistration(Play game, string email)
    {
        game.OpenSettings();
        game.ClickSetting("Portal_PortalConnectButtonText".Translate());
        var login = game.View<PortalLoginPopup>();
        game.Snapshot(nameof(PortalLoginPopup));
        game.Click(login.RegisterButton);
        var form = game.View<PortalRegisterPopup>();
        game.Type(form.Username, PortalName);
        // Type without a field writes to whatever has the focus, so these steps also check that
        // Tab leads from the name to the address and on to the password.
        game.PressKey(Key.Tab);
        game.Type(email);
        game.PressKey(Key.Tab);
        game.Type(Password);
        Assert.False(form.RegisterButton.IsUsable);
        game.Click(form.Terms);
        return form;
    }

    /// <summary>
    /// Fits only a registration that is expected to succeed: it waits for the success title and
    /// closes that message, which leaves the settings within reach.
    /// </summary>
    private static void SubmitRegistration(Play game, PortalRegisterPopup form)
    {
        game.Click(form.RegisterButton);
        var message = game.View<PortalBasePopup>();
        game.AssertShows("Portal_PortalConnectionSuccessfullTitle".Translate(), message);
        game.ClickText("Portal_OkButtonText", message);
    }
}
