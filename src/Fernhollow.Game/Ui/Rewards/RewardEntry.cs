/*
 * Fills a tile from a reward and runs its bubble. Each filling goes through Reset, which removes
 * what the last content left behind, then Show, which sets the face from the look of the reward's
 * kind, and Information is set last. The open bubble is kept in a field, so that the next click
 * closes it rather than opening a second one.
 */
using Fernhollow.Game.Core.Player;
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

        var look = Owners.All.LookOf(rewardData.RewardType);
        Show(rewardData.RewardType, rewardData.RewardId, rewardData.RewardSprite, look.Amount(rewardData.RewardAmount));
        Information = look.Hint(rewardData.RewardId);
    }

    /// <summary>Opens the bubble for a moment, or closes it.</summary>
    public void OnButtonClick()
    {
        if (_bubble.Exists())
        {
            _bubble.ScaleTo(0, BubbleClosingSeconds).Then(_bubble.Destroy);
            // Forgotten at once rather than after the closing tween, so a click during those 0.25
            // seconds opens a new bubble.
            _bubble = null;
        }
        else if (Information.Length > 0)
        {
            _bubble = Tooltip.Show(this, Information, BubbleSeconds);
        }
    }

    protected override void OnClicked() => OnButtonClick();

    private void Reset(bool appear)
    {
        _bubble?.Destroy();
        _bubble = null;
        // An appearance still running from an earlier filling would go on changing the scale that
        // is set next.
        _face.StopTweens();
        _face.Scale = appear ? Vector2.Zero : Vector2.One;
        if (appear)
        {
            _face.ScaleTo(1, AppearSeconds, Ease.OutBack);
        }
    }

    private void Show(RewardType type, int id, Sprite? sprite, string amount)
    {
        var look = Owners.All.LookOf(type);
        // The pattern binds before the &&, so the product table is read only for these two kinds;
        // the ids of other kinds need not exist there.
        var premium = type is RewardType.Product or RewardType.ProductUnlock && ConfigManager.Config.Products[id].IsPremium;
        // Set before Arrange, which reads the ribbon's state to leave room above the picture.
        _ribbon.Active = look.IsUnlock;
        _news.Text = look.News(id);
        _plate.Sprite = _ribbon.Active ? Plate.CardSpecial : Plate.Card;
        _picture.Show(type, id, sprite);
        Arrange(look.IsUnlock ? look.Name(id) : "", premium);
        _amount.Text = amount;
        _plate.Active = !premium;
        _picture.Active = !premium;
        _premiumPlant.Active = premium;
        if (premium)
        {
            // The plant is a button itself, so it is handed the tile's click handler to open the
            // same bubble.
            _premiumPlant.SetEntry(ConfigManager.Config.Products[id], OnButtonClick);
            _premiumPlant.SetUnlocked();
        }
    }
}
