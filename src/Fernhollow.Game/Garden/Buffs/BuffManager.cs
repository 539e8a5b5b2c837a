/*
 * Runs two separate effects. Patrol is a routine that passes over the unexpired protections once a
 * second and lets CheckForSpawning decide whether a dwarf sets out; leaving a place restarts it
 * with an empty garden. CheckCustomerCooldown is a repeating time check that starts or cancels
 * Unroll, and ShowCarpet passes the outcome to the stage. Initialize must run first, as it loads
 * the known protections and connects both effects.
 */
using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Buffs;

/// <summary>Shows the running buffs in the garden: dwarfs on patrol for the protections, a carpet for the customers.</summary>
public sealed class BuffManager : SaveLoadManager<BuffManager>
{
    private const float CarpetDelay = 1, ArrivalDelay = 2;

    private readonly Dictionary<BuffType, BuffInformation> _buffs = [];

    // Those who are not active are the pool.
    private readonly List<BuffDwarf> _dwarfs = [];

    private Routine? _patrols, _unrolling;
    private bool _isCarpetDue;

    private static bool IsGardenInView => !TutorialManager.IsScreenOpen;

    private static bool IsSpawnAllowed => GardenManager.Instance.AreFieldsInPlay && FieldsUi.Instance.ActiveInScene;

    public override void Initialize()
    {
        var gardens = SubModule_Garden.Instance;
        foreach (var (eventId, end) in gardens.Protections)
        {
            HandleAddProtection(eventId, end);
        }

        gardens.OnProtectionAdded += HandleAddProtection;
        Whereabouts.Instance.OnLeft += RestartPatrols;
        GameManager.SaveModule.AddTimeCheck(CheckCustomerCooldown, 1, repeat: true);
        RestartPatrols();
    }

    private void HandleAddProtection(string eventId, DateTime endDate)
    {
        // The id is the number of the buff type as text, so "3" becomes (BuffType)3; text that is
        // no number throws.
        var type = (BuffType)int.Parse(eventId, CultureInfo.InvariantCulture);
        // A buff that is already known keeps its entry and countdown, and only its end date moves.
        _buffs.TryAdd(type, new BuffInformation(ConfigManager.Config.OrderedBuffAnimations[type]));
        _buffs[type].EndDate = endDate;
    }

    private void RestartPatrols()
    {
        _dwarfs.ForEach(dwarf => dwarf.Release());
        // The old routine has to stop, or two would count the same buffs down at double speed.
        _patrols?.Stop();
        _patrols = StartRoutine(Patrol());
    }

    private IEnumerator<Wait> Patrol()
    {
        yield return Wait.Until(() => IsSpawnAllowed);
        yield return Wait.Seconds(ArrivalDelay);
        while (true)
        {
            // The filter is evaluated as the loop advances. Buffs it leaves out are not counted
            // down, so their countdown stands still.
            foreach (var buff in _buffs.Values.Where(buff => IsSpawnAllowed && buff.EndDate > FernDateTime.UtcNow))
            {
                CheckForSpawning(buff);
            }

            yield return Wait.Seconds(1);
        }
    }

    private void CheckForSpawning(BuffInformation buff)
    {
        // A new buff starts at 0 and is decided on its first pass. With an Interval of 5 the next
        // decision falls on the fifth pass after that. Performance mode lets the count run on
        // below zero, so a decision follows as soon as it is switched off.
        if (--buff.Countdown > 0 || GameManager.User.Settings.PerformanceMode)
        {
            return;
        }

        var looks = buff.DataBuffAnimation;
        var walking = _dwarfs.Count(dwarf => dwarf.Active && dwarf.BuffType == looks.BuffType);
        buff.Countdown = looks.Interval;
        // With MinAmount 1 and MaxAmount 3, an empty garden gets a dwarf for certain, one or two
        // walking leave it to the roll, and three allow no more.
        if (walking < looks.MaxAmount && (walking < looks.MinAmount || looks.Chance >= Chance.Range(0, 100)))
        {
            SpawnDwarf(looks);
        }
    }

    private void SpawnDwarf(DataBuffAnimation looks)
    {
        if (_dwarfs.Find(each => !each.Active) is not { } dwarf)
        {
            _dwarfs.Add(dwarf = new BuffDwarf { Name = $"Buffdwarf {_dwarfs.Count}" });
        }

        var rows = FieldsUi.Instance.HelperColumns;
        dwarf.Spawn(rows[Chance.Range(0, rows.Length)], looks);
    }

    // The carpet waits until the player can watch it being rolled out. Some gardens have no customers.
    private void CheckCustomerCooldown()
    {
        if (SubModule_Customer.Instance.NoCooldownUntil <= FernDateTime.UtcNow)
        {
            _unrolling?.Stop();
            _unrolling = null;
            _isCarpetDue = false;
        }
        else
        {
            // The routine stays in the field after it has finished, so the carpet is unrolled once
            // per buff until the branch above clears it.
            _unrolling ??= StartRoutine(Unroll());
        }

        ShowCarpet();
    }

    private IEnumerator<Wait> Unroll()
    {
        yield return Wait.Until(() => IsGardenInView);
        yield return Wait.Seconds(CarpetDelay);
        _isCarpetDue = true;
        ShowCarpet();
    }

    /// <summary>
    /// Called at every check too, so a change to a garden without customers also rolls the carpet
    /// up.
    /// </summary>
    private void ShowCarpet() =>
        GardenStage.Instance.Carpet.Show(_isCarpetDue && GardenManager.Instance.ActiveKind is { HasCustomers: true });

    private sealed class BuffInformation(DataBuffAnimation looks)
    {
        public DataBuffAnimation DataBuffAnimation => looks;

        public DateTime EndDate { get; set; }

        /// <summary>The seconds until it is decided whether another dwarf sets out.</summary>
        public int Countdown { get; set; }
    }
}
