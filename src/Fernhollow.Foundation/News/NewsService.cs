/*
 * Asks a server for news in the current language and opens a pop-up for each entry when the
 * frequency allows it. Initialize starts the request without waiting, and OnEverythingInitialized
 * then tries to show the list. If the list is not ready by then, TryShowNews notes the miss in
 * _showNewsFailed, and RequestNews makes up for it once the list and its pictures are there.
 * NewsLoaded gates the showing: it is false while a request runs and again while pictures
 * download. The date of the last showing is kept in _saveData for the daily limit.
 */
using Fernhollow.Foundation.Cryptography;
using Fernhollow.Foundation.Localization;
using Fernhollow.Foundation.Services;
using Fernhollow.Foundation.Ui.Popups;
using Newtonsoft.Json;

namespace Fernhollow.Foundation.News;

/// <summary>Fetches the game's news in the player's language and shows them as often as its frequency allows.</summary>
public partial class NewsService : Component, IInitializeableService, ITranslatedTextService
{
    private const string QueryPath = "/tv_partner/public/index.php?module=API&controller=GameNews&action=getNews";

    private List<NewsData> _news = [];
    /// <summary>
    /// Set by TryShowNews once news was due, after which OncePerSession is no longer due.
    /// </summary>
    private bool _newsHaveBeenShown;
    /// <summary>
    /// A showing was tried before the list was ready; RequestNews reads this to show the list late.
    /// </summary>
    private bool _showNewsFailed;

    /// <summary>The list has arrived; raised once more when its pictures have.</summary>
    public event Action? EventLoadNewsSuccess;

    public event Action<string>? EventLoadNewsFail;

    /// <summary>One of the library's own pop-ups has opened.</summary>
    public event Action<Node>? SpawnedTextEvent;

    /// <summary>The news server's address, without a slash at its end.</summary>
    public string BaseUrl { get; init; } = "";

    /// <summary>Keys the query's hash.</summary>
    public string Secret { private get; init; } = "";

    public int TitleId { get; init; }

    public ShowFrequency NewsFrequency { get; init; }

    /// <summary>Leaves it to <see cref="OpenNewsManually"/> to show the list.</summary>
    public bool ManualNewsDisplay { get; init; }

    /// <summary>The only scene in which the start-up shows the list; empty for any.</summary>
    public string MainSceneName { get; init; } = "";

    public string NewsPopupAddress { get; init; } = "";

    public bool NewsLoaded { get; private set; }

    public bool IsInitialized { get; private set; }

    public float Progress => IsInitialized ? 1 : 0;

    public string InitializeMessage => "Initializing NewsService";

    public GameInitializingPriorities Priority => GameInitializingPriorities.NormalInitialization;

    private static DateTime Today => Time.Clock.GetLocalNow().Date;

    // Not "later than": a clock that was once a year ahead would silence the news for that year.
    private bool NoNewsShownToday => Today != _saveData.LastTimeOpened;

    /// <summary>
    /// A frequency without a case here is not due, so Initialize sends no request for it and
    /// TryShowNews opens nothing.
    /// </summary>
    private bool IsDue => NewsFrequency switch
    {
        ShowFrequency.EveryMainScene => true,
        ShowFrequency.OncePerSession => !_newsHaveBeenShown,
        ShowFrequency.OncePerDay => NoNewsShownToday,
        _ => false,
    };

    public void OnRegister()
    {
        if (MainSceneName.Length == 0)
        {
            this.LogInfo("_mainSceneName has no value, you can enter a scene name in the inspector to restrict showing news to that scene");
        }
    }

    /// <summary>Asks for the list, and does not wait for it.</summary>
    public IEnumerator<Wait> Initialize()
    {
        // News that is not due is not fetched either, and NewsLoaded then stays false until
        // LoadNews is called.
        if (IsDue)
        {
            LoadNews(ServiceManager.GetService<LanguageService>().CurrentLanguage.GetLanguageCode());
        }

        // Set without waiting for the answer, so a slow news server does not hold up the start.
        IsInitialized = true;
        yield return Wait.Frame;
    }

