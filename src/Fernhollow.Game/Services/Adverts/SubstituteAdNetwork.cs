/*
 * Answers the advert service as a mediation with two units, of which only the rewarded one loads.
 * Load raises Ready, and Show opens UIFakeVideo with the server parameter that AdManager has put
 * into the shared dictionary. The credited video comes back through the popup's callback as
 * Rewarded, while Closed follows from a wait on the screen leaving the scene.
 */
using Fernhollow.Foundation.Adverts.Mediation;
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Services.Adverts;

/// <summary>Stands in for an advertising network: it is always ready, and its video is <see cref="UIFakeVideo"/>.</summary>
public sealed class SubstituteAdNetwork : Component, IAdMediation
{
    public SubstituteAdNetwork() =>
        (RewardedVideo, Interstitial) = (new Unit(this, AdUnits.RewardedVideo), new Unit(this, AdUnits.Interstitial));

    public bool IsStarted { get; private set; }

    public IAdUnit RewardedVideo { get; }

    public IAdUnit Interstitial { get; }

    public IDictionary<string, string> RewardedVideoServerParams { get; } = new Dictionary<string, string>();

    /// <summary>
    /// Calls completed before it returns, with IsStarted already true by then.
    /// </summary>
    public void Start(string appKey, IReadOnlyList<string> adUnits, Action completed)
    {
        IsStarted = true;
        completed();
    }

    // With no network behind it, there is nobody to tell.
    public void SetConsent(bool consent) { }

    public void SetMetaData(string key, string value) { }

    public void SetUserId(string userId) { }

    public void SetPaused(bool paused) { }

    public void LoadRewardedVideoManually() { }

    private sealed class Unit(SubstituteAdNetwork network, string name) : IAdUnit
    {
        /// <summary>
        /// Its second value is null until Load replaces it with local-1, then local-2 and so on.
        /// </summary>
        private AdInfo _loaded = new(name, null);
        private int _auctions;
        /// <summary>
        /// The screen of the running video, or null when there is none, which is how Show tells a
        /// repeated call from a first one.
        /// </summary>
        private UIFakeVideo? _screen;

        public event Action<AdInfo>? Ready, Opened, Closed;

        public event Action<AdError>? LoadFailed;

        public event Action<AdPlacement, AdInfo>? Rewarded;

        public event Action<AdError, AdInfo>? ShowFailed;

        public void Load()
        {
            if (name == AdUnits.RewardedVideo)
            {
                _loaded = new AdInfo(name, $"local-{++_auctions}");
                Ready?.Invoke(_loaded);
            }
            else
            {
                LoadFailed?.Invoke(new AdError("Only rewarded videos have a substitute."));
            }
        }

        public void Show(string placementId)
        {
            // Held in a local because a Load during the video replaces _loaded: a video shown as
            // local-1 still reports local-1 when local-2 has been loaded meanwhile.
            var info = _loaded;
            var video = new FakeVideoPopupData(
                () => Rewarded?.Invoke(new AdPlacement(placementId), info),
                network.RewardedVideoServerParams.TryGetValue(AdManager.ParameterName, out var parameter) ? parameter : "");

            if (_screen is not null)
            {
                // The wait from the first Show is still running, so starting another here would
                // raise Closed twice for one screen.
                _screen.OnOpen(video);
            }
            else if (GameManager.OpenPopup<UIFakeVideo>(video) is UIFakeVideo screen)
            {
                // Watched from here, because a screen can also be dropped without closing.
                _screen = screen;
                network.After(Wait.Until(() => !screen.ActiveInScene), () => Close(info));
            }
            else
            {
                // No screen means no wait either: _screen stays null, Opened is not raised, and
                // the next Show tries to open one again.
                ShowFailed?.Invoke(new AdError("The server is out of reach."), info);
                return;
            }

            Opened?.Invoke(info);
        }

        private void Close(AdInfo info)
        {
            _screen = null;
            Closed?.Invoke(info);
        }
    }
}
