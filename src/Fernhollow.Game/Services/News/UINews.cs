/*
 * Pages through the news entries in one set of nodes. OnOpened makes a dot tab of each entry and
 * selects the first; the action of a tab is SetNews, which fills the nodes and stores the link
 * that the button handler opens.
 */
using Fernhollow.Foundation.News;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Services.News;

/// <summary>The entries that <see cref="UINews"/> shows; there is at least one.</summary>
public sealed record FernNewsPopUpData(IReadOnlyList<NewsPopupData> NewsPopUpDatas) : IPopupData;

/// <summary>The news, an entry to a page.</summary>
public sealed partial class UINews : Screen<FernNewsPopUpData>
{
    /// <summary>
    /// The link of the entry on show, so that the one handler added in Initialize serves all the
    /// pages.
    /// </summary>
    private string? _link;

    protected override bool AllowsInputOnClose => false;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _linkButton.Clicked.Add(OnHrefButtonClicked);
    }

    protected override void OnOpened()
    {
        // Tabs left from an earlier opening would otherwise stand before the new ones.
        _tabs.ClearTabEntries();
        foreach (var entry in Data.NewsPopUpDatas)
        {
            _tabs.AddDotTabEntry(() => SetNews(entry), tabName: "");
        }

        _tabs.SelectTabEntry(0);
    }

    private void OnHrefButtonClicked() => Application.OpenUrl(_link);

    private void SetNews(NewsPopupData entry)
    {
        (_heading.Text, _text.Text) = (entry.Header ?? "", entry.Description ?? "");
        _link = entry.Url;
        _linkButton.Active = entry.HasLink;
        _linkButton.Text = entry.UrlIdentifier is { Length: > 0 } caption ? caption : "Open_Link_Button_Text".Translate();
        // The entries share one scroll area, so without this a page would open where the last one
        // was left.
        _page.NormalizedPosition = 1;
    }
}
