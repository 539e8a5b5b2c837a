using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend;

// Donations. "nextLevel" says whether the target has another level after the one being filled.
public sealed partial class BackendCoreModule
{
    public event Action? OnDonate;
    public event Action<string>? OnDonateFail;

    /// <summary>A target reached a level that is not its last.</summary>
    public event Action<int, int>? OnDonationLevelUp;

    /// <summary>A target reached its last level.</summary>
    public event Action<int>? OnDonationComplete;

    /// <summary>A target's level was bought.</summary>
    public event Action<int>? OnCompleteDonate;

    public event Action<string>? OnCompleteDonateFail;

    public void Donate(int donationTargetId, long amount, int productId, bool nextLevel, int? dropType) => Post(
        ApiCalls.Donate, new(donationTargetId, amount, productId, dropType),
        answer => BookDonation(answer, donationTargetId, nextLevel, pay: () => RemoveDonatedGoods(productId, amount, dropType)),
        error => OnDonateFail?.Invoke(error));

    public void CompleteDonate(int donationTargetId, int donationLevel, int currencyId, long currencyAmount, bool nextLevel) => Post(
        ApiCalls.CompleteDonate, new(donationTargetId, donationLevel),
        answer =>
        {
            BookDonation(answer, donationTargetId, nextLevel, pay: () => SubModulePlayer.RemoveCurrency(currencyId, currencyAmount));
            OnCompleteDonate?.Invoke(donationTargetId);
        },
        error => OnCompleteDonateFail?.Invoke(error));

    /// <summary>Completes, without a call, a level that earlier donations have already filled.</summary>
    public void DonationAlreadyComplete(int donationTargetId, int neededValue, bool nextLevel)
    {
        var donation = ActualUser.Donations[donationTargetId];
        donation.Level++;
        donation.Amount -= neededValue;
        AnnounceDonationLevel(donationTargetId, nextLevel);
        OnDonate?.Invoke();
    }

    private static void RemoveDonatedGoods(int productId, long amount, int? dropType)
    {
        if (dropType is { } type)
        {
            SubModule_Product.Instance.RemoveDropAmount(productId, amount, type);
        }
        else
        {
            SubModule_Product.Instance.RemoveProductAmount(productId, amount);
        }
    }

    private void BookDonation(DonateResponseData answer, int target, bool nextLevel, Action pay)
    {
        var levelBefore = ActualUser.Donations.GetValueOrDefault(target)?.Level ?? 0;
        foreach (var (id, donation) in answer.Donations)
        {
            ActualUser.Donations[id] = donation;
        }

        pay();
        if (ActualUser.Donations[target].Level > levelBefore)
        {
            AnnounceDonationLevel(target, nextLevel);
        }

        OnDonate?.Invoke();
    }

    private void AnnounceDonationLevel(int target, bool nextLevel)
    {
        if (nextLevel)
        {
            OnDonationLevelUp?.Invoke(target, ActualUser.Donations[target].Level);
        }
        else
        {
            OnDonationComplete?.Invoke(target);
        }
    }
}
