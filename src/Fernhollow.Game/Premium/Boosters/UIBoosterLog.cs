/*
 * Asks the server for the booster log at each opening and fills a scrolling list from the answer.
 * Initialize subscribes to both outcomes, OnOpened sends the request behind a loading display, and
 * ShowLogs replaces the rows. A failed request closes the screen.
 */
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>Lists the boosters that the player has opened, as the server remembers them.</summary>
public sealed class UIBoosterLog : Screen
{
    private const float ListHeight = 900;

    private readonly ScrollArea _list = new ScrollArea().High(ListHeight).Grow(0);
    private readonly EmptyMessage _empty = new("Boosterlog_Empty");

    protected override Node Build() =>
        new Dialog("Header_Boosterlog") { new Label(TextStyle.Hint, "Description_Boosterlog"), _empty, _list }.WithRibbon(Palette.Blue);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        SubModule_Premium.Instance.OnBoosterLog += ShowLogs;
        SubModule_Premium.Instance.OnBoosterLogFail += OnClickClose;
    }

    protected override void OnOpened()
    {
        // Clears the rows and the empty message of the last opening, so that neither shows while
        // the new answer is awaited.
        _list.Content.DestroyChildren();
        _empty.Active = false;
        FernLoadingService.Instance.ShowLoading(waitForLoading: false);
        SubModule_Premium.Instance.GetBoosterLog();
    }

    /// <summary>
    /// Needed when the screen closes without an answer, since ShowLogs, which also hides the
    /// loading display, has not run then.
    /// </summary>
    protected override void OnClosing() => FernLoadingService.Instance.HideLoading();

    private void ShowLogs(BoosterLogResponseData answer)
    {
        FernLoadingService.Instance.HideLoading();
        // Cleared again here, so a second answer replaces the rows instead of adding to them.
        _list.Content.DestroyChildren();
        _list.Content.With([.. answer.Boosters.Select(booster => new BoosterLogEntry(booster))]);
        _list.ScrollToStart();
        (_empty.Active, _list.Active) = (answer.Boosters is [], answer.Boosters is not []);
    }
}
