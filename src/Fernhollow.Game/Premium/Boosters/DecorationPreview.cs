/*
 * Builds the cell that shows one item of a booster's chances. Of is the way in: it picks a node by
 * the item's ChanceType and takes what the cell needs from the config or SpriteService. Upgrade
 * cards become a Data_CardInfo, while the other known types go through the local function Cell to
 * the private constructor. A cell with an amount takes presses, and OnPointerDown then toggles its
 * label.
 */
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Boosters;

/// <summary>One thing that a booster may hold. A press on a currency, trophy or avatar shows or hides its amount.</summary>
public sealed class DecorationPreview : Panel, IPointerDownHandler
{
    private readonly Label _amount = new Label(TextStyle.Number).OneLine().IgnoreLayout().At(Anchor.Bottom, y: Gap.Tiny).Hidden();

    /// <param name="amount">Absent where the cell does not answer a press.</param>
    private DecorationPreview(float side, RewardType kind, int id, Sprite? sprite, int? amount) : base(Ui.Kit.Plate.Card)
    {
        Picture.Show(kind, id, sprite);
        // The amount decides whether the cell can be pressed. A null amount gives the label an
        // empty text, so a press would have nothing to show.
        HitTarget = amount is not null;
        _amount.Text = $"{amount}";
        this.Sized(side).With(Picture.Sized(side - 2 * Gap.Medium), _amount);
    }

    public RewardPicture Picture { get; } = new();

    /// <summary>Null for goods that have no preview.</summary>
    public static Node? Of(ChanceItem item, float side)
    {
        var config = ConfigManager.Config;
        // An upgrade card shows its config amount times the item's amount, so 5 and 2 give 10. A
        // type without a case gives null, which the caller has to filter out.
        return item.ChanceType switch
        {
            PremiumProductType.UpgradeCards when config.UpgradeCards[item.Id] is var card =>
                new Data_CardInfo(card.UpgradeCardType, $"{card.Amount * item.Amount}", side, card.CardName),
            PremiumProductType.DecorationParts => Cell(RewardType.DecorationPart, config.ParkDecoration[item.Id].DecorationIcon),
            PremiumProductType.Currencies => Cell(RewardType.Currency, SpriteService.IconOf(item.Id), item.Amount),
            PremiumProductType.PlayerTrophies => Cell(RewardType.Trophy, amount: item.Amount),
            PremiumProductType.Avatars => Cell(RewardType.Avatar, amount: 1),
            PremiumProductType.Dwarfs => Cell(RewardType.Dwarf),
            PremiumProductType.Bees => Cell(RewardType.Bee),
            PremiumProductType.Snails => Cell(RewardType.Snail),
            _ => null,
        };

        DecorationPreview Cell(RewardType kind, Sprite? sprite = null, int? amount = null) => new(side, kind, item.Id, sprite, amount);
    }

    void IPointerDownHandler.OnPointerDown(PointerEvent pointer) => _amount.Active = !_amount.Active;
}
