/*
 * Runs the research screen: its tabs choose between the state of the current research, the list of
 * products and the booster shop. A button's request goes through Send, which marks the screen as
 * waiting; the backend's events then end the wait and pick the next view. The chosen research
 * lives in ResearchManager and is read afresh through Chosen, so the view follows from it and not
 * from a copy. _isHeld keeps the player on the screen during the lesson and the completion
 * animation.
 */
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>Chooses, starts, skips and completes research.</summary>
public sealed partial class UIResearch : Screen, ILessonScreen
{
    public const int ResearchTab = 0, SelectionTab = 1, BoosterTab = 2;

    /// <summary>
    /// The view shown last, which tells HandleComplete where to play its animation.
    /// </summary>
    private Section? _shown;
    private bool _isHeld;

    /// <summary>The rows of the selection.</summary>
    public List<ResearchEntry> Entries { get; } = [];

    protected override bool CanClose => !_isHeld;

    private static SubModule_Research Backend => SubModule_Research.Instance;
    private static ResearchSubject? Chosen => ResearchManager.Instance.ActualResearch;
    private static ITutorialPart Lesson => TutorialManager.Instance.TutorialParts[TutorialStep.Research];

    public void OnTutorialActive()
    {
        Hold(true);
        _dialog.CloseButton.Active = Selection.Enabled = false;
        Biomes.OnTutorialActive();
        Selection.ScrollToStart();
        // Needs at least one row, which the lesson's own condition ensures; with exactly one the
        // range is empty.
        Entries[1..].ForEach(entry => entry.SetActivated(false));
    }

    public void OnTutorialComplete()
    {
        Hold(false);
        _dialog.CloseButton.Active = Selection.Enabled = true;
        Biomes.OnTutorialInactive();
    }

    /// <summary>The countdown has ended; a skip that is under way has its own ending.</summary>
    public void HandleTimeUp()
    {
        if (!IsAwaiting && !_isHeld)
        {
            // Selecting the tab runs OpenResearchTab, which finds no seconds left and shows the
            // complete view.
            Tabs.SelectTabEntry(ResearchTab);
        }
    }

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCurrencies(CurrencyIds.Money, CurrencyIds.Premium);
        // The tabs must be added in the order of ResearchTab, SelectionTab and BoosterTab, since
        // those constants are used as indices.
        Tabs.AddTabEntry(OpenResearchTab, "", "Button_Research".Translate());
        Tabs.AddTabEntry(RefreshResearchEntries, "", "Button_ResearchSelection".Translate());
        Tabs.AddTabEntry(RefreshResearchBoosterEntries, "", "ShopCategory_Booster".Translate());
        foreach (var biome in ConfigManager.Config.Biomes.Values)
        {
            Biomes.AddDropDownEntry(() => SetEntries(biome.Id), biome.TranslatedName);
        }

        EmptyView.SelectionButton.Clicked.Add(Tabs.GetTabEntry(SelectionTab).Click);
        InactiveView.BackButton.Clicked.Add(Tabs.GetTabEntry(SelectionTab).Click);
        InactiveView.BoosterButton.Clicked.Add(Tabs.GetTabEntry(BoosterTab).Click);
        InactiveView.CoinButton.Sounds(SoundName.ButtonPay).Clicked.Add(() => Send(id => Backend.Upgrade(id, CurrencyIds.Money)));
        InactiveView.PremiumButton.Sounds(SoundName.ButtonPay).Clicked.Add(() => Send(id => Backend.Upgrade(id, CurrencyIds.Premium)));
        CompleteView.CompleteButton.Clicked.Add(() => Send(Backend.Complete));

