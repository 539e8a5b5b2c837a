/*
 * Turns the state of one bed into what is visible and clickable. The constructor stacks the layers
 * once, and Refresh then reads the bed's data anew and switches them on or off, so it has to be
 * called again whenever the data, the clock or the placing of a patient changes. Clicks on Button
 * are left to the owner, while buying a locked bed goes out through the callback given at
 * construction.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.MonsterPlants.Helpers;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

/// <summary>One bed of the ward: locked, free, or with a patient who waits, is being treated or is cured.</summary>
public sealed class HospitalBed : Node
{
    private const float BedWidth = 500, BedHeight = 305, MattressHeight = 120, LyingScale = 0.88f;

    private readonly Image _frame = new Image().Fill(), _blanket = new Image(Art.Get("DwarfHealer/Blanket")).Fill();
    private readonly Icon _arrow = new(IconSize.Small, Art.Get("DwarfHealer/Here"));
    private readonly DwarfFigure _patient = new();
    private readonly ProgressBar _bar = new(64);
    private readonly Action<int, int> _buy;
    /// <summary>
    /// The skin and sickness that the figure wears now, the sickness being null once he is cured.
    /// ShowPatient compares against it, so the figure is dressed again only when one of the two
    /// changes.
    /// </summary>
    private (int Skin, int? Sickness) _look;

    /// <param name="buy">Gets the currency and the price.</param>
    public HospitalBed(int bedId, Action<int, int> buy)
    {
        (BedId, _buy) = (bedId, buy);
        var scale = WardLayout.Current.Scale;
        // Bed ids start at 1 and the array at 0, so bed 1 takes Beds[0]. An id beyond the places
        // of the layout throws here.
        var place = WardLayout.Current.Beds[bedId - 1];
        var lying = Patient.Stature * LyingScale * scale;
        this.Sized(BedWidth * scale, BedHeight * scale).At(Anchor.Bottom, place.X, place.Y).With(
            _frame,
            _patient.Sized(lying.X, lying.Y).At(Anchor.Bottom, y: MattressHeight * scale),
            _blanket,
            _bar.Wide(Width - Gap.Large).At(Anchor.Top, Anchor.Bottom),
            Bubble.At(Anchor.Top, Anchor.Bottom, Width / 4, -Gap.Medium),
            _arrow.At(Anchor.Top, Anchor.Center),
            Button.Fill(new Insets(0, -Gap.Huge, 0, 0)),
            Lock.AtMost(Width).At(Anchor.Center));
    }

    public int BedId { get; }
    public Button Button { get; } = new Button().Named("Bed");
    public NeedBubble Bubble { get; } = new();
    public PlaceLock Lock { get; } = new(isNarrow: !GameSettings.Current.Landscape);

    /// <summary>Null while the player does not own it.</summary>
    public BedData? Data => Submodule_DwarfHealer.Instance.HospitalData.Bed(BedId);

    private static FernConfigData Config => ConfigManager.Config;

    /// <param name="isPlacing">A patient waits to be shown to a bed.</param>
    public void Refresh(bool isPlacing)
    {
        var bed = Data;
        var isTaken = bed is { Occupied: true };
        // A comparison with null is false, so neither a locked bed nor a patient without treatment
        // counts as cured.
        var isCured = bed?.End <= FernDateTime.UtcNow;
        _frame.Sprite = Art.Get(isTaken ? "DwarfHealer/Bed" : "DwarfHealer/MadeBed");
        _frame.GreyScale = Lock.Active = bed is null;
        _patient.Active = _blanket.Active = isTaken;
        // The whole ward is not interactable while a patient is being placed. Ignoring the parent
        // groups keeps the free beds clickable all the same.
        _arrow.Active = Button.IgnoreParentGroups = isPlacing && bed is { Occupied: false };
        _bar.Active = bed?.End is not null;
        Bubble.Active = isTaken && bed?.End is null;
        if (bed is null)
        {
            var row = Config.HospitalBeds[BedId];
            Lock.Show(row.UnlockedByQuestId, row.PriceHC, ButtonStyle.Gold, _buy);
        }
        else if (isTaken)
        {
            ShowPatient(bed, isCured);
        }

        // Three cases take a click: a free bed during placing, a cured patient, and a patient
        // whose treatment has not begun. A running treatment takes none.
        Button.Interactable = _arrow.Active || isCured || Bubble.Active;
    }

    public void Sparkle()
    {
        var burst = Add(new Particles(Sparkles.Burst));
        burst.Stopped += burst.Destroy;
        burst.Play();
    }

    protected override void OnCreate() => _arrow.ShiftTo(new Vector2(0, Gap.Medium), 0.4f).Looping(backAndForth: true);

    private void ShowPatient(BedData bed, bool isCured)
    {
        // A treatment names its own sickness; without one the first in the bed's list counts, so
        // that list must not be empty then.
        var sickness = Config.Sickness[bed.Treatment ?? bed.Sickness[0]];
        (int Skin, int? Sickness) look = (DwarfHealerManager.GetDwarfSkinByBedId(BedId), isCured ? null : sickness.Id);
        if (_look != look)
        {
            _look = look;
            Patient.Dress(_patient, look.Skin, isCured ? null : sickness);
        }

        _patient.ChangeAnimation(isCured ? SingingDwarfAnimationName.Idle_Liegen_Gesund : SingingDwarfAnimationName.Idle_Liegen_Krank);
        Bubble.Show(sickness);
        if (isCured)
        {
            (_bar.Value, _bar.Label.Text) = (1, "research_complete_finished".Translate());
        }
        else if (bed.End is { } end)
        {
            _bar.CountDownTo(end, Config.DurationOf(sickness.Id, bed.Boosters));
        }
    }
}
