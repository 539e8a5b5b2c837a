/*
 * Runs the view of one production garden, chosen by GardenId. RefreshView reads the machine from
 * the module and shows it as idle, working or ready to finish; it runs from the ticker and after
 * each answer about a machine. Player actions go through Send, which blocks input and posts the
 * call, and the module's change or fail event unblocks it in HandleAnswer. Start, boost and finish
 * events add only sound and animation, and a popup at the end. The view books nothing itself.
 */
using Fernhollow.Game.Attractions.Snails;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Attractions.Production;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.Production;

/// <summary>A production garden: the machine, its wagons, and the board that starts and finishes it. It lies beneath the display.</summary>
public sealed partial class UISnailProduction : Node
{
    private const float StartJingleSeconds = 2.586f;

    private int _loop = SoundManager.NoVoice;
    /// <summary>
    /// A moment on the Time.Now clock, in seconds, before which the working loop stays silent so
    /// that the start jingle is heard alone.
    /// </summary>
    private double _quietUntil;

    public UISnailProduction()
    {
        Build();
        Add(new SecondTicker(RefreshView));
        StartButton.Clicked.Add(HandleStartButton);
        _informationButton.Clicked.Add(
            () => UIInfoPopup.Tell("header_snailproductionfeature".Translate(), "description_snailproductionfeature".Translate()));
        Array.ForEach(Wagons, wagon => wagon.Asks += Send);
        Module.OnMachineChanged += HandleAnswer;
        // A refusal must also reach HandleAnswer, or the scene that Send has locked would stay
        // locked.
        Module.OnMachineFail += _ => HandleAnswer();
        Module.OnStartProduction += HandleStart;
        Module.OnBoostSnail += slotId => Wagons[slotId - 1].Team.Spurt();
        Module.OnFinishProduction += HandleFinish;
    }

    /// <summary>
    /// Setting it does not redraw; the new garden appears with the next RefreshView.
    /// </summary>
    public int GardenId { get; set; }

    private static SubModule_SnailProduction Module => SubModule_SnailProduction.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    private static int Selected => FieldManager.SelectedSnailProductionId;

    private static Sprite? DropIcon => Config.DropTypes[Config.SnailProductionDropType].IconSprite;

    /// <summary>
    /// Falls back to an empty machine when the garden is not among the owned ones, so callers need
    /// no null check.
    /// </summary>
    private SnailProductionData Machine => Module.GetSnailProductionOwnedGardenById(GardenId)?.Production ?? new();

    public void RefreshView()
    {
        // Module events arrive while the view is hidden too. Leaving here also keeps the loop from
        // starting again after OnDisable has stopped it.
        if (!ActiveInScene)
        {
            return;
        }

        var machine = Machine;
        var now = FernDateTime.UtcNow;
        // A machine that has been started shows its own product, even if the player has selected
        // another since.
        var productId = machine.ProductionId ?? Selected;
        var isWorking = now < machine.End;
        _machine.Show(Config.SnailProductionIcon(productId), isWorking);
        _drops.Icon.Sprite = DropIcon;
        // During a run this is the yield so far, worked out locally from the score at this moment.
        _drops.Label.Text = CurrencyHelper.GetAmountFormated(Config.DropsFor(machine.ScoreAt(Config, now)));
        _highscore.Text = "SnailProduction_Highscore".TranslateFormatted(CurrencyHelper.GetAmountFormated(Module.GetSnailProductionHighscore(productId)));
        _feed.Active = machine.Started is null;
        _progress.Active = isWorking;
        StartButton.Active = !isWorking;
        machine.Slots.ForEach(slot => Wagons[slot.SlotId - 1].SetWagon(slot, machine, now));
        Hum(isWorking && Time.Now >= _quietUntil);
        if (machine is not { Started: { } start, End: { } end })
        {
            ShowIdle();
        }
        else if (isWorking)
        {
            (_progress.Value, _progress.Label.Text) =
                ((float)((now - start) / (end - start)), TimeHelper.GetTimeString(TimeType.DHMS, end));
        }
        else
        {
            StartButton.Text = "research_complete_button".Translate();
            // Set explicitly, because ShowIdle may have left the button disabled for lack of food.
            StartButton.Interactable = true;
        }

        MainUI.Instance.Refresh();
    }

    protected override void OnDisable() => Hum(false);

    /// <summary>
    /// For a locked selection needed is null, and both comparisons with null are false: the button
    /// is disabled, yet its text stays "start" and nothing is marked as lacking. With 30 owned and
    /// 50 needed, the button is disabled and says that products are missing.
    /// </summary>
    private void ShowIdle()
    {
        var needed = Module.GetSnailProductionLevelConfigData(Selected)?.NeededProductAmount;
        var owned = GameManager.User.Products.GetValueOrDefault(Selected)?.Amount ?? 0;
        _feed.Active = needed is not null;
        StartButton.Interactable = owned >= needed;
        (_feed.Icon.Sprite, _feed.Label.Text) = (Config.SnailProductionIcon(Selected), $"{CurrencyHelper.GetAmountFormated(owned)}/{needed}");
        _feed.Label.MarkLacking(owned < needed);
        StartButton.Text = (owned < needed ? "monsterplant_feed_not_enough_products" : "start").Translate();
    }