    public void OnEverythingInitialized()
    {
        if (!ManualNewsDisplay && (MainSceneName.Length == 0 || MainSceneName == Scene.Name))
        {
            TryShowNews();
        }
    }

    public void LoadNews(string languageCode) => StartRoutine(RequestNews(languageCode));

    /// <returns>False while the list has not been loaded.</returns>
    public bool OpenNewsManually()
    {
        if (NewsLoaded)
        {
            // The frequency still applies here, so a result of true tells that the list is loaded,
            // not that a pop-up opened.
            TryShowNews();
        }

        return NewsLoaded;
    }

    public virtual void TryShowNews()
    {
        _showNewsFailed = !NewsLoaded;
        if (_showNewsFailed)
        {
            return;
        }

        // Must come before the date is stored below: with OncePerDay, storing today first would
        // make IsDue false and nothing would open.
        if (IsDue)
        {
            _newsHaveBeenShown = true;
            OpenNewsPopups(CreateAllNewsPopupData());
        }

        if (NoNewsShownToday)
        {
            _saveData.LastTimeOpened = Today;
            Serialized = false;
        }
    }

    public List<NewsPopupData> CreateAllNewsPopupData() => _news.ConvertAll(entry => new NewsPopupData
    {
        Header = entry.HeaderText,
        Description = entry.ContentText,
        Sprite = entry.Sprite,
        Url = entry.Url,
        UrlIdentifier = entry.UrlText,
        DelegateOpenNewsUrl = OpenNewsUrl,
    });

    protected virtual void OpenNewsPopups(List<NewsPopupData> news) => news.ForEach(OpenPopupServicePopup);

    protected virtual void OpenPopupServicePopup(NewsPopupData entry) => ServiceManager.GetService<PopupService>()
        .ShowAddressablePopup<NewsPopup>(NewsPopupAddress, entry, popup => SpawnedTextEvent?.Invoke(popup));

    protected virtual void OpenNewsUrl(NewsPopupData entry) => Application.OpenUrl(entry.Url);

    private IEnumerator<Wait> RequestNews(string languageCode)
    {
        // Drops the old list first, so a failed request leaves no news from an earlier language
        // behind.
        _news = [];
        NewsLoaded = false;
        // Joins secret, title and raw language code without separators, so title 7 and "en" end in
        // "7en". The query itself carries the escaped code.
        var hash = CryptoHelper.CreateMD5($"{Secret}{TitleId}{languageCode}");
        var language = Uri.EscapeDataString(languageCode);
        using var request = WebRequest.Get($"{BaseUrl}{QueryPath}&game={TitleId}&language={language}&hash={hash}");
        yield return request.Send();

        _news = request.Succeeded ? Parse(request.Text) : [];
        // An unreadable answer or one without entries counts as a failure, just like a failed
        // request.
        if (_news.Count == 0)
        {
            EventLoadNewsFail?.Invoke("load_news_fail");
            yield break;
        }

        // Already true during the first event, so a handler can call OpenNewsManually before the
        // pictures are there.
        NewsLoaded = true;
        EventLoadNewsSuccess?.Invoke();
        LoadPictures();
        if (_downloading.Count > 0)
        {
            // Lowered again so that a TryShowNews during the downloads counts as a miss, which the
            // end of this routine makes up for.
            NewsLoaded = false;
            yield return Wait.Until(() => _downloading.Count == 0);
            NewsLoaded = true;
            EventLoadNewsSuccess?.Invoke();
        }

        if (_showNewsFailed && !ManualNewsDisplay)
        {
            TryShowNews();
        }
    }

    private List<NewsData> Parse(string json)
    {
        try
        {
            // A JSON null gives an empty list, and null entries are dropped: [null, a, b] keeps a
            // and b.
            return [.. JsonConvert.DeserializeObject<List<NewsData?>>(json)?.OfType<NewsData>() ?? []];
        }
        catch (JsonException exception)
        {
            this.LogWarning($"The news cannot be read: {exception.Message}");
            return [];
        }
    }
}
