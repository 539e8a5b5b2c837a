/*
 * Rolls every 30 seconds for each kind in SpawnObject.All and sends those that win across the
 * garden, singly or in a crowd. CheckSpawn decides who comes, SpawnDwarf builds the walker through
 * Create, and the walker then crosses one of two rows. The rows' children are the manager's record
 * of who is still out, and Walkers reads them. Initialize must run before SpawnDwarf, which picks
 * from the rows. Coin dwarfs also depend on the day's count in SubModule_Garden, which they change
 * themselves.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Dwarves.Wanderers;

/// <summary>Now and then sends dwarfs and critters across the front of the garden.</summary>
public sealed class RandomDwarfManager : SaveLoadManager<RandomDwarfManager>
{
    private const int IntervalSeconds = 30;
    private const float LongestMassGap = 0.5f;

    /// <summary>
    /// Empty until Initialize fills it; SpawnDwarf would find no row to index before that.
    /// </summary>
    private Node[] _rows = [];

    private static FernConfigData Config => ConfigManager.Config;
    private static bool IsSpawnAllowed => GardenManager.Instance.ActiveKind is { HasWanderers: true };
    /// <summary>
    /// The count includes coin dwarfs who are still walking, so with a limit of 5 and 5 of them out
    /// or collected, no further one is made.
    /// </summary>
    private static bool IsDayUsedUp => SubModule_Garden.Instance.MinigameCollected >= Config.MiniGameMaxCollect;
    /// <summary>
    /// Builds a new list at each read, so SendAway can destroy walkers without looping over the
    /// rows' own children.
    /// </summary>
    private List<CharacterAnimation> Walkers => [.. _rows.SelectMany(row => row.Children).OfType<CharacterAnimation>()];

    public override void Initialize()
    {
        // They pass in front of the bed, where they are in nobody's way.
        var foot = GameSettings.Current.Landscape ? 0 : 220;
        _rows = [AddRow(foot + Gap.Small), AddRow(foot)];

        var backend = GameManager.SaveModule;
        // The count taken over from the save may belong to an earlier day; it survives here only
        // if MinigameFirstCollect is today.
        SubModule_Garden.Instance.ResetMinigameCollected();
        backend.OnNewDay += SubModule_Garden.Instance.ResetMinigameCollected;

        // One who was counted yesterday must not be collected today.
        backend.OnNewDay += SendAway;
        backend.AddTimeCheck(CheckSpawn, IntervalSeconds, repeat: true);
        Whereabouts.Instance.OnLeft += SendAway;
    }

    /// <summary>Sends one walker out, if his kind may come now.</summary>
    public CharacterAnimation? SpawnDwarf(SpawnObject kind)
    {
        var isSpared = GameManager.User.Settings.PerformanceMode && kind.ObjectType is not (SpawnObjectType.Offer or SpawnObjectType.Coin);
        if (!IsSpawnAllowed || isSpared || Create(kind) is not { } walker)
        {
            return null;
        }

        // A sign can only be read on a dwarf who walks to the left.
        var reach = GameSettings.Current.Landscape ? 1050 : 500;
        var start = kind.ObjectType == SpawnObjectType.Offer || Chance.Range(0, 2) == 1 ? reach : -reach;
        _rows[Chance.Range(0, _rows.Length)].Add(walker).Spawn(start, -start, kind.SkinName, kind.AnimationName);
        return walker;
    }

    private static Node AddRow(float y) =>
        GardenStage.Instance.Parent!.Add(new Node("Wanderers") { SortingOrder = GardenOrders.Helpers }.Sized(0).At(Anchor.Bottom, y: y));

    private CharacterAnimation? Create(SpawnObject kind) => kind.ObjectType switch
    {
        SpawnObjectType.Default => new CharacterAnimation("Critter", kind.Scale),
        SpawnObjectType.Coin when !IsDayUsedUp => new RandomDwarf(),
        SpawnObjectType.Offer when NextOffer() is { } offer && RandomPremiumDwarf.DiscountOf(offer) > 0 => new RandomPremiumDwarf(offer),
        SpawnObjectType.Cashback when ContestManager.HasContestLevel =>
            ContestManager.GetActiveContest(ParkContestType.cashback) is { } contest ? new RandomCashbackDwarf(contest) : null,
        _ => null,
    };

    /// <summary>
    /// Null while an offer dwarf is still out, so two never walk at once, and null until the
    /// payment service is ready.
    /// </summary>
    private PremiumOffer? NextOffer() => PaymentManager.Instance.Initialized && !Walkers.OfType<RandomPremiumDwarf>().Any()
        ? SubModule_Premium.Instance.GetRandomOfferOfCategory((int)ShopCategory.DwarfOffer, checkIfPossible: true)
        : null;

    private void CheckSpawn()
    {
        foreach (var kind in IsSpawnAllowed ? SpawnObject.All : [])
        {
            // One roll from 0 to 99 serves both tests. For "Coin", 0 to 12 sends a single dwarf,
            // 13 and 14 start a crowd, and anything higher sends nobody.
            var roll = Chance.Range(0, 100);
            // An offer's own Chance is not used; the config sets how often it comes.
            var chance = kind.ObjectType == SpawnObjectType.Offer ? Config.DwarfOfferSpawnChance : kind.Chance;
            if (chance >= roll && (kind.Biomes is [] || kind.Biomes.Contains(FieldManager.ActualBiome.Name)))
            {
                SpawnDwarf(kind);
            }
            else if (kind.ChanceMassSpawn > 0 && kind.ChanceMassSpawn >= roll)
            {
                StartRoutine(MassSpawn(kind));
            }
        }
    }

    private IEnumerator<Wait> MassSpawn(SpawnObject kind)
    {
        // The upper bound is exclusive, hence the + 1: "Coin" gets 2 to 4. Coin dwarfs raise the
        // day's count as they set out, so the test before each one can end a crowd early.
        for (var left = Chance.Range(kind.MassSpawnMinAmount, kind.MassSpawnMaxAmount + 1); left > 0 && !IsDayUsedUp; left--)
        {
            // SpawnDwarf checks the garden again each time, so a crowd under way sends nobody into
            // a garden without wanderers.
            SpawnDwarf(kind);
            yield return Wait.Seconds(Chance.Range(0, LongestMassGap));
        }
    }

    /// <summary>
    /// Coin dwarfs who leave uncollected give their place in the day's count back; after a reset to
    /// 0 that changes nothing, as the count stops at 0.
    /// </summary>
    private void SendAway() => Walkers.ForEach(walker => walker.DestroyMe());
}
