using Fernhollow.Model.Park;

namespace Fernhollow.Model.Core.Config;

/// <summary>Collects a row's rewards from its flat fields, leaving out those that are absent or only half given.</summary>
internal sealed class RewardList : List<RewardItem>
{
    public RewardList With(RewardType type, int? id, int? amount)
    {
        if (id is { } given && amount is { } count)
        {
            Add(new RewardItem(type, given, count));
        }

        return this;
    }

    public RewardList With(IEnumerable<RewardItem> rewards)
    {
        AddRange(rewards);
        return this;
    }

    public RewardList WithPairs(RewardType type, int[] ids, int[] amounts) =>
        ids.Length == amounts.Length ? With(ids.Zip(amounts, (id, amount) => new RewardItem(type, id, amount))) : this;

    public RewardList WithEach(RewardType type, IEnumerable<int> ids) => With(ids.Select(id => new RewardItem(type, id, 1)));

    public RewardList WithExperience(int? amount) => With(RewardType.Xp, CurrencyIds.Experience, amount);

    public RewardList WithProductUnlocks(FernConfigData config, Func<DataProductUnlock, bool> applies) => With(
        config.ProductUnlocks.Values.Where(applies)
            .Select(unlock => new RewardItem(RewardType.ProductUnlock, unlock.Product, unlock.Amount)));

    public RewardList WithFeatures(IEnumerable<FeatureType> features) =>
        With(features.Select(feature => new RewardItem(RewardType.FeatureUnlock, (int)feature, 0)));

    public RewardList WithDecorationParts(ParkDecorationType type, int? id, int? amount) =>
        id is { } given && amount is { } count ? With([new(RewardType.DecorationPart, given, count) { DecorationType = type }]) : this;

    public RewardList WithOffer(string? offerId) =>
        string.IsNullOrEmpty(offerId) ? this : With([new(RewardType.Offer, 0, 0) { OfferId = offerId }]);
}
