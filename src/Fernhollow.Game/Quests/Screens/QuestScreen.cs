using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Quests.Levels;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Services.Rating;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Screens;

/// <summary>Shows one quest with its giver, targets and rewards, lets the player browse its line, and hands it in.</summary>
public abstract partial class QuestScreen : Screen<QuestDetailPopupData>
{
    private QuestPage? _handedIn;
    private bool _isTeaching;

    /// <summary>The quest on display.</summary>
    public QuestPage Quest { get => field ?? throw new InvalidOperationException($"{Name} has not been opened."); private set; }

    public Node GetSolveButtonRect() => _solve;

    /// <summary>The first target's picture, where a lesson's finger hides no number.</summary>
    public Node GetProductRect() => _targets.FirstRow?.Picture ?? _targets;

    /// <summary>Keeps the player on this quest while a lesson explains it.</summary>
    public void OnTutorialActive() => Teach(true);

    public void OnTutorialComplete() => Teach(false);

    /// <summary>The quest that the argument record names.</summary>
    protected abstract QuestPage PageOf(QuestDetailPopupData data);

    protected override void Initialize()
    {
        Add(_veil.With(_chest.At(Anchor.Center)));
        _solve.Clicked.Add(CompleteQuest);
        _previous.Clicked.Add(PrevQuest);
        _next.Clicked.Add(NextQuest);
        AddCloseButtonSound();
        _chest.OnChestClosing += HandleChestAnimationEnd;
        GameManager.SaveModule.SubModulePlayer.OnCurrencyChange += (_, _) => Refresh();
    }

    protected override void OnOpened()
    {
        GameManager.SaveModule.SendFieldBulks();
        Quest = PageOf(Data);
        _giver.Greet(Quest.NpcId, Quest.Text);
        ShowQuest();
        MainUI.Instance.StopQuestAnimation();
        (Quest is DailyQuestPage ? MainUI.Instance.DailyQuestMarker : MainUI.Instance.QuestMarker).Active = false;
    }

    protected override void OnHidden()
    {
        _handedIn = null;
        _veil.Active = false;
        _isTeaching = false;
    }

    /// <summary>The server has accepted a quest. Whoever owns its line books the goods; the chest only shows them.</summary>
    protected void HandleComplete(int questId)
    {
        if (_handedIn is not { } quest || quest.Id != questId)
        {
            return;
        }

        _handedIn = null;
        Refresh();
        (_veil.Active, _chest.Active) = (true, false);
        StartRoutine(ShowChest(quest));
    }

    /// <summary>Also lifts a lesson's lock: what was refused can only be put right in the garden.</summary>
    protected void HandleCompleteFail(string error)
    {
        _handedIn = null;
        _isTeaching = false;
        Refresh();
    }

    // The experience may bring a new level, whose screen would hide the chest.
    private IEnumerator<Wait> ShowChest(QuestPage quest)
    {
        yield return Wait.Frame;
        yield return Celebrations.UntilLevelIsRead;
        _chest.ResetChest(quest.Rewards, quest.EndsLine ? Congratulate : null);

        static void Congratulate() => FlyingTextService.Instance.SpawnFlyingTextCongratulations("Questline_Complete".Translate());
    }

    private void HandleChestAnimationEnd()
    {
        OnClickClose();
        RatingPrompt.AskSoonIfDue();
    }

    private void CompleteQuest()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.ButtonRect);
        GardenManager.Instance.RefreshGardenData();
        if (!FieldManager.CheckSeedsRemain(from need in Quest.Needs where need.Type == NeededType.Product select (need.Id, need.Amount)))
        {
            return;
        }

        _handedIn = Quest;
        if (!Quest.HandIn())
        {
            _handedIn = null;
        }

        Refresh();
    }

    private void PrevQuest() => Turn(-1);

    private void NextQuest() => Turn(1);

    private void Turn(int steps)
    {
        if (!_giver.IsAnimating)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.ButtonArrow);
            Browse(Quest.Position + steps);
        }
    }

    private void Browse(int position)
    {
        if (Quest.At(position) is { } quest)
        {
            Quest = quest;
            _giver.Say(quest.NpcId, quest.Text);
            ShowQuest();
        }
    }

    private void Teach(bool isTeaching)
    {
        _isTeaching = isTeaching;
        Refresh();
    }

    private void ShowQuest()
    {
        (_dialog.Title.Text, _name.Text) = (Quest.Title, Quest.Name);
        _selector.Active = Quest is not DailyQuestPage;
        _rewards.Show(Quest.Rewards, useAnimation: true, playSound: true);
        _targets.ScrollToStart();
        Refresh();
    }

    /// <summary>Redraws what follows the player's stock and the hand-in.</summary>
    private void Refresh()
    {
        if (!ActiveInScene)
        {
            return;
        }

        var state = Quest.State;
        var isWaiting = _handedIn is not null;
        (_solve.Active, _finished.Active) = (state == QuestState.Active, state == QuestState.Finished);
        _locked.Active = !_solve.Active && !_finished.Active;
        _lockedText.Text = Quest.LockedText;
        _solve.Interactable = Quest.CanBeSolved && !isWaiting;
        _dialog.CloseButton.Interactable = !isWaiting && !_isTeaching;
        _previous.Interactable = Quest.Position > 0;
        _next.Interactable = !Quest.EndsLine && !_isTeaching;
        _targets.Show(Quest);
        if (_selector.Active)
        {
            _strip.Show(Quest);
        }
    }
}
