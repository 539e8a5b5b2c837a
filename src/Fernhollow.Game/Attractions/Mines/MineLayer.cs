/*
 * Shows one mine and turns clicks into calls. Setup redraws the layer from the data in
 * SubModule_Mine: it stores the Status first, which SetDwarf, SetButtons, SetLocked and
 * SetProgress then go by. UIMine repeats it on each tick and after answers, so it must bear being
 * run at any time. Clicks that alter the mine go through _send to the module, whose events lead
 * back to Setup. CaveIn plays on across later Setups, and _caving keeps SetProgress from moving
 * the rock meanwhile.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Mines;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.Mines;

/// <summary>A mine's gallery: boarded up, waiting, being dug, or flooded after a run.</summary>
public sealed partial class MineLayer : Node, IUpdate
{
    /// <summary>Where across the gallery the rock begins before a run, and where when it is through.</summary>
    private const float FaceStart = 0.62f, FaceEnd = 1.02f;

    /// <summary>
    /// The flood waits for the cave-in to end, so the gallery is full 2 + 5 = 7 seconds after
    /// CaveIn.
    /// </summary>
    private const float CaveInSeconds = 2, FloodSeconds = 5, CurrentSpeed = 30;

    private readonly DataMineLevels _level;
    private readonly Action<Action> _send;
    private Tween? _caving;
    /// <summary>
    /// Only a wish until StartMine sends it along; the pickaxe itself is taken off when the answer
    /// arrives.
    /// </summary>
    private bool _wantsPickaxe;

    /// <param name="send">Runs an action that posts a call.</param>
    public MineLayer(DataMineLevels level, Action<Action> send)
    {
        (_level, _send) = (level, send);
        // Has to come after the level is stored, since it reads the skin, and before anything
        // below touches the placed nodes.
        Build();
        _title.Text = $"Mine_Name_{level.Skin}".Translate();
        // With the pivot at the bottom, scaling the height from 0 to 1 in CaveIn makes the liquid
        // rise from the floor.
        _liquid.Pivot = Anchor.Bottom;
        _liquid.SetOffsets(Vector2.Zero, new Vector2(0, -250));
        DwarfButton.Clicked.Add(ClickDwarfButton);
        // Mine is read when the call is made, not when the handler is added, so the id is that of
        // the dwarf standing there then, or 0 if there is none.
        DwarfRemoveButton.Clicked.Add(() => send(() => Module.RemoveDwarf(level.Level, Mine?.Dwarf?.DwarfId ?? 0)));
        PickaxeButton.Clicked.Add(ClickPickaxeButton);
    }

    /// <summary>
    /// As fresh as the last Setup; UIMine reads it right after calling that.
    /// </summary>
    public MineStatus Status { get; private set; }

    private static SubModule_Mine Module => SubModule_Mine.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// Null for a locked mine, which has no entry in the dictionary.
    /// </summary>
    private DataMine? Mine => Module.Mines.GetValueOrDefault(_level.Level);

    /// <summary>Whether a flood is water rather than acid, which follows from the hour at which it ends.</summary>
    public static bool IsWater(DateTime cooldown)
    {
        // The same end time gives the same liquid on every redraw. Day times hour is at most 31 *
        // 23 = 713, so the shifts boil down to comparing bit 0 with bit 4 of the seed: water if
        // they differ. Day 3 at 5 o'clock gives 15, whose bits are 1 and 0, so water; day 17 at 1
        // o'clock gives 17, with both bits set, so acid.
        var seed = (uint)(cooldown.Day * cooldown.Hour);
        return uint.IsOddInteger(seed ^ ((seed ^ (seed << 13)) >> 17));
    }

    public void Setup()
    {
        // An empty mine lets the code below read its fields without null checks, while the status
        // still comes from the real entry and falls back to Locked.
        var mine = Mine ?? new DataMine();
        var now = FernDateTime.UtcNow;
        Status = Mine?.StatusAt(now) ?? MineStatus.Locked;
        var isInRun = Status is MineStatus.UnlockedInLayer or MineStatus.Running or MineStatus.Finished;
        _wall.Sprite = Art.Get(isInRun ? "MineAtlas/Gallery_on" : "MineAtlas/Gallery_off");
        _lamps[0].Sprite = _lamps[1].Sprite = Art.Get(isInRun ? "MineAtlas/Lamp_on" : "MineAtlas/Lamp_off");
        _boards.Active = UnlockButton.Active = Status == MineStatus.Locked;
        _warning.Active = _liquid.Active = Status == MineStatus.Cooldown;
        _liquid.Sprite = Art.Get(IsWater(mine.Cooldown.GetValueOrDefault()) ? "MineAtlas/Liquid_water" : "MineAtlas/Liquid_acid");
        _timerPlate.Active = Status is MineStatus.Running or MineStatus.Cooldown;
        // Counts down to the end of the digging if there is one, else to the end of the flood. The
        // last fallback, now, only keeps the argument from being null.
        _timer.Text =
            TimeHelper.GetTimeString(mine.End is null ? TimeType.OnlyThree : TimeType.HMS, mine.End ?? mine.Cooldown ?? now).TrimEnd();
        _timeLimitPlate.Active = _level.MaxDurationMinutes > 0;
        // The subtraction binds tighter than the ??, so without a collapse time the difference is
        // null and the full limit is shown, such as 1 hour 30 for 90 minutes.
        var limit = TimeHelper.GetTimeString(TimeType.HMS, mine.CollapseAt - now ?? TimeSpan.FromMinutes(_level.MaxDurationMinutes));
        _timeLimit.Text = isInRun ? limit.TrimEnd() : "Mine_TimeLimit".TranslateFormatted(limit.TrimEnd());
        SetDwarf(mine);
        SetButtons(mine);
        // Must follow SetButtons, which gives the button its normal action; here that is replaced
        // by a refusal.
        if (StartButton.Active && mine.Dwarf is null)
        {
            StartButton.SetButton(ButtonStyle.Grey, () => this.SayRefusal("mine_no_dwarf"));
        }

        SetLocked();
        SetProgress(mine, now);
    }

    /// <summary>The rock slides back, and the gallery fills.</summary>
    public void CaveIn(bool collapsed)
    {
        if (collapsed)
        {
            this.SayRefusal("mine_collapsed");
        }
        else
        {
            SoundManager.Instance.PlayNormalSound(SoundName.MineCollapse);
        }

        _dust.Play();
        // Starts flat and grows only after the delay. The liquid has to be active already, so
        // UIMine calls Setup before CaveIn.
        _liquid.Scale = new Vector2(1, 0);
        _liquid.ScaleYTo(1, FloodSeconds).Delayed(CaveInSeconds);
        // Runs the progress backwards from 1 to 0, wherever the rock stood before: at t = 0.25 the
        // edge is at 0.62 + 0.4 * 0.75 = 0.92.
        _caving = this.Tween(CaveInSeconds, t => MoveFace(1 - t));
    }

    void IUpdate.Update()
    {
        // The remainder by the sprite's width keeps the shift within one tile, where the pattern
        // repeats, so it neither jumps nor grows without end.
        if (_liquid is { Active: true, Sprite: { } waves })
        {
            _liquid.TileShift = new Vector2((_liquid.TileShift.X + (CurrentSpeed * Time.Delta)) % waves.Size.X, 0);
        }
    }

    /// <summary>
    /// Setup never touches the scale, so a layer hidden in the middle of a flood gets its full
    /// height back here.
    /// </summary>
    protected override void OnDisable() => _liquid.Scale = Vector2.One;

    private void SetDwarf(DataMine mine)
    {
        // A dwarf can be placed or taken away before a run and between its layers, but not while
        // it digs, when a layer waits to be finished, or during a flood.
        var canChange = Status is MineStatus.Unlocked or MineStatus.UnlockedInLayer;
        _dwarf.Active = mine.Dwarf is not null;
        (DwarfButton.Active, DwarfRemoveButton.Active) = (canChange && !_dwarf.Active, canChange && _dwarf.Active);
        if (mine.Dwarf is { } dwarf)
        {
            _dwarf.ChangeSkin(dwarf.DwarfId, DwarfStatus.Mine)
                .ChangeAnimation(Status == MineStatus.Running ? SingingDwarfAnimationName.Mining : SingingDwarfAnimationName.Idle);
        }

        // The wish lapses as soon as the run has begun or no pickaxe is left, so later layers are
        // started without one.
        _wantsPickaxe &= Status == MineStatus.Unlocked && GameManager.User.Pickaxes > 0;
        PickaxeButton.Active = Status == MineStatus.Unlocked;
        PickaxeButton.SetButtonStyle(_wantsPickaxe ? ButtonStyle.Gold : ButtonStyle.Blue);
        _pickaxes.Label.Text = $"{GameManager.User.Pickaxes}";
    }

    private void SetButtons(DataMine mine)
    {
        StartButton.Active = Status is MineStatus.Unlocked or MineStatus.UnlockedInLayer or MineStatus.Finished;
        // Undoes what an earlier Setup may have left when a drop was lacking.
        StartButton.Interactable = true;
        _bubble.Active = false;
        if (Status == MineStatus.Unlocked)
        {
            // A premium price above zero wins over the price in coins.
            var (currency, price) =
                _level.StartPriceHC > 0 ? (CurrencyIds.Premium, _level.StartPriceHC) : (CurrencyIds.Money, _level.StartPriceSC);
            StartButton.SetButton(ClickStart, currency, price);
            // Puts the caption before the text already on the button, so it has to come after
            // SetButton.
            StartButton.Text = $"{"mine_startlayer".Translate()}: {StartButton.Text}";
            return;
        }

        var isDug = Status == MineStatus.Finished;
        StartButton.Text = (isDug ? "mine_finishlayer" : "mine_startlayer").Translate();
        StartButton.CurrencyIcon.Active = false;
        StartButton.SetButton(isDug ? ButtonStyle.Green : ButtonStyle.Blue, isDug
            ? () => _send(() => Module.FinishMine(mine.Level)) : ClickStart);
        // The pattern also tests for null: a layer that needs no drop skips the block and leaves
        // the bubble hidden.
        if (Status == MineStatus.UnlockedInLayer && mine.Need is var (productId, amount, type))
        {
            var isHeld = FieldManager.CheckDropStorage(productId, amount, type);
            _bubble.Active = true;
            _dropIcon.Sprite = Config.DropTypes[type].IconSprite;
            StartButton.Interactable = isHeld;
            _need.Show(productId, CurrencyHelper.GetAmountFormated(amount));
            _need.Label.MarkLacking(!isHeld);
            DropsButton.Active = !isHeld;
            // Set, not Add, because Setup runs again and again and handlers would otherwise pile
            // up.
            DropsButton.Clicked.Set(() => DropSources.Explain(productId, type));
        }
    }

    private void SetLocked()
    {
        if (Status != MineStatus.Locked || Config.MineUnlock(_level.Level) is not { } unlock)
        {
            return;
        }

        // The level is looked at first, so a quest is named only to players whose level is high
        // enough. Null means that the mine can be bought.
        var obstacle = GameManager.User.Level < unlock.UserLevel ? $"{"minelayer_level".Translate()} {unlock.UserLevel}"
            : unlock.QuestId != 0 ? $"{"minelayer_quest".Translate()} {unlock.QuestId}"
            : null;
        UnlockButton.Interactable = obstacle is null;
        if (obstacle is null)
        {
            var (currency, price) = unlock.SC > 0 ? (CurrencyIds.Money, unlock.SC) : (CurrencyIds.Premium, unlock.HC);
            UnlockButton.SetButton(() => _send(() => Module.UnlockMine(unlock)), currency, price);
        }
        else
        {
            UnlockButton.Text = obstacle;
            UnlockButton.CurrencyIcon.Sprite = KitArt.Lock;
            UnlockButton.CurrencyIcon.Active = true;
        }
    }

    private void SetProgress(DataMine mine, DateTime now)
    {
        var dug = (double)mine.CompletedLayers.Count;
        if (mine is { Dwarf: { } dwarf, End: { } end })
        {
            // Adds the dug share of the current layer. With 15 of 60 minutes left it is 0.75;
            // after two finished layers out of five that makes 2.75 / 5 = 0.55. The clamp holds it
            // at 1 once the end has passed.
            dug += Math.Clamp(1 - ((end - now) / mine.DiggingTime(Config, dwarf)), 0, 1);
        }

        if (Status == MineStatus.Running && ActiveInScene)
        {
            _dust.Emit(2);
        }

        // A Setup during the cave-in would otherwise make the rock jump to its place in the middle
        // of the slide.
        if (_caving is not { IsRunning: true })
        {
            MoveFace((float)dug / _level.Layers.Length);
        }
    }

    private void MoveFace(float progress)
    {
        // Progress 0 puts the edge at 0.62, 0.55 at 0.84, and 1 at 1.02, where the face has no
        // width left.
        var left = float.Lerp(FaceStart, FaceEnd, progress);
        (_face.AnchorMin, _face.AnchorMax) = (new Vector2(left, 0), new Vector2(FaceEnd, 1));

        // The rock's pattern stays where it is while its edge moves.
        _rock.TileShift = new Vector2((FaceStart - left) * (Width - (2 * Rim)), 0);
    }

    private void ClickStart()
    {
        SoundManager.Instance.PlayNormalSound(SoundName.MineStart);
        _send(() => Module.StartMine(_level.Level, _wantsPickaxe));
    }

    private void ClickDwarfButton() => GameManager.OpenPopup<UISingingDwarfHouse>(new SingingDwarfHousePopUpData
    {
        UseCase = HelperUseCase.Mine,
        SelectFirstUnused = true,
        Callback = dwarf =>
        {
            // Null means that no dwarf was chosen, and nothing is sent.
            if (dwarf is not null)
            {
                GameManager.PopUpModule.GetPopupOfType<UISingingDwarfHouse>()?.OnClickClose();
                _send(() => Module.PlaceDwarf(_level.Level, dwarf.DwarfId));
            }
        },
    });

    private void ClickPickaxeButton()
    {
        if (GameManager.User.Pickaxes > 0)
        {
            // Nothing is sent yet; Setup is called just to recolour the button at once.
            _wantsPickaxe = !_wantsPickaxe;
            Setup();
            return;
        }

        UIInfoPopup.Tell("mine_nopickaxe_header".Translate(), "mine_nopickaxe_description".Translate());
    }
}
