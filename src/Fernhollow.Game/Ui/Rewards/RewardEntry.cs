using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Rewards;

/// <summary>The tile of one reward: a picture, an amount or a name under a ribbon, and a bubble that explains it on a click.</summary>
public sealed partial class RewardEntry : Button
{
    private const float BubbleSeconds = 2, BubbleClosingSeconds = 0.25f, AppearSeconds = 0.35f;

    private Tooltip? _bubble;

    public string AmountText => _amount.Text;

    /// <summary>Whether it unlocks something.</summary>
    public bool HasRibbon => _ribbon.Active;

    /// <summary>What the bubble says; a tile with nothing to say opens none.</summary>
    public string Information { get; private set; } = "";

    public void SetToReward(RewardData rewardData, bool useAnimation = true, bool playSound = true)
    {
        Reset(useAnimation);
        if (playSound)
        {
            SoundManager.Instance.PlayNormalSound(SoundName.ButtonPopup1);
        }

        Show(rewardData.RewardType, rewardData.RewardId, rewardData.RewardSprite, AmountOf(rewardData));
        Information = InformationOf(rewardData.RewardType, rewardData.RewardId);
    }

    /// <summary>Opens the bubble for a moment, or closes it.</summary>
    public void OnButtonClick()
    {
        if (_bubble.Exists())
        {
            _bubble.ScaleTo(0, BubbleClosingSeconds).Then(_bubble.Destroy);
            _bubble = null;
        }
        else if (Information.Length > 0)
        {
            _bubble = Tooltip.Show(this, Information, BubbleSeconds);
        }
    }

    protected override void OnClicked() => OnButtonClick();

    private static string AmountOf(RewardData reward) => reward.RewardType switch
    {
        RewardType.ProductUnlock or RewardType.Garden or RewardType.FeatureUnlock or RewardType.Trophy => "",
        RewardType.Avatar => "Reward_Portrait".Translate(),
        RewardType.ParkExtension => "RewardData_ParkExtension".Translate(),
        RewardType.Offer => "1",
        RewardType.Seeds or RewardType.DecorationPart or RewardType.Dwarf or RewardType.Snail or RewardType.SnailraceLicense
            or RewardType.Animal or RewardType.SnailProduction or RewardType.Bee => $"{reward.RewardAmount}",
        _ => CurrencyHelper.GetAmountFormated(reward.RewardAmount),
    };

    private static string NameOf(RewardType type, int id) => type switch
    {
        RewardType.ProductUnlock => ConfigManager.Config.Products[id].TranslatedName,
        RewardType.FeatureUnlock => $"{(FeatureType)id}".Translate(),
        RewardType.Garden => "Reward_Garden".Translate(),
        _ => "",
    };

    private static string InformationOf(RewardType type, int id) => type switch
    {
        RewardType.Currency => $"RewardEntry_Tooltip_{type}_{id}".Translate(),
        RewardType.FeatureUnlock => $"RewardEntry_Tooltip_{type}_{(FeatureType)id}".Translate(),
        RewardType.ProductUnlock or RewardType.Garden or RewardType.Seeds or RewardType.Trophy or RewardType.Avatar
            or RewardType.DecorationPart or RewardType.ParkExtension or RewardType.SnailProduction =>
            $"RewardEntry_Tooltip_{type}".Translate(),
        RewardType.Offer or RewardType.Dwarf or RewardType.Snail or RewardType.Animal or RewardType.Bee =>
            $"RewardEntryTooltip_{type}".Translate(),
        RewardType.SnailraceLicense => "RewardEntryTooltip_Snailracelicense".Translate(),
        _ => "",
    };

    private void Reset(bool appear)
    {
        _bubble?.Destroy();
        _bubble = null;
        _face.StopTweens();
        _face.Scale = appear ? Vector2.Zero : Vector2.One;
        if (appear)
        {
            _face.ScaleTo(1, AppearSeconds, Ease.OutBack);
        }
    }

    private void Show(RewardType type, int id, Sprite? sprite, string amount)
    {
        var premium = type is RewardType.Product or RewardType.ProductUnlock && ConfigManager.Config.Products[id].IsPremium;
        _ribbon.Active = type is RewardType.ProductUnlock or RewardType.Garden or RewardType.FeatureUnlock;
        _plate.Sprite = _ribbon.Active ? Plate.CardSpecial : Plate.Card;
        _picture.Show(type, id, sprite);
        Arrange(NameOf(type, id), premium);
        _amount.Text = amount;
        _plate.Active = !premium;
        _picture.Active = !premium;
        _premiumPlant.Active = premium;
        if (premium)
        {
            _premiumPlant.SetEntry(ConfigManager.Config.Products[id], OnButtonClick);
            _premiumPlant.SetUnlocked();
        }
    }
}