        Backend.OnUpgrade += (_, _, _, _) => HandleUpgrade();
        Backend.OnComplete += _ => HandleComplete();
        Backend.OnUpgradeFail += _ => HandleFail();
        Backend.OnCompleteFail += _ => HandleFail();
    }

    protected override void OnOpened()
    {
        var isIdle = !ResearchManager.Instance.IsResearching;
        // The selection tab comes first while the lesson is open, because the lesson starts only
        // if the list has a suitable first row. That is why it is tried after the tab is selected.
        Tabs.SelectTabEntry(isIdle && !Lesson.Complete ? SelectionTab : ResearchTab);
        if (isIdle)
        {
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Research);
        }
    }

    protected override void OnHidden() => ScreenLesson.Abandon(TutorialStep.Research, this);

    /// <summary>Keeps the player on the present tab of the open screen.</summary>
    private void Hold(bool held)
    {
        _isHeld = held;
        Tabs.TabSystemInteractable = _dialog.CloseButton.Interactable = !held;
    }

    /// <summary>
    /// The cases are tested in order: nothing chosen, chosen but without an end time, time left,
    /// and last an end time that has been reached.
    /// </summary>
    private void OpenResearchTab() => Show(Chosen switch
    {
        null => EmptyView,
        { Record.UpgradeFinished: null } => InactiveView,
        { SecondsLeft: > 0 } => ActiveView,
        _ => CompleteView,
    });

    private void Show(Section view, ResearchSubject? finished = null)
    {
        _shown = view;
        _researchPage.Active = true;
        _selectionPage.Active = false;
        Array.ForEach<Section>([EmptyView, InactiveView, ActiveView, CompleteView], each => each.Active = each == view);
        // The empty view is refilled whichever view is shown, so its message about a finished
        // research is gone at the next call without one.
        EmptyView.SetView(finished);
        if (Chosen is { } subject)
        {
            (view as ResearchView)?.SetView(subject);
        }
    }

    private void RefreshResearchEntries()
    {
        (_researchPage.Active, _selectionPage.Active) = (false, true);
        // The index fits the drop-down because Initialize added its entries by going through the
        // same Biomes table. With nothing chosen, the biome of the present garden is used.
        Biomes.Select(ConfigManager.Config.Biomes.Keys.ToList().IndexOf(Chosen?.Product.Biome ?? FieldManager.ActualBiome.Id));
        if (Entries.Find(entry => entry.Subject == Chosen) is { } chosen)
        {
            Selection.CenterOn(chosen);
        }
    }

    private void SetEntries(int biomeId)
    {
        // The old rows are destroyed before the list is cleared, as it holds the references needed
        // to remove them.
        Entries.ForEach(entry => entry.DestroyNow());
        Entries.Clear();
        foreach (var product in ConfigManager.Config.BiomeProducts[biomeId].Where(product => Releases.IsOut(product.ReleaseFeature)))
        {
            Entries.Add(Selection.Add(new ResearchEntry(new ResearchSubject(product.Id), EntryClick)));
        }
    }

    private void EntryClick()
    {
        // This is the one change of tab that the lesson allows.
        Tabs.TabSystemInteractable = true;
        Tabs.SelectTabEntry(ResearchTab);
        // Returns to the state set by Hold: locked during the lesson, free otherwise.
        Tabs.TabSystemInteractable = !_isHeld;
        Lesson.NextStep();
    }

    /// <summary>
    /// This tab has no page of its own; it closes the screen and opens the shop at its boosters.
    /// </summary>
    private void RefreshResearchBoosterEntries()
    {
        OnClickClose();
        UIPremiumShop.Open(UIPremiumShop.BoosterTab, closeOthers: true);
    }

    private void Skip()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonPay);
        Send(Backend.Complete);
    }

    private void Send(Action<int> call)
    {
        if (Chosen is { } subject)
        {
            // Waiting must begin before the call. Backend.Complete can raise its failure event at
            // once, when no research is active, and HandleFail would then stop a wait that had not
            // begun, leaving the screen waiting afterwards.
            AwaitAnswer(showOverlay: false);
            call(subject.ProductId);
        }
    }

    /// <summary>
    /// Reached for timed research only; an instant purchase raises OnComplete and goes to
    /// HandleComplete.
    /// </summary>
    private void HandleUpgrade()
    {
        StopAwaiting();
        Show(ActiveView);
        Lesson.NextStep();
    }

    /// <summary>
    /// A refused request also ends the lesson, and the view is chosen again from the current state
    /// of the research.
    /// </summary>
    private void HandleFail()
    {
        StopAwaiting();
        ScreenLesson.Abandon(TutorialStep.Research, this);
        OpenResearchTab();
    }

    private void HandleComplete()
    {
        StopAwaiting();
        // Holds the player here until the animation ends, because the finished research is cleared
        // only then. The animation plays on the inactive view after an instant purchase, on the
        // active one after a skip, and on the complete one if no research view was shown.
        Hold(true);
        (_shown as ResearchView ?? CompleteView).CompleteAnimation().Then(OnCompleteAnimationEnd);
    }

    private void OnCompleteAnimationEnd()
    {
        Hold(false);
        // Read before the manager is cleared, since Chosen is null afterwards and the empty view
        // needs the subject for its message.
        var finished = Chosen;
        ResearchManager.Instance.SetResearch(null);
        Show(EmptyView, finished);
    }
}