    /// <summary>
    /// Can be called on each refresh: _loop remembers the playing voice, so the sound is started
    /// once and stopped once. The HasInstance check covers a disable when the sound manager no
    /// longer exists.
    /// </summary>
    private void Hum(bool on)
    {
        if (on && _loop == SoundManager.NoVoice)
        {
            _loop = SoundManager.Instance.PlayNormalSound(SoundName.SnailProductionLoop, loop: true);
        }
        else if (!on && _loop != SoundManager.NoVoice && SoundManager.HasInstance)
        {
            SoundManager.Instance.StopLoopedSound(_loop);
            _loop = SoundManager.NoVoice;
        }
    }

    /// <summary>Posts a call for this garden, and locks the scene until its answer.</summary>
    private void Send(Action<int> post)
    {
        // Locked before posting, so that the answer's unlocking comes last. Whatever is passed in
        // must end in OnMachineChanged or OnMachineFail.
        Interactable = false;
        post(GardenId);
    }

    private void HandleStartButton()
    {
        // The button is hidden while the machine works, so a product here means a run whose time
        // is up.
        if (Machine.ProductionId is { } running)
        {
            FinishProduction(running);
        }
        else if (Module.GetSnailProductionLevelConfigData(Selected) is { } level)
        {
            StartProduction(level.ProductId, level.NeededProductAmount);
        }
    }

    private void StartProduction(int productId, int feedAmount)
    {
        var header = "snailProduction_start_header".Translate();
        var slots = Machine.Slots.FindAll(slot => slot.UnlockId is null);
        // The checks build on each other. No full team at all stops the start, and so does a snail
        // without a dwarf or the reverse. After that each open slot is full or empty, so a missing
        // snail alone marks an empty one, and the player is asked only if a snail and a dwarf are
        // both available to fill it.
        if (!slots.Exists(slot => slot is { Snail: not null, Dwarf: not null }))
        {
            UIInfoPopup.Tell(header, "snailProduction_noWagon_description".Translate());
        }
        else if (slots.Exists(slot => (slot.Snail is null) != (slot.Dwarf is null)))
        {
            UIInfoPopup.Tell(header, "snailProduction_noStart_description".Translate());
        }
        else if (slots.Exists(slot => slot.Snail is null)
            && SubModule_Snails.Instance.IsSnailAvailable() && Submodule_MonsterPlants.Instance.IsSingingDwarfAvailable())
        {
            UIInfoPopup.AskToStart(header, "snailProduction_start_description".Translate(), Start);
        }
        else
        {
            Start();
        }

        void Start()
        {
            // Checked in the shared local function, so it applies both to a direct start and to
            // one confirmed in the popup.
            if (FieldManager.CheckSeedsRemain([(productId, feedAmount)]))
            {
                Send(gardenId => Module.StartProduction(gardenId, productId, feedAmount));
            }
        }
    }

    private void FinishProduction(int productId)
    {
        var dropType = Config.SnailProductionDropType;
        // A local figure used only to check for room; the amount that is booked comes from the
        // result in the server's answer.
        var drops = Config.DropsFor(Machine.ScoreAt(Config, FernDateTime.UtcNow));
        if (FieldManager.CheckDropRoom(productId, drops, dropType))
        {
            Send(gardenId => Module.FinishProduction(gardenId, productId));
        }
        else
        {
            UIStorageUpgrade.OfferRoomForDrops(productId, dropType);
        }
    }

    private void HandleAnswer()
    {
        Interactable = true;
        RefreshView();
    }

    private void HandleStart(int productId, int feedAmount)
    {
        // Runs before the refresh that follows the same answer, so that refresh already keeps the
        // loop silent.
        _quietUntil = Time.Now + StartJingleSeconds;
        SoundManager.Instance.PlayNormalSound(SoundName.SnailProductionStart);
        SpawnFlyingIconsService.Instance.SpawnProducts(
            feedAmount, Config.SnailProductionIcon(productId), MainUI.Instance.StorageButton.WorldCenter, _machine.Funnel);
    }

    private void HandleFinish(ProductionYield made)
    {
        SoundManager.Instance.PlayNormalSound(SoundName.SnailProductionEnd);
        // Only the flight of the icons: the module has added the drops to the storage before this
        // event.
        SpawnFlyingIconsService.Instance.SpawnProducts(
            made.Drops, DropIcon, _machine.WorldCenter, MainUI.Instance.StorageButton.WorldCenter, MainUI.Instance.OnStorageButtonReached);
        GameManager.OpenPopup<UISnailProductionFinish>(new SnailProductionFinishPopUpData(made.Drops, made.IsNewHighscore));
    }
}
