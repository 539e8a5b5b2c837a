using Fernhollow.Foundation.News;
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Services.News;

/// <summary>Brings the news of the game's own server, once a day, as the pages of one screen.</summary>
public sealed class FernNewsService : NewsService
{
    public FernNewsService()
    {
        var settings = GameSettings.Current;
        BaseUrl = settings.ServerUrl.TrimEnd('/');
        Secret = settings.NewsSecret;
        TitleId = settings.TitleId;
        NewsFrequency = ShowFrequency.OncePerDay;
        ManualNewsDisplay = true;
        MainSceneName = MainScene.NameFor(settings.Landscape);
    }

    protected override void OpenNewsPopups(List<NewsPopupData> news) =>
        GameManager.OpenPopup<UINews>(new FernNewsPopUpData(news), closeOthers: true);
}
