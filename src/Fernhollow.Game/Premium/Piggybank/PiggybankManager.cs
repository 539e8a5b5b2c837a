using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Premium.Config;

namespace Fernhollow.Game.Premium.Piggybank;

/// <summary>Collects the premium coins that drop while the player works, and pays them out when the box is opened.</summary>
public sealed class PiggybankManager : SaveLoadManager<PiggybankManager>
{
    public const string BlobKey = "PiggybankCoins";

    private PiggybankRequestData? _purchase, _purchaseBefore;

    public event Action<int>? OnPGCoinsChange;

    /// <summary>Carries the amount credited.</summary>
    public event Action<int>? OnPiggybankBought;

    /// <summary>The payment for a box failed, was cancelled or could not begin.</summary>
    public event Action? OnBoxNotBought;

    public int Coins
    {
        get;
        private set
        {
            field = Math.Clamp(value, 0, MaxCoins);
            OnPGCoinsChange?.Invoke(field);
        }
    }

    public DataPiggybankLevel CurrentLevelData => Config.PiggybankLevelOf(User);
    public int Level => CurrentLevelData.Level;
    public int MaxCoins => CurrentLevelData.Capacity;
    public bool IsFull => Coins == MaxCoins;

    /// <summary>The end of this box's bonus, once that has begun.</summary>
    public DateTime? PiggybankOfferTimer { get; private set; }

    /// <summary>The end of the cooldown, while that runs.</summary>
    public DateTime? PiggybankLockedTimer => Config.PiggybankLockedUntil(User) is var end && end > Now ? end : null;

    /// <summary>What the box that is being bought pays, with its bonus. A receipt of an earlier run comes without a click.</summary>
    public int Payout => CurrentLevelData.Payout(_purchase ?? new PiggybankRequestData(Coins, PiggybankOfferTimer > Now));

    private static FernConfigData Config => ConfigManager.Config;
    private static User User => GameManager.User;
    private static DateTime Now => FernDateTime.UtcNow;
    private static SubModule_Piggybank Server => SubModule_Piggybank.Instance;

    public void TryToDropCoin(Vector2 position)
    {
        if (FeatureManager.IsUnlocked(FeatureType.Piggybank) && Chance.Range(0, 100) < Config.PiggybankCoinsDropchance)
        {
            var amount = Chance.Range(Config.PiggybankCoinsMinAmount, Config.PiggybankCoinsMaxAmount);
            AddCoins(amount);
            PiggybankInfo.Instance.AddCoins(position, amount);
        }
    }

    public void AddCoins(int amount) => Coins += amount;

    /// <summary>Starts the bonus of a full box that can be bought; each box has it once.</summary>
    public void TryToStartOffer()
    {
        if (IsFull && !CurrentLevelData.Free && PiggybankLockedTimer is null)
        {
            PiggybankOfferTimer ??= Now.AddMinutes(CurrentLevelData.DiscountTime);
        }
    }

    public void BuyOffer()
    {
        if (PiggybankLockedTimer is not null)
        {
            return;
        }

        _purchaseBefore = _purchase;
        _purchase = new PiggybankRequestData(Coins, !CurrentLevelData.Free && PiggybankOfferTimer > Now);
        if (CurrentLevelData.Free)
        {
            Server.BuyFreeBox(_purchase);
        }
        else
        {
            // The server pays what is prepared here, even if the receipt only reaches it in a later run.
            Upload();
            Server.PrepareBox(_purchase);
        }
    }

    public override void Initialize()
    {
        Server.OnFreeBox += BoxBuySuccessful;
        Server.OnBoxPrepared += HandleBoxPrepared;

        // The receipt of an earlier run may still be on its way, and pays what was prepared then.
        Server.OnBoxPreparedFail += _ => _purchase = _purchaseBefore;
        PaymentManager.Instance.PaymentSuccessAnimationEnded += HandlePaymentSuccess;
        Coins = CurrentLevelData.StartAmount;
    }

    public override void Load()
    {
        Initialize();
        if (GameManager.SaveModule.GetSavedData<PiggybankSaveData>(BlobKey) is not { } saved)
        {
            return;
        }

        if (saved.Level != PiggybankSaveData.NoLevel && saved.Level < User.PiggybankLevel)
        {
            // These coins have been paid out. A game that was stopped right after paying leaves such a save too.
            Log.Warning($"Error: Piggybank cheat detection triggered for level: {Level}");
            Upload();
            return;
        }

        Coins = Math.Max(saved.Coins, Coins);
        _purchase = saved.Purchase;
        PiggybankOfferTimer = saved.Coins == MaxCoins && PiggybankLockedTimer is null ? saved.OfferTime : null;
    }

    public override void Save() => GameManager.SaveModule.SetSaveData(
        BlobKey, new PiggybankSaveData(Coins, PiggybankOfferTimer) { Level = User.PiggybankLevel, Purchase = _purchase });

    private void HandleBoxPrepared(string packageName)
    {
        if (!PaymentManager.Instance.Purchase(packageName, ended: EndPurchase))
        {
            EndPurchase(bought: false);
        }

        void EndPurchase(bool bought)
        {
            if (!bought)
            {
                OnBoxNotBought?.Invoke();
            }
        }
    }

    private void HandlePaymentSuccess(string packageId)
    {
        if (packageId == Config.PiggybankPaymentPackageName)
        {
            BoxBuySuccessful();
        }
    }

    private void BoxBuySuccessful()
    {
        var amount = Payout;
        GameManager.SaveModule.SubModulePlayer.AddCurrency(CurrencyIds.Premium, amount);
        User.PiggybankLevel++;
        User.LastPiggybank = Now;
        PiggybankOfferTimer = null;
        _purchase = null;
        Coins = CurrentLevelData.StartAmount;
        Upload();
        OnPiggybankBought?.Invoke(amount);
        PiggybankInfo.Instance.UpdateBar();
    }

    private void Upload()
    {
        Save();
        GameManager.SaveModule.SubModulePlayer.UpdateBlobs();
    }
}

/// <summary>The save blob of the piggy bank: its coins, the end of its bonus, and the box that they belong to.</summary>
public sealed record PiggybankSaveData(int Coins, DateTime? OfferTime)
{
    public const int NoLevel = -1;

    public int Level { get; init; } = NoLevel;

    /// <summary>What was last prepared for payment.</summary>
    public PiggybankRequestData? Purchase { get; init; }
}
