/*
 * Keeps the local account in step with the server. Name, avatar, exchange and reward requests
 * follow one path: they are posted, booked in User only when the answer has come, and then
 * announced by an event, while a failure raises the matching fail event and books nothing.
 * Currency changes made here all pass through AddCurrency, so OnCurrencyChange reports each of
 * them. Blobs and settings are sent from local state without an event. Registering only hooks up
 * the achievements, whose overview makes the sub-module ready.
 */
using Fernhollow.Game.Park.Contests;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend.SubModules;

/// <summary>The player's own account: the local currency book, name, avatar, exchanges, custom rewards, saves and achievements.</summary>
public sealed partial class SubModule_Player : SubModule<SubModule_Player>
{
    private const string NameCheckFailed = "name_check_failed";

    /// <summary>A currency changed, by a negative amount if it was spent.</summary>
    public event Action<int, long>? OnCurrencyChange;

    public event Action? OnNameUpdated;
    public event Action<string>? OnNameUpdatedFail;
    public event Action<int>? OnAvatarUpdated;
    public event Action<string>? OnAvatarUpdatedFail;
    public event Action<int>? OnCurrencyExchange;
    public event Action<string>? OnCurrencyExchangeFail;
    public event Action<int>? OnReward;
    public event Action<string>? OnRewardFail;

    public void AddCurrency(int currencyId, long amount)
    {
        User.AddCurrency(currencyId, amount);
        OnCurrencyChange?.Invoke(currencyId, amount);
    }

    /// <summary>
    /// Expects the amount as a positive number: spending 50 books and reports -50, while the
    /// contests count 50.
    /// </summary>
    public void RemoveCurrency(int currencyId, long amount)
    {
        AddCurrency(currencyId, -amount);
        ContestManager.CountSpending(currencyId, amount);
    }

    /// <summary>Adds several currencies, the coins among them with a bonus in percent.</summary>
    public void AddCurrencies(IReadOnlyDictionary<int, int> amounts, int bonusSCPercentage)
    {
        foreach (var (currency, amount) in amounts)
        {
            AddCurrency(currency, Prices.WithCoinBonus(currency, amount, bonusSCPercentage));
        }
    }

    public void AddAvatar(int avatarId)
    {
        if (!User.AvailableAvatars.Contains(avatarId))
        {
            User.AvailableAvatars.Add(avatarId);
        }
    }

    public void UpdateName(string name, int price)
    {
        // Returns without a fail event. A second rename under way would be booked on its own
        // answer, taking the price and a name change twice.
        if (!Backend.IsLoaded || Backend.IsPending(ApiCalls_Player.UpdateUserName))
        {
            return;
        }

        // A null result means that the name is acceptable. Otherwise the fail event carries only a
        // general code, and the precise reason goes to RaiseError.
        if (PlayerNames.CheckName(name) is { } refusal)
        {
            OnNameUpdatedFail?.Invoke(NameCheckFailed);
            Backend.RaiseError(refusal);
            return;
        }

        // Takes the answer as text, so that BookName can look at the success flag itself.
        Backend.PostForText(ApiCalls_Player.UpdateUserName, new(name),
            json => BookName(json, name, price),
            error => OnNameUpdatedFail?.Invoke(error));
    }

    public void EditAvatar(int avatarId)
    {
        if (avatarId == User.EquippedAvatar)
        {
            OnAvatarUpdatedFail?.Invoke("avatar_already_equipped");
            return;
        }

        Post(ApiCalls_Player.EditAvatar, new(avatarId), Equip, error => OnAvatarUpdatedFail?.Invoke(error));

        void Equip(GetAndEditAvatarResponseData answer)
        {
            // Books the avatar that the server names, not the one that was asked for.
            User.EquippedAvatar = answer.AvatarId;
            OnAvatarUpdated?.Invoke(answer.AvatarId);
        }
    }

    public void ExchangeCurrency(int exchangeId, int sourceCurrency, long sourceAmount, int targetCurrency, long targetAmount, int? bonus)
    {
        Post(ApiCalls_Player.CurrencyExchange, new(exchangeId), _ => Book(), error => OnCurrencyExchangeFail?.Invoke(error));

        // Books the amounts that the caller passed in, as the answer is not read. The bonus
        // applies to the target currency only.
        void Book()
        {
            RemoveCurrency(sourceCurrency, sourceAmount);
            AddCurrency(targetCurrency, Prices.WithExchangeBonus(targetAmount, bonus));
            OnCurrencyExchange?.Invoke(exchangeId);
        }
    }

    /// <summary>Claims a custom reward; whoever hears <see cref="OnReward"/> books its goods.</summary>
    public void Reward(int rewardId)
    {
        // Settled locally, so a reward that is already booked costs no request.
        if (User.Rewards.Contains(rewardId))
        {
            OnRewardFail?.Invoke("already_rewarded");
            return;
        }

        Post(ApiCalls_Player.Reward, new(rewardId), _ => Book(), error => OnRewardFail?.Invoke(error));

        void Book()
        {
            // Noted before the event is raised, so a listener that claims the same reward again is
            // turned down.
            User.Rewards.Add(rewardId);
            OnReward?.Invoke(rewardId);
        }
    }

    public void UpdateBlobs()
    {
        if (User.Blobs.Count > 0)
        {
            Backend.UpdateData(ApiCalls_Player.UpdateBlobs, new(User.Blobs));
        }
    }

    public void UpdateSettings()
    {
        if (Backend.IsLoaded && !Backend.Offline && User.SettingsChanged)
        {
            // Cleared before posting, so that a change flagged while the request is under way is
            // kept for the next call.
            User.SettingsChanged = false;
            User.Settings.NormalizeVolume();
            Post(ApiCalls_Player.UpdateSettings, new(User.Settings));
        }
    }

    /// <summary>
    /// Leaves out the base method, which would set Initialized at once; TakeOverview sets it
    /// instead.
    /// </summary>
    protected override void OnRegister() => Backend.OnIdReceived += StartFollowingAchievements;

    private void BookName(string json, string name, int price)
    {
        // An answer that arrives can still be a refusal. In that case neither the name nor the
        // price is booked.
        if (!Wire.Read<BaseResponse>(json).Success)
        {
            OnNameUpdatedFail?.Invoke(NameCheckFailed);
            return;
        }

        User.UsernameChangeCount--;
        User.UserName = name;
        RemoveCurrency(CurrencyIds.Premium, price);
        // Comes last, so that listeners find the name, the remaining changes and the currency all
        // booked.
        OnNameUpdated?.Invoke();
    }
}
