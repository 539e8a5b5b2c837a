/*
 * Pins down how the backend's request queue deals with answers, failures, pauses and quitting.
 * Most tests replace the answers of some paths through the host's interceptor, post requests, let
 * the host settle or wait, and compare Heard and Sent. PostTwo supplies the usual pair: the first
 * request meets the trouble, and the second shows whether the queue goes on. Heard mixes the
 * backend's events with the requests' own callbacks, so its order tells which came first.
 */
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using static Fernhollow.Game.Tests.Core.Backend.BackendHost;

namespace Fernhollow.Game.Tests.Core.Backend;

public sealed class RequestQueueTests : IDisposable
{
    private static readonly string RewardPath = ApiCalls_Player.Reward.Path;

    /// <summary>
    /// xUnit makes a new instance of the class for each case, so a case has its own server and an
    /// already loaded backend.
    /// </summary>
    private readonly BackendHost _host = new();

    public void Dispose() => _host.Dispose();

    /// <summary>
    /// The number is how often the first request is sent: an unreadable answer with status 200 or
    /// an empty 404 is tried four times, the others once. Critical errors and a ban go to the event
    /// alone, and the first callback stays silent. Where the backend goes offline, the second
    /// request fails as well without an answer of its own. A 200 with "Success":false still counts
    /// as ok.
    /// </summary>
    [Theory]
    [InlineData(404, """{"Error":"not_enough_money"}""", 1, "error not_enough_money, first not_enough_money, second ok")]
    [InlineData(403, """{"Error":"account_has_been_banned"}""", 1, "banned, second ok")]
    [InlineData(404, """{"Error":"popup_not_found"}""", 1, "first popup_not_found, second ok")]
    [InlineData(409, "<html>", 1, "critical parsing_error_base_response, second ok")]
    [InlineData(500, """{"Error":"server_error"}""", 1, "critical server_error, second ok")]
    [InlineData(500, """{"Error":"invalid_credentials"}""", 1, "critical invalid_credentials, second ok")]
    [InlineData(502, "<html>", 1, "offline, first Fail, second Offline")]
    [InlineData(200, """{"Maintenance":true}""", 1, "first Maintenance, second Maintenance, maintenance")]
    [InlineData(200, """{"Success":false}""", 1, "first ok, second ok")]
    [InlineData(200, "<html>", 4, "offline, first parsing_error_base_response, second Offline")]
    [InlineData(200, """{"status":"ok"}""", 4, "offline, first parsing_error_base_response, second Offline")]
    [InlineData(404, "", 4, "error empty_response, first empty_response, second ok")]
    [InlineData(400, "{}", 1, "error empty_response, first empty_response, second ok")]
    public void An_answer_decides_who_hears_what(int status, string body, int sends, string heard)
    {
        _host.Intercept((path, _) => path == RewardPath ? Answer(status, body) : null);

        PostTwo();
        _host.Settle();

        Assert.Equal(heard, string.Join(", ", _host.Heard));
        Assert.Equal(sends, _host.Sent.Count(RewardPath.Equals));
        Assert.False(BackendCoreModule.Module.IsPending(ApiCalls_Player.Reward));
    }

    /// <summary>
    /// Both answers are critical for a posted request, as the cases above show. Here 35 seconds
    /// take in two polls, and neither is heard.
    /// </summary>
    [Theory]
    [InlineData(500, """{"Error":"server_error"}""")]
    [InlineData(409, "<html>")]
    public void A_poll_of_a_running_game_fails_quietly(int status, string body)
    {
        var poll = ApiCalls_Notification.LoadNotifications.Path;
        _host.Intercept((path, _) => path == poll ? Answer(status, body) : null);

        _host.Wait(35);

        Assert.Equal(2, _host.Sent.Count(poll.Equals));
        Assert.Empty(_host.Heard);
    }

    [Fact]
    public void A_failed_version_check_matters_only_to_the_start()
    {
        _host.Intercept((path, _) => path == ApiCalls_Config.ConfigVersion ? Answer(500, "{}") : null);

        SubModule_Config.Instance.CheckConfigVersion();
        _host.Settle();
        Assert.Empty(_host.Heard);

        // The same failed answer that was passed over in the running game is critical during a
        // start.
        _host.Restart();
        Assert.Equal(["critical server_error"], _host.Heard);
    }

    [Fact]
    public void A_start_with_a_wrong_key_names_it_whatever_the_device_has_stored()
    {
        // The three starts find the stored player, then a deleted save game, then deleted
        // preferences too. The last one gets as far as creating a user, and all have to name the
        // same error.
        _host.Intercept((_, _) => Answer(401, """{"Error":"invalid_api_key"}"""));
        _host.Restart();
        BackendCoreModule.Module.DeleteSaveGame(deletePlayerPrefs: false);
        _host.Restart();
        BackendCoreModule.Module.DeleteSaveGame(deletePlayerPrefs: true);
        _host.Restart();

        Assert.Contains(ApiCalls.CreateUser, _host.Sent);
        Assert.Equal(["error invalid_api_key"], _host.Heard.Distinct());

        // What somebody else's server says has no text here.
        _host.Heard.Clear();
        _host.Intercept((_, _) => Answer(401, """{"error":"Unauthorized"}"""));
        var module = BackendCoreModule.Module;
        module.AddGetRequest(module.BaseUrl + ApiCalls.CreateUser, _ => { }, null);
        _host.Settle();
        Assert.Equal(["error empty_response"], _host.Heard);
    }

