/*
 * Drives a VideoAdService through a scripted ad network, SlowNetwork, to check when adverts load,
 * show, reward and fail. Each test calls Start to set up the service, then raises network events
 * by hand. It reads two logs: _network.Calls for what was asked of the network, and _heard for
 * which of a request's two callbacks ran. CompleteStart has to come after Start, because it
 * invokes the completion callback that the service hands over while initializing.
 */
using Fernhollow.Foundation.Adverts;
using Fernhollow.Foundation.Adverts.Handlers;
using Fernhollow.Foundation.Adverts.Mediation;
using Fernhollow.Foundation.Services;
using Fernhollow.Testing;

namespace Fernhollow.Foundation.Tests.Adverts;

public sealed class AdHandlerTests : IDisposable
{
    private static readonly AdInfo s_first = new("REWARDED_VIDEO", "a1"), s_other = new(AdUnits.RewardedVideo, "b2");

    private readonly TestHost _host = new();
    private readonly SlowNetwork _network = new();
    private readonly List<string> _heard = [];

    public void Dispose() => _host.Dispose();

    [Fact]
    public void An_advert_plays_when_it_is_ready_and_follows_only_its_own_auction()
    {
        var service = Start(PreloadStrategy.None);
        Assert.False(Request(service));
        _network.CompleteStart();
        // The first request is accepted and waits for its load; the second is refused while that
        // one is pending, and leaves the single load call as it is.
        Assert.True(Request(service));
        Assert.False(Request(service));
        Assert.Equal(["load"], _network.Calls);

        // The first ready advert is shown for the waiting request. The second one, and even a full
        // open, reward and close of b2, must cause neither another show nor a callback.
        _network.MakeReady(s_first);
        _network.MakeReady(s_other);
        _network.Finish(s_other);
        Assert.Equal(["load", "show"], _network.Calls);
        Assert.Empty(_heard);

        // A1 and a1 differ only in case. Over both finishes the reward must be heard once, after
        // which no advert is current.
        _network.Finish(s_first with { AuctionId = "A1" });
        _network.Finish(s_first);
        Assert.Equal(["reward"], _heard);
        Assert.Null(service.CurrentAd);
    }

    [Fact]
    public void A_failed_load_fails_the_waiting_advert_and_is_tried_again_after_ten_seconds()
    {
        _host.AllowErrors("failed to load ad");
        var service = Start(PreloadStrategy.OnInitialize | PreloadStrategy.AfterFailedLoad);
        _network.CompleteStart();
        Request(service);
        _network.FailLoad();
        Assert.Equal(["failure"], _heard);

        // Nine seconds after the failure there is still one load, and at eleven the second has
        // gone out, so the two checks enclose the ten-second delay.
        _host.Wait(9);
        Assert.Equal(["load"], _network.Calls);
        _host.Wait(2);
        _network.MakeReady(s_first);
        Assert.Equal(["load", "load"], _network.Calls);

        // The retried advert is ready before this request, so it is shown at once.
        Request(service);
        Assert.Equal("show", _network.Calls[^1]);
    }

    private bool Request(VideoAdService service) => service.RequestVideoAd(() => _heard.Add("reward"), () => _heard.Add("failure"));

    private VideoAdService Start(PreloadStrategy strategy)
    {
        var handler = new RewardedVideoAdHandler { DefaultPlacementId = "garden", Strategy = strategy };
        _host.Add(new VideoAdService { Mediation = _network, GameId = "1", RewardedVideoAdHandler = handler });
        ServiceManager.Register<FakePlayer>();
        var service = ServiceManager.Register<VideoAdService>();
        service.Deserialize("""{"ViewedAdPopup":true}""");
        // One MoveNext runs Initialize no further than its first yield; the network start stays
        // pending until the test calls CompleteStart.
        service.Initialize().MoveNext();
        return service;
    }

    /// <summary>A network that does nothing until the test says so.</summary>
    private sealed class SlowNetwork : IAdMediation, IAdUnit
    {
        private Action? _completed;

        public event Action<AdInfo>? Ready, Opened, Closed;

        public event Action<AdError>? LoadFailed;

        public event Action<AdPlacement, AdInfo>? Rewarded;

        public event Action<AdError, AdInfo>? ShowFailed { add { } remove { } }

        public List<string> Calls { get; } = [];

        public bool IsStarted { get; private set; }

        /// <summary>
        /// One object is both the mediation and its ad units, so calls for either unit land in the
        /// same Calls list.
        /// </summary>
        public IAdUnit RewardedVideo => this;

        public IAdUnit Interstitial => this;

        public IDictionary<string, string> RewardedVideoServerParams { get; } = new Dictionary<string, string>();

        public void CompleteStart()
        {
            // Set before the callback, so that code run by it already sees a started network.
            IsStarted = true;
            _completed?.Invoke();
        }

        public void MakeReady(AdInfo info) => Ready?.Invoke(info);

        public void FailLoad() => LoadFailed?.Invoke(new AdError("no fill"));

        public void Finish(AdInfo info)
        {
            // The reward comes between opening and closing, and all three events carry the same
            // info, so a listener can match them by auction.
            Opened?.Invoke(info);
            Rewarded?.Invoke(new AdPlacement("garden"), info);
            Closed?.Invoke(info);
        }

        public void Start(string appKey, IReadOnlyList<string> adUnits, Action completed) => _completed = completed;

        public void Load() => Calls.Add("load");

        public void Show(string placementId) => Calls.Add("show");

        public void SetConsent(bool consent) { }

        public void SetMetaData(string key, string value) { }

        public void SetUserId(string userId) { }

        public void SetPaused(bool paused) { }

        public void LoadRewardedVideoManually() { }
    }
}
