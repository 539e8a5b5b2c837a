using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Core;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>The player's snails, from which every feature borrows, and their races.</summary>
public sealed class SubModule_Snails : SubModule<SubModule_Snails>
{
    public event Action? OnSnailOverview;
    public event Action? OnUpgradeSnail;
    public event Action<string>? OnUpgradeSnailFail;
    public event Action<SnailRaceData>? OnStartSnailRace;
    public event Action<string>? OnStartSnailRaceFail;
    public event Action<SnailRaceData>? OnBoostSnailRace;

    /// <summary>The race's prize is booked; the levels and best distances follow with the next overview.</summary>
    public event Action<FinishSnailRaceResponseData>? OnFinishSnailRace;
    public event Action<string>? OnFinishSnailRaceFail;

    /// <summary>Each overview replaces the records, so look a snail up again rather than keep it.</summary>
    public List<SnailsData> Snails { get; private set; } = [];

    /// <summary>The level reached on each track that is open.</summary>
    public Dictionary<int, int> Races { get; private set; } = [];

    public Dictionary<int, int> Highscores { get; private set; } = [];

    public SnailRaceData? RunningRace { get; private set; }

    public bool HasLicense { get; private set; }

    public SnailsData? GetOwnedSnailById(int snailId) => Snails.Kind(snailId);

    public int GetSnailLevel(int snailId) => GetOwnedSnailById(snailId)?.Level ?? 0;

    /// <summary>Whether some snail is free to be placed.</summary>
    public bool IsSnailAvailable() => Snails.Exists(snail => !snail.IsInUse);

    public bool IsRaceFinished() => RunningRace?.Finished < FernDateTime.UtcNow;

    public void AddSnail(int snailId, int amount) => Snails.AddCopies(snailId, amount);

    public void AddLicense() => HasLicense = true;

    public void GetSnailOverview() => Post(ApiCalls_Snails.SnailOverview, answer =>
    {
        (Snails, HasLicense, Races, Highscores) = answer;
        OnSnailOverview?.Invoke();
    });

    public void GetRaceTrackOverview() => Post(ApiCalls_Snails.RaceTrackOverview, answer => RunningRace = answer.SnailRace);

    public void UpgradeSnail(int snailId, int currencyId, int currencyAmount, int amount) => Post(
        ApiCalls_Snails.UpgradeSnail, new(snailId),
        answer =>
        {
            GetOwnedSnailById(snailId)?.RiseTo(answer.Level, amount);
            Backend.SubModulePlayer.RemoveCurrency(currencyId, currencyAmount);
            OnUpgradeSnail?.Invoke();
        },
        error => OnUpgradeSnailFail?.Invoke(error));

    /// <param name="trackId">The id of the track's level.</param>
    public void StartSnailRace(int dwarfId, int snailId, int trackId) => Post(ApiCalls_Snails.StartRace, new(dwarfId, trackId, snailId),
        answer =>
        {
            var race = RunningRace = answer.SnailRace!;
            MarkTeam(race, race.TrackId);
            OnStartSnailRace?.Invoke(race);
        },
        error => OnStartSnailRaceFail?.Invoke(error));

    public void BoostSnailRace() => Post(ApiCalls_Snails.BoostRace,
        answer =>
        {
            var race = RunningRace = answer.SnailRace!;
            SubModule_Product.Instance.RemoveProductAmount(race.ProductId, race.ProductAmount);
            OnBoostSnailRace?.Invoke(race);
        });

    public void FinishSnailRace() => Post(ApiCalls_Snails.FinishRace,
        answer =>
        {
            if (RunningRace is { } race)
            {
                MarkTeam(race, place: null);
            }

            RunningRace = null;
            Backend.SubModulePlayer.AddCurrency(CurrencyIds.Money, answer.Rewards.SC);
            PlayerManager.Instance.AddXp(answer.Rewards.XP);
            GetSnailOverview();
            OnFinishSnailRace?.Invoke(answer);
        },
        error => OnFinishSnailRaceFail?.Invoke(error));

    protected override void OnRegister()
    {
        FeatureManager.WhenUnlocked(FeatureType.SnailHouse, GetSnailOverview);
        FeatureManager.WhenUnlocked(FeatureType.SnailRaceHouse, GetRaceTrackOverview);
        Initialized = true;
    }

    private void MarkTeam(SnailRaceData race, int? place)
    {
        GetOwnedSnailById(race.Snail.SnailId)?.Racing = place;
        Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(race.Dwarf.DwarfId)?.PlacedInGardenId = place;
    }
}