    [Fact]
    public void A_request_whose_answers_get_lost_is_retried_and_booked_once()
    {
        var lost = 0;
        // The server is called first, so it handles the request although its answer never arrives.
        // After three lost answers the fourth try gives null and goes on to the server once more:
        // four sends, five handlings, one reward.
        _host.Intercept((path, server) => path == RewardPath && server() is not null && lost++ < 3
            ? new TaskCompletionSource<HttpResponseMessage>().Task
            : null);

        BackendCoreModule.Module.Post(ApiCalls_Player.Reward, new(1), _ => _host.Heard.Add("ok"), _host.Heard.Add);
        _host.Settle();

        Assert.Equal(["ok"], _host.Heard);
        Assert.Equal(4, _host.Sent.Count(RewardPath.Equals));
        Assert.Equal([1], _host.OnServer(player => player.User.Rewards));
    }

    [Fact]
    public void What_is_saved_as_the_window_is_minimised_arrives_though_the_first_try_is_lost()
    {
        var blobs = ApiCalls_Player.UpdateBlobs.Path;
        // Sent already includes the current request, so a count of 1 picks out the first try,
        // which never reaches the server. The retry has to happen while the game is paused.
        _host.Intercept((path, _) => path == blobs && _host.Sent.Count(blobs.Equals) == 1 ? Answer(200, "<html>") : null);
        BackendCoreModule.Module.SetSaveData("Note", new Item { Amount = 5 });

        _host.Host.SetPaused(true);
        _host.Wait(5);

        Assert.Contains("Note", _host.OnServer(player => player.Blobs.Keys));
    }

    /// <summary>
    /// 25 seconds have room for two looks at ten-second intervals. The 503 case counts four sends
    /// in that time, the maintenance case two.
    /// </summary>
    [Theory]
    [InlineData(503, "{}", 4, "online")]
    [InlineData(200, """{"Success":true,"Maintenance":true}""", 2, "open")]
    public void The_server_is_looked_for_every_ten_seconds_until_it_is_back(int status, string body, int asked, string recovery)
    {
        _host.Intercept((_, _) => Answer(status, body));
        PostTwo();
        _host.Wait(25);
        Assert.Equal(asked, _host.Sent.Count(ApiCalls.Alive.Equals));
        Assert.DoesNotContain(recovery, _host.Heard);

        _host.Intercept(null);
        _host.Wait(30);
        PostTwo();
        _host.Settle();

        Assert.Equal([recovery, "first ok", "second ok"], _host.Heard[^3..]);
        // One more look is enough: once the server has answered, the looking stops, though 30
        // seconds went by.
        Assert.Equal(asked + 1, _host.Sent.Count(ApiCalls.Alive.Equals));
    }

    [Fact]
    public void Without_a_network_a_request_gives_up_after_fifteen_seconds()
    {
        _host.AllowErrors("Failed to Load Notifications");
        _host.Platform.IsReachable = false;
        PostTwo();
        // Just short of the limit nothing may be heard yet; two seconds later the limit has
        // passed.
        _host.Wait(14);
        Assert.Empty(_host.Heard);

        _host.Wait(2);
        Assert.Equal(["offline", "first Offline", "reload Offline", "second Offline"], _host.Heard);
    }

    [Fact]
    public void A_handler_that_throws_does_not_stall_the_queue()
    {
        _host.AllowErrors("broken handler");
        // The exception is logged, so it has to be allowed, and is then reported like an answer
        // that cannot be parsed. The requests behind it still run.
        BackendCoreModule.Module.Post(ApiCalls.Tutorial, None.Value, _ => throw new InvalidOperationException("broken handler"));
        PostTwo();
        _host.Settle();

        Assert.Equal(["critical parsing_error_base_response", "first ok", "second ok"], _host.Heard);
    }

    [Fact]
    public void Quitting_saves_behind_what_was_waiting()
    {
        _host.Sent.Clear();
        // The note is set while the quit is saving, so it reaches the server only if the save
        // takes up data that late.
        BackendCoreModule.Module.OnSaving += () => BackendCoreModule.Module.SetSaveData("Note", new { Text = "bye" });
        PostTwo();

        _host.Host.Quit();
        // The host has to go on after Quit until the queue is empty. The blobs come last, behind
        // the two requests already waiting.
        _host.Settle();

        Assert.Equal([RewardPath, ApiCalls.Tutorial.Path, ApiCalls_Player.UpdateBlobs.Path], _host.Sent);
        Assert.Equal("bye", _host.OnServer(player => (string?)player.Blobs["Note"]["Text"]));
    }

    /// <summary>
    /// The two go to different paths, so an interceptor can spoil the first and leave the second to
    /// the real server.
    /// </summary>
    private void PostTwo()
    {
        BackendCoreModule.Module.Post(
            ApiCalls_Player.Reward, new(1), _ => _host.Heard.Add("first ok"), error => _host.Heard.Add($"first {error}"));
        BackendCoreModule.Module.Post(
            ApiCalls.Tutorial, None.Value, _ => _host.Heard.Add("second ok"), error => _host.Heard.Add($"second {error}"));
    }
}
