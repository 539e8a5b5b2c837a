/*
 * Connects the heads-up display to the game's managers and redraws it when they report a change.
 * The constructor builds the widgets and wires the clicks, OnStart registers for loading and
 * subscribes to the features, quests, tutorial, challenge, shop and park, and Initialize, run by
 * Load, subscribes to the player's account, gardens and stock and then draws everything once.
 * Handlers mostly read the current state afresh instead of using the event's arguments, through
 * Refresh for the garden in view and RefreshMoneyLevelUi or RefreshText for the rest.
 */
using Fernhollow.Game.Community.Donations;
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.MonsterPlants.Bees;
using Fernhollow.Game.Park;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Quests;
using Fernhollow.Game.Quests.Challenge;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Ui.Hud;

/// <summary>The garden's heads-up display: level, balances, storage, the quest bubble and the buttons to the main screens.</summary>
public sealed partial class MainUI : Node, ISaveLoad
{
    /// <summary>
    /// Set by the constructor, so the display made last is the one that Instance and the static
    /// refresh methods reach.
    /// </summary>
    private static MainUI? s_instance;

    public MainUI()
    {
        s_instance = this;
        Build();
        QuestBubble.AvatarButton.Clicked.Add(ToggleQuestText);
        SettingsButton.Clicked.Add(OpenSettings);
        LevelPreviewButton.Clicked.Add(OpenLevelPreview);
        BoostFieldsButton.Clicked.Add(OpenBoostFields);
    }

    public static MainUI Instance => s_instance ?? throw new InvalidOperationException("The scene has no heads-up display.");

    private static User User => GameManager.User;

    /// <summary>The garden in view, or the one that was in view before the town or while the next one loads.</summary>
    private static GardenKind Garden =>
        GardenManager.Instance.ActiveKind ?? Whereabouts.Instance.Last as GardenKind ?? GardenManager.Instance.KindOf(GardenType.Normal);

    public void Load() => Initialize();

    /// <summary>
    /// Nothing shown here needs saving: it is drawn from the state of others, and MarkReadyQuests
    /// collects the ready quests again at the start.
    /// </summary>
    public void Save() { }

    /// <summary>
    /// Subscribes first and draws afterwards. Each run adds its handlers again, so a second run on
    /// the same display would make them answer twice.
    /// </summary>
    public void Initialize()
    {
        var account = GameManager.SaveModule.SubModulePlayer;
        account.OnCurrencyChange += (_, _) => RefreshMoneyLevelUi();
        account.OnAchievementComplete += _ => HandleAchievementComplete();
        account.OnAchievementCollect += (_, _) => HandleAchievementCollect();

        Whereabouts.Instance.OnAwaitedChanged += Refresh;
        Whereabouts.Instance.OnArrived += ForgetSeenTownNews;
        SubModule_Garden.Instance.OnGardenUnlocked += HandleGardenUnlock;
        SubModule_Garden.Instance.OnPlaceBoostFields += Refresh;
        SubModule_Product.Instance.OnProductsChanged += (_, _) => RefreshStorageButton();
        SubModule_Product.Instance.OnProductUnlocked += HandleProductUnlock;
        // The level is read when the event fires, so the announcements are those of the level just
        // reached, and an empty list means no alert.
        PlayerManager.Instance.OnLevelUp += () => AlertOfTown(FeatureType.City, DonationManager.Announcements(User.Level) is not []);
        FieldManager.Instance.OnStorageFull += StorageFull;
        FieldManager.Instance.OnHerbStorageFull += HerbStorageFull;

        SubModule_Quest.Instance.OnQuestComplete += OnQuestComplete;
        SubModule_Quest.Instance.OnQuestNext += _ => RefreshText();

        PaymentManager.Instance.OnBoostFieldsAdded += Refresh;

        RelationshipManager.Instance.EventNewsReceived += OnFriendNotificationReceived;
        RelationshipManager.Instance.EventNewsSeen += () => CommunityNotificationMarker.Active = false;
        var healer = Submodule_DwarfHealer.Instance;
        healer.OnPlaceBoostFields += Refresh;
        healer.OnHerbUnlocked += HandleHerbUnlocked;
        healer.OnHerbsChanged += (_, _) => RefreshStorageButton();
        healer.OnUpgradeProduct += (_, _, _) => RefreshStorageButton();
        // ShowQuest leaves the portrait as it is when the quest's NPC has no avatar, so there must
        // be one from the start.
        QuestBubble.Avatar.SetAvatar(QuestBubble.GuideAvatar);
        RefreshMoneyLevelUi();
        Refresh();
        // Comes last because Open closes the bubble if there is no text yet, and
        // RefreshMoneyLevelUi has just set it. This call does not wait for the tutorial's speech,
        // as ShowQuestText would.
        QuestBubble.Open(LongLookSeconds);
    }

