using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Boosters;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Attractions.Pairs;

/// <summary>The save blob with the first card of an unfinished try; -1 for none.</summary>
public sealed record PairGameSaveData(int Id);

/// <summary>Knows how the cards lie, gathers the two picks of a try, and books and shows what a pair pays.</summary>
public sealed class PairGameManager : SaveLoadManager<PairGameManager>
{
    private const string BlobKey = "PairGame";
    private const int NoCard = -1;
    private const float PauseSeconds = 0.5f;

    /// <summary>The game as it ran when the try was sent: it may end before the answer comes.</summary>
    private DataPairs? _played;

    /// <summary>Empty until the overview has arrived.</summary>
    public PairRewardType[] Pairs { get; private set; } = [];

    /// <summary>False from the second pick of a try until its reward has been shown.</summary>
    public bool IsRewarded { get; private set; } = true;

    /// <summary>The first card of the present try, which outlasts a restart.</summary>
    public static int? FirstPick
    {
        get => GameManager.SaveModule.GetSavedData<PairGameSaveData>(BlobKey) is { Id: >= 0 and < PairRules.Cards and var card }
            && !Module.PairGameData.Flipped.Contains(card) ? card : null;
        private set => GameManager.SaveModule.SetSaveData(BlobKey, new PairGameSaveData(value ?? NoCard));
    }

    private static SubModule_PairGame Module => SubModule_PairGame.Instance;

    public static DataPairs? GetActivePairGame() => ConfigManager.Config.GetActivePairGame(FernDateTime.UtcNow);

    public static RewardData GetRewardData(DataPairs game, PairRewardType kind) =>
        RewardData.Of(ConfigManager.Config.PairReward(game, kind));

    public override void Initialize()
    {
        Module.OnPairGameOverview += seed => Pairs = PairRules.GeneratePairs(seed);
        Module.OnFlipPair += HandleFlipPair;
        Module.OnFlipPairFail += _ => IsRewarded = true;
    }

    public bool IsSameType(int first, int second) => Pairs[first] == Pairs[second];

    /// <returns>Whether this was the second pick, and the try has been sent.</returns>
    public bool Pick(DataPairs game, int card)
    {
        if (FirstPick is not { } first)
        {
            FirstPick = card;
            return false;
        }

        _played = game;
        IsRewarded = false;
        FirstPick = null;
        Module.FlipPair(first, card);
        return true;
    }

    private void HandleFlipPair(PremiumBuyResponseData[] offer, int first, int second)
    {
        if (!IsSameType(first, second) || _played is not { } game)
        {
            IsRewarded = true;
            return;
        }

        var bonus = Module.IsFinished ? GrantBonus() : null;
        var reward = offer is [] ? GetRewardData(game, Pairs[first]) : null;
        if (reward is null)
        {
            PaymentManager.Instance.AddPremiumOffer(SubModule_Premium.Instance.KnownOffer(game.Offer ?? ""), offer, isInventoryUse: true);
        }
        else
        {
            PlayerManager.Instance.AddReward(reward);
        }

        StartRoutine(Present(reward, bonus));
    }

    private static RewardData GrantBonus()
    {
        var experience = ConfigManager.Config.ClearedBoardExperience(GameManager.User);
        PlayerManager.Instance.AddXp(experience, showParticles: true);
        return RewardData.Of(new RewardItem(RewardType.Xp, CurrencyIds.Experience, experience));
    }

    private IEnumerator<Wait> Present(RewardData? reward, RewardData? bonus)
    {
        yield return Wait.Seconds(PauseSeconds);
        Show(reward, "wheeloffortune_win_header", "wheeloffortune_win_description");
        yield return Wait.Until(() =>
            !GameManager.PopUpModule.IsPopupActive<UIRewardPopup>() && !GameManager.PopUpModule.IsPopupActive<UIOpenBooster>());
        IsRewarded = true;
        yield return Wait.Seconds(PauseSeconds);
        Show(bonus, "pairgame_win_header", "pairgame_win_description");
    }

    private static void Show(RewardData? reward, string headerKey, string descriptionKey)
    {
        if (reward is not null)
        {
            GameManager.OpenPopup<UIRewardPopup>(new RewardPopupData
            {
                HeaderText = headerKey.Translate(),
                DescriptionText = descriptionKey.Translate(),
                ButtonText = "wheeloffortune_acceptitem".Translate(),
                RewardData = [reward],
            });
        }
    }
}
