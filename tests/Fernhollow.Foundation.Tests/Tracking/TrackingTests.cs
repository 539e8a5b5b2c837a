/*
 * Checks when the analytics and attribution services hold events back and when they let them out,
 * by reading what the local sinks write to the test host's log. A test that depends on consent
 * sets it on the registered player first, then passes a service through Started, which runs its
 * Initialize on the host, and reads the log through Lines or Sent. Where saved events matter, the
 * text from one service's Serialize goes into a new service before that one is started.
 */
using Fernhollow.Foundation.Consent;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Tracking.Analytics;
using Fernhollow.Foundation.Tracking.Attribution;
using Fernhollow.Testing;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.Tests.Tracking;

public sealed class TrackingTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly FakePlayer _player = ServiceManager.Register<FakePlayer>();

    /// <summary>
    /// Event lines end with a parenthesis, as in app_open(). Other analytics lines, such as
    /// role=custom_7, do not and are left out, so a test can compare the whole list of events.
    /// </summary>
    private List<string> Sent => [.. Lines("[Local analytics] ").Where(line => line.EndsWith(')'))];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Events_wait_for_consent_in_a_bounded_saved_queue()
    {
        _player.Consents = false;
        var before = Started(new FirebaseService { AutoSendAppOpen = false });
        // Ten more than the queue keeps: levels 1 to 50 survive and 51 to 60 are lost, so a full
        // queue turns new events away and does not push out old ones.
        Enumerable.Range(1, 60).ToList().ForEach(level => before.SendLevelUp(level));
        Assert.Empty(Sent);

        _player.Consents = true;
        var after = new FirebaseService();
        after.Deserialize(before.Serialize());
        Started(after);
        Assert.Equal([.. Enumerable.Range(1, 50).Select(level => $"level_end(level_name={level})"), "app_open()"], Sent);
        Assert.Contains("role=custom_7", Lines("[Local analytics] "));
    }

    [Fact]
    public void The_local_analytics_keep_nothing_that_the_player_has_not_allowed()
    {
        var sink = new LocalAnalyticsSink();
        foreach (var status in Enum.GetValues<ConsentStatus>())
        {
            sink.SetConsent(StoredConsent.CreateUniformGoogleConsentDictionary(status));
            sink.LogEvent($"{status}", []);
        }

        Assert.Equal(["GRANTED()"], Sent);
    }

    [Fact]
    public void Offline_events_go_out_in_order_when_the_connection_returns()
    {
        var analytics = Started(new FirebaseService { AutoSendAppOpen = false });
        _host.Platform.IsReachable = false;
        // An empty currency leaves out currency and value together, and a null item leaves out
        // item_id, as the expected lines below show.
        analytics.SendPurchase("t1", 1.5, "", "gems");
        analytics.SendPurchase("t2", 1.5, "EUR", null);
        Assert.Throws<ArgumentNullException>("levelName", () => analytics.SendLevelStart(null!));
        _host.Wait(3);
        Assert.Empty(Sent);

        _host.Platform.IsReachable = true;
        _host.Wait(1.1);
        Assert.Equal(["purchase(transaction_id=t1, item_id=gems)", "purchase(transaction_id=t2, currency=EUR, value=1.5)"], Sent);
    }

    [Fact]
    public void A_save_text_joins_the_early_events_and_may_name_only_known_classes()
    {
        var analytics = new FirebaseService();
        analytics.SendLogin();
        Assert.ThrowsAny<JsonException>(() => analytics.Deserialize("""{"EventQueue":[{"$type":"System.IO.FileInfo, System.Runtime"}]}"""));

        // The null entry is skipped. The saved event goes ahead of the login, which was queued
        // before loading and has outlived the failed load above.
        analytics.Deserialize("""{"EventQueue":[{"$type":"FirebaseLevelEndEvent","_levelName":"bog","_success":true},null]}""");
        Assert.Equal([new FirebaseLevelEndEvent("bog", Success: true), new FirebaseLoginEvent()], analytics.Queued);
    }

    [Fact]
    public void Attribution_starts_without_consent_but_sends_only_with_it()
    {
        _player.Consents = false;
        var before = Started(new AdjustService { TitleId = 3 });
        before.SendLevelUp(10);
        Assert.Contains("""sharing google_dma {"eea":"1","ad_personalization":"0","ad_user_data":"0"}""", Lines("[Local attribution] "));
        Assert.Empty(Lines("[Local attribution] event "));

        _player.Consents = true;
        var after = new AdjustService();
        // The titleID of 3 travels inside the saved event: the new service sets no TitleId, so its
        // own tutorial event carries just the userID.
        after.Deserialize(before.Serialize());
        Started(after).SendTutorialCompleted();
        Assert.Equal(
            [
                """{"Token":"level_achieved","CallbackParameters":{"userID":"42","titleID":"3","value":"10"}}""",
                """{"Token":"tutorial_completed","CallbackParameters":{"userID":"42"}}""",
            ],
            Lines("[Local attribution] event "));
    }

    private T Started<T>(T service) where T : Engine.Scenes.Component, IInitializeableService
    {
        _host.Add(service).StartRoutine(service.Initialize());
        _host.WaitUntil(() => service.IsInitialized);
        return service;
    }

    private IEnumerable<string> Lines(string prefix) => _host.Logged
        .Where(entry => entry.Message.StartsWith(prefix, StringComparison.Ordinal))
        .Select(entry => entry.Message[prefix.Length..]);
}