    /// <summary>Shows what belongs to the garden in view: its storage, rain and boost fields.</summary>
    public void Refresh()
    {
        RefreshStorageButton();
        RefreshRainButton();
        // Garden falls back to the last one seen, so in town the button can stay visible while the
        // check of ActiveKind below disables it.
        BoostFieldsButton.Active = Garden.HasBoostFields && User.BoostFields != 0;

        // Between two gardens there are no fields for them.
        BoostFieldsButton.Enabled = GardenManager.Instance.ActiveKind is not null;
        // Can only disable, never enable, so it has to follow RefreshRainButton and leaves a
        // button that is already disabled as it is.
        SummerRainButton.Enabled &= BoostFieldsButton.Enabled;
        BeeParticlesParent.Active = Garden is BedKind && SubModule_Bees.Instance.IsHoneyActive();
        QuestBubble.AvatarButton.Enabled = Garden.HasQuestGiver;
    }

    /// <summary>Shows the player's level and balances as they are now, and the quest bubble, which may count coins.</summary>
    public void RefreshMoneyLevelUi()
    {
        LevelPreviewButton.Show(User.Level, User.Experience);
        _coins.Refresh();
        _gems.Refresh();
        RefreshText();
    }

    /// <summary>Flying experience has landed on the level bar.</summary>
    public void OnXpReached()
    {
        // Refreshed before the celebration, so that the bar already shows the new experience.
        RefreshMoneyLevelUi();
        LevelPreviewButton.Celebrate();
        SoundManager.Instance.PlayNormalSound(SoundName.HarvestPrize);
    }

    /// <summary>
    /// Hides the level and whatever else the layout put in the top row; the lower buttons and the
    /// quest bubble stay.
    /// </summary>
    public void ToggleTopUI(bool visible) => _top.Active = visible;

    protected override void OnStart()
    {
        GameManager.AddISaveLoad(this);
        // Handlers run in the order they were added: SetupButtons first, then MarkReadyQuests,
        // which only ever turns the quest marker on. Quests it records as told do not ring again
        // in a later OnQuestReady.
        FeatureManager.Instance.OnInitialized += SetupButtons;
        FeatureManager.Instance.OnInitialized += MarkReadyQuests;
        FeatureManager.Instance.OnFeatureUnlock += HandleFeatureUnlock;

        QuestManager.Instance.OnQuestReady += OnQuestReady;
        QuestManager.Instance.OnNoQuestReady += OnNoQuestReady;
        // With one daily quest completed and the other seen, the marker goes out, as it does for
        // an empty list.
        QuestManager.Instance.OnDailyQuestsReady += quests => CheckForDailyQuest(quests.Any(quest => !quest.Completed && !quest.Seen));
        QuestManager.Instance.OnDailyQuestsReady += _ => RefreshText();

        // A running lesson outranks challenge and quests in the bubble, so each change of the
        // tutorial may change who speaks.
        TutorialManager.Instance.OnInitialized += RefreshText;
        TutorialManager.Instance.OnTutorialStarted += RefreshText;
        TutorialManager.Instance.OnTutorialComplete += RefreshText;
        TutorialManager.Instance.OnTutorialReset += RefreshText;

        // RefreshText also starts the countdown when none is armed. Once the challenge is over,
        // the next tick finds no end date and the countdown stops by itself.
        TimeChallengeManager.Instance.EventTimeChallengeStarted += RefreshText;
        TimeChallengeManager.Instance.EventTimeChallengeActive += RefreshText;
        TimeChallengeManager.Instance.EventTimeChallengeEnded += RefreshText;

        PremiumShopManager.Instance.EventFreeOfferAvailable += OnFreeOfferAvailable;
        PremiumShopManager.Instance.EventFreeOfferBought += OnFreeOfferBought;

        ParkManager.Instance.EventWishingWellFull += HandleWishingWellFull;
        ParkManager.Instance.EventDecorationPartsUnseen += OnPuzzleUnseen;
        ParkManager.Instance.EventDecorationPartsSeen += OnPuzzleSeen;
    }
}
