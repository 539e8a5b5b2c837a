/*
 * Shows one field of the clearing and turns clicks on it into requests to the garden's module.
 * Load and ShowContent copy the blocker or dwarf from the garden's record, while Refresh works out
 * from state and clock what changes with time: pin, plus sign, song and shield. A click sends off
 * or pays out a dwarf, offers a removal, or opens the list of dwarfs. From a request until
 * ShowContent runs again, the field takes no further clicks.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Blockers.Screens;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Garden;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>One of the places around the plant or the hive: blocked, free, or with a dwarf who sings and offers his songs.</summary>
public sealed partial class MonsterGardenField : Node, IPointerDownHandler, IPointerEnterHandler
{
    public const float DwarfHeight = 320;

    private const float Depth = 70;
    private const int NoticeSize = 45;

    // The server is never asked for a song too early.
    private static readonly TimeSpan s_pinDelay = TimeSpan.FromSeconds(2);

    private readonly RootedImage _ground = new(), _blocker = new();
    private readonly DwarfFigure _dwarf = new DwarfFigure().Sized(240, DwarfHeight).At(Anchor.Center, Anchor.Bottom, y: -Gap.Small);
    private readonly Image _pin = new Image(Art.Get("Garden_Monster/pin")) { HitTarget = true }.Sized(128, 146).At(Anchor.TopRight, y: Gap.Large);
    private readonly Icon _vacancy = new Icon(IconSize.Small, KitArt.Plus).At(Anchor.Center, y: Gap.Large);
    private readonly ShieldAnimation _shield = new(ClearingLayout.Current.Scale);
    private readonly Particles _notes = new Particles(Notes).Sized(Gap.Huge).At(Anchor.Center, y: DwarfHeight / 2);
    /// <summary>
    /// Set before a request or the list of dwarfs goes out, and cleared by ShowContent or when the
    /// list hands back no dwarf. Meanwhile clicks are ignored and the pin stays hidden.
    /// </summary>
    private bool _awaitsAnswer;

    public MonsterGardenField(int fieldId)
    {
        FieldId = fieldId;
        Name = $"Field {fieldId}";
        HitTarget = true;
        Size = new Vector2(290, DwarfHeight);
        // The pivot lies 70 above the lower edge: 70 / 320, about 0.22 of the height. Size is set
        // first because the ratio needs the height.
        Pivot = new Vector2(0.5f, Depth / Height);
        _ground.Show(Art.Get("Garden_Monster/GroundNormal"));
        // What hangs on Spot jumps with it when it is punched; the pin and the shield hang on the
        // field and stay still.
        this.With(Spot.At(Pivot, Anchor.Center).With(_ground, _vacancy, _blocker, _dwarf, _notes), _pin, _shield);
    }

    public int FieldId { get; }

    public FieldBlockedState FieldBlockedState { get; private set; }

    /// <summary>
    /// The visible pin is itself the record of readiness, so hiding it also stops a second
    /// collection.
    /// </summary>
    public bool IsPinReady => _pin.Active;

    /// <summary>The middle of the ground, on which things stand.</summary>
    public Node Spot { get; } = new();

    private static ParticleEffect Notes => new(Art.Get("Garden_Monster/note"))
    {
        PerSecond = 0.5f,
        Life = (1.4f, 1.8f),
        Speed = (90, 130),
        Direction = (40, 140),
        Spin = (-20, 20),
    };

    /// <summary>Shows a garden that has just been entered, and forgets what was under way in the one before.</summary>
    public void Load(ChoirManager manager)
    {
        // Comes first, so that work left from the last garden cannot touch the content shown next.
        ForgetClearing();
        ShowContent(manager);
    }

    /// <summary>Shows what the garden's record has on this field.</summary>
    public void ShowContent(ChoirManager manager)
    {
        var blocker = manager.Garden.BlockerOn(FieldId);
        var dwarf = manager.Garden.DwarfOn(FieldId);
        // A blocker outranks a dwarf; a field with neither is free.
        FieldBlockedState = blocker?.State ?? (dwarf is null ? FieldBlockedState.NotBlocked : FieldBlockedState.BlockedSingingDwarf);
        // The record now holds the answer, so the field may be clicked again.
        _awaitsAnswer = false;
        _dwarf.Active = dwarf is not null;
        _ground.Active = blocker is null;
        _blocker.Show(blocker is null ? null : Art.Get($"Garden_Monster/Event{blocker.EventId}"));
        if (dwarf is not null)
        {
            // Only dwarfs on the right half are mirrored; one at X = 0 is not. The field must have
            // its place by now.
            _dwarf.ChangeSkin(dwarf.DwarfId).Mirrored = Position.X > 0;
        }
    }

    public void Refresh(ChoirManager manager)
    {
        var state = manager.State;
        var dwarf = manager.Garden.DwarfOn(FieldId);
        var sings = dwarf is not null && state != GrowthState.Resting;
        // Null without a dwarf or a next pin, which also keeps the pin hidden below.
        var untilPin = dwarf?.NextPin + s_pinDelay - FernDateTime.UtcNow;
        // While the crop grows, the pin waits for its time plus the delay: due at 12:00:00, it is
        // still hidden at 12:00:01 and shows at 12:00:03. Once the crop is ripe, a pin with any
        // due time shows at once.
        _pin.Active = sings && !_awaitsAnswer && untilPin is { } left && (state == GrowthState.Ripe || left < TimeSpan.Zero);
        _vacancy.Active = state == GrowthState.Resting && FieldBlockedState == FieldBlockedState.NotBlocked;
        _dwarf.ChangeAnimation(sings ? SingingDwarfAnimationName.Singing : SingingDwarfAnimationName.Idle);
        _notes.Active = sings;
        // Refresh runs every second, so only a stopped effect is started.
        if (sings && !_notes.IsPlaying)
        {
            _notes.Play();
        }

        // During a removal the shield counts the process instead. Otherwise it shows whole seconds
        // until the pin, cut off and not below 0: 1.9 becomes 1 and -3 becomes 0.
        if (!IsEventClearing)
        {
            _shield.RefreshTime(Math.Max(0, (int)(untilPin?.TotalSeconds ?? 0)));
        }
    }

    void IPointerEnterHandler.OnPointerEnter(PointerEvent pointer)
    {
        // Sweeping over the fields with the pointer held shows each dwarf's timer without a click.
        if (Pointer.IsHeld && ChoirManager.Shown is { } manager)
        {
            Spot.Punch(0.08f);
            ShowPinTimer(manager);
        }
    }

    void IPointerDownHandler.OnPointerDown(PointerEvent pointer)
    {
        Spot.Punch(0.08f);
        // The punch above answers every press, but nothing else happens while no garden is shown,
        // the module is busy, a removal runs or this field awaits its answer.
        if (ChoirManager.Shown is not { Module.IsBusy: false } manager || IsEventClearing || _awaitsAnswer)
        {
            return;
        }

        var garden = manager.Garden;
        var rests = manager.State == GrowthState.Resting;
        if (rests && Pointer.IsRepeated)
        {
            // The second half of a double click would undo the first, or send away the dwarf just chosen from the list.
            return;
        }

        // A dwarf or a blocker is dealt with in every growth state; only an empty field depends on
        // rest, since dwarfs are placed before the crop starts.
        if (garden.DwarfOn(FieldId) is { } dwarf)
        {
            ClickDwarf(manager, dwarf, rests);
        }
        else if (garden.BlockerOn(FieldId) is { } blocker)
        {
            OfferRemoval(new EventPopupData(blocker.State, FieldId, blocker.BlockerId));
        }
        else if (rests)
        {
            PlaceDwarf(manager);
        }
        else
        {
            FlyingTextService.Instance.SpawnFlyingText(manager.Texts.AlreadyGrowing.Translate(), this, NoticeSize);
        }
    }

    protected override void OnCreate() => _pin.ShiftTo(new Vector2(0, Gap.Medium), 0.5f, Ease.InOutSine).Looping();

    private static void OfferRemoval(EventPopupData blocker)
    {
        if (blocker.FieldBlockedState == FieldBlockedState.BlockedTent)
        {
            GameManager.OpenPopup<UIMonsterBlockerOffer>(blocker);
        }
        else
        {
            GameManager.OpenPopup<UIMonsterEventPopUp>(blocker);
        }
    }

    private void ClickDwarf(ChoirManager manager, MonsterGardenDwarfData dwarf, bool rests)
    {
        if (rests)
        {
            // Set before the call, so that an answer can clear it however soon it comes.
            _awaitsAnswer = true;
            manager.Module.RemoveSingingDwarf(manager.Garden.GardenId, FieldId, dwarf.DwarfId);
        }
        else if (IsPinReady)
        {
            _awaitsAnswer = true;
            // Hidden now and not at the next Refresh, so the song cannot be collected twice.
            _pin.Active = false;
            MonsterGardenStage.Instance.SpawnDwarfPinStars(_pin.WorldCenter);
            SoundManager.Instance.PlayNormalSound(SoundName.HarvestPrize);
            manager.Module.CollectSingingDwarfPin(manager.Garden.GardenId, FieldId);
        }
        else
        {
            ShowPinTimer(manager);
        }
    }

    private void PlaceDwarf(ChoirManager manager)
    {
        // The field is held while the list is open. A chosen dwarf keeps it held until the answer;
        // a null choice frees it.
        _awaitsAnswer = true;
        GameManager.OpenPopup<UISingingDwarfHouse>(new SingingDwarfHousePopUpData { SelectFirstUnused = true, Callback = Place });

        void Place(SingingDwarfData? dwarf)
        {
            _awaitsAnswer = dwarf is not null;
            if (dwarf is not null)
            {
                GameManager.PopUpModule.GetPopupOfType<UISingingDwarfHouse>()?.OnClickClose();
                manager.Module.PlaceSingingDwarf(manager.Garden.GardenId, FieldId, dwarf);
            }
        }
    }

    private void ShowPinTimer(ChoirManager manager)
    {
        // Nothing is due at rest, and a ripe crop shows the pin itself, so the timer belongs to
        // growth alone. A shield already open is left as it is, without a second sound.
        if (manager.State == GrowthState.Growing && !_shield.IsShown && manager.Garden.DwarfOn(FieldId) is { NextPin: not null } dwarf)
        {
            _shield.ShowTime(Wardrobe.OfDwarf(dwarf.DwarfId).Portrait, offersSkip: false, autoHide: true);
            SoundManager.Instance.PlayNormalSound(SoundName.ShowShield, pitch: true);
            // Fills in the remaining time now, instead of up to a second later.
            Refresh(manager);
        }
    }
}
