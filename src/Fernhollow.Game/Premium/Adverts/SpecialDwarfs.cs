using Fernhollow.Game.Core;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Adverts;

/// <summary>The conductor, the park ranger and the beekeeper, who come with packages of premium currency.</summary>
public static class SpecialDwarfs
{
    public static List<PremiumOffer> Offers => SubModule_Premium.Instance.GetOffersOfCategory((int)ShopCategory.SpecialDwarfs, false) ?? [];

    /// <summary>An offer is sold at any level, and only pointed out above its own.</summary>
    public static bool IsAdvertised(PremiumOffer offer) => offer.MinLevel < GameManager.User.Level;

    /// <summary>Which dwarf an offer holds; an offer of several holds the trio.</summary>
    public static RewardType KindOf(PremiumOffer offer) => offer.Products switch
    {
        [{ Type: PremiumProductType.Dirigent }] => RewardType.Dirigent,
        [{ Type: PremiumProductType.ParkRanger }] => RewardType.ParkRanger,
        [{ Type: PremiumProductType.Beekeeper }] => RewardType.Beekeeper,
        _ => RewardType.SpecialDwarfTrio,
    };

    public static Sprite? PictureOf(RewardType dwarf) => RewardData.GetRewardData(dwarf, "0", 1)?.RewardSprite;

    public static void OpenInformation(RewardType dwarf, SpecialDwarfPopupData offer) =>
        GameManager.OpenPopup<UIConductorDwarfInformation>(
            dwarf switch
            {
                RewardType.ParkRanger => nameof(UIParkRangerDwarfInformation),
                RewardType.Beekeeper => nameof(UIBeeKeeperDwarfInformation),
                RewardType.SpecialDwarfTrio => nameof(UITripleDwarfInformation),
                _ => nameof(UIConductorDwarfInformation),
            },
            offer,
            closeOthers: false);
}
