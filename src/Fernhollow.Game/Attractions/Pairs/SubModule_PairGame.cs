using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Player;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Attractions.Pairs;

/// <summary>Keeps the pair game's matched cards and tries, which are the server's.</summary>
public sealed class SubModule_PairGame : SubModule<SubModule_PairGame>
{
    /// <summary>Raised with the seed of the board.</summary>
    public event Action<string>? OnPairGameOverview;

    public event Action<string>? OnPairGameOverviewFail;

    /// <summary>Raised with the goods, if the pair was the offer's, and the two cards.</summary>
    public event Action<PremiumBuyResponseData[], int, int>? OnFlipPair;

    public event Action<string>? OnFlipPairFail;
    public event Action? OnBuyTry;
    public event Action<string>? OnBuyTryFail;

    /// <summary>An empty board without tries until the overview has arrived.</summary>
    public PairGameOverviewResponseData PairGameData { get; private set; } = new([], 0, 0, "");

    public bool IsFinished => PairGameData.Flipped.Length == PairRules.Cards;

    /// <summary>False until the overview has arrived, and again from midnight, when the server has a new board to give.</summary>
    public bool HasTodaysBoard { get; private set; }

    public void GetOverview() => Post(
        ApiCalls_PairGame.Overview,
        answer =>
        {
            PairGameData = answer;
            HasTodaysBoard = true;
            OnPairGameOverview?.Invoke(User.Id + answer.Date);
        },
        error => OnPairGameOverviewFail?.Invoke(error));

    public void FlipPair(int first, int second)
    {
        // The last pair pays by the experience that is missing, which both sides must see alike.
        Backend.SendFieldBulks();
        Post(
            ApiCalls_PairGame.Flip,
            new(first, second),
            answer =>
            {
                PairGameData = PairGameData with { TriesLeft = answer.Tries, Flipped = answer.Flipped };
                OnFlipPair?.Invoke(answer.Offer ?? [], first, second);
            },
            error => OnFlipPairFail?.Invoke(error));
    }

    public void BuyTry() => Post(
        ApiCalls_PairGame.Buy,
        answer =>
        {
            PairGameData = PairGameData with { TriesLeft = answer.Tries };
            Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, ConfigManager.Config.PairsAdditionalTryPrice);
            OnBuyTry?.Invoke();
        },
        error => OnBuyTryFail?.Invoke(error));

    protected override void OnRegister()
    {
        FeatureManager.WhenUnlocked(FeatureType.FairHouse, () => FeatureManager.WhenUnlocked(FeatureType.PairGame, GetOverview));
        Backend.OnNewDay += () => HasTodaysBoard = false;
        Initialized = true;
    }
}
