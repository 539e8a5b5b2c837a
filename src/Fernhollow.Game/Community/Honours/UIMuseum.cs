/*
 * Shows a museum as pages of trophies and marks those that are placed. Initialize adds the tabs
 * and listens for the showcase; each opening clears the niches and asks for it. The answer is kept
 * by slot before the first tab is selected, and the tabs then fill the niches from it without a
 * new request. The player's own museum may start the lesson, another's may offer a coin.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community;

namespace Fernhollow.Game.Community.Honours;

/// <summary>Whose museum is shown.</summary>
public sealed record MuseumPopupData(string UserId) : IPopupData;

/// <summary>Every trophy in its slot, nine to a page. Those that the player has won open their story.</summary>
public sealed partial class UIMuseum : Screen<MuseumPopupData>, ILessonScreen
{
    private Dictionary<int, ShowcaseObject> _bySlot = [];
    private bool _canCollectRainbowCoins;

    /// <summary>The first trophy of the page that can be clicked.</summary>
    public TrophyEntry? FirstWonTrophy => Array.Find(TrophyEntries, entry => entry.Interactable);

    /// <summary>
    /// While the lesson hides the close button, the screen refuses to close at all.
    /// </summary>
    protected override bool CanClose => _dialog.CloseButton.Active;

    private bool IsOwn => Data.UserId == GameManager.User.Id;

    public void OnTutorialActive()
    {
        _dialog.CloseButton.Active = false;
        _tabs.DeactivateButtons();
    }

    public void OnTutorialComplete()
    {
        _dialog.CloseButton.Active = true;
        _tabs.ActivateButtons();
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        var trophies = ConfigManager.Instance.GetOrderedDataTrophies();
        // Counts unreleased trophies too: with 20 trophies of which the first 12 are out, the two
        // tabs read 1 / 3 and 2 / 3.
        var pageCount = trophies.Chunk(PageSize).Count();
        foreach (var (page, _) in trophies.Where(trophy => Releases.IsOut(trophy.ReleaseFeature)).Chunk(PageSize).Index())
        {
            _tabs.AddDotTabEntry(() => ShowEntries(page), $"{page + 1} / {pageCount}");
        }

        SubModule_Showcase.Instance.OnShowcaseShow += HandleShow;
    }

    protected override void OnOpened()
    {
        Array.ForEach(TrophyEntries, entry => entry.Clear());
        _coinIndicator.Active = RainbowCoin.Active = false;
        SubModule_Showcase.Instance.Show();
    }

    protected override void OnHidden() => ScreenLesson.Abandon(TutorialStep.Museum, this);

    private static void ShowTrophyPopup(ShowcaseObject trophy)
    {
        TutorialManager.Instance.TutorialParts[TutorialStep.Museum].NextStep();
        GameManager.OpenPopup<UIShowcaseObject>(new ShowcasePopupData(trophy));
    }

    private void HandleShow(ShowcaseObject[] objects, bool canCollect)
    {
        _canCollectRainbowCoins = canCollect;
        // If two objects share a slot the first one stays, as ToDictionary would throw on the
        // repeated key.
        _bySlot = objects.Where(placed => Releases.IsOut(ConfigManager.Config.PlayerTrophies[placed.TrophyId].ReleaseFeature))
            .DistinctBy(placed => placed.Slot).ToDictionary(placed => placed.Slot);
        // Must come after both fields are set, because the tab's action reads them.
        _tabs.SelectTabEntry(0);
    }

    private void ShowEntries(int pageIndex)
    {
        var page = ConfigManager.Instance.GetOrderedDataTrophies().Skip(pageIndex * PageSize).Take(PageSize)
            .Where(trophy => Releases.IsOut(trophy.ReleaseFeature));
        // A page may hold fewer trophies than there are niches, and Zip stops at the shorter side,
        // so the rest would keep the previous page's trophies.
        Array.ForEach(TrophyEntries, entry => entry.Clear());
        foreach (var (entry, trophy) in TrophyEntries.Zip(page))
        {
            // SetTrophy ends by marking the niche as not won, so SetWon has to follow it.
            entry.SetTrophy(trophy);
            if (_bySlot.TryGetValue(trophy.Slot, out var placed))
            {
                entry.SetWon(() => ShowTrophyPopup(placed));
            }
        }

        // Pages count from 0 for the tabs but from 1 for the coins.
        ShowRainbowCoin(pageIndex + 1);
        if (IsOwn)
        {
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Museum);
        }
    }

    // A visitor finds one coin on each page.
    private void ShowRainbowCoin(int page)
    {
        var waiting = MuseumManager.Instance.PageCollectable(Data.UserId, page);
        _coinIndicator.Active = _canCollectRainbowCoins && !IsOwn;
        _coinIndicator.GreyScale = waiting;
        _coinCheck.Active = !waiting;
        RainbowCoin.Active = _coinIndicator.Active && waiting;
        if (RainbowCoin.Active)
        {
            // The niche is drawn anew on each call, so the coin may move when the player comes
            // back to the page.
            RainbowCoin.At(Anchor.Center).WorldPosition = TrophyEntries[Chance.Range(0, PageSize)].WorldCenter;
            RainbowCoin.Clicked.Set(() =>
            {
                MuseumManager.Instance.CollectRainbowCoin(Data.UserId, page);
                // Asks again after the booking, so that coin and tick follow the new state.
                ShowRainbowCoin(page);
            });
        }
    }
}
