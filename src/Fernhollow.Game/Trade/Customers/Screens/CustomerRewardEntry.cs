using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>One part of a customer's pay. A product stands for its research seeds.</summary>
public sealed class CustomerRewardEntry : IconAmount
{
    private readonly Icon _seedPacket = new(IconSize.Tiny, CustomerArt.SeedPacket);

    public CustomerRewardEntry() => Icon.Add(_seedPacket.At(Anchor.BottomLeft, Anchor.Center, Gap.Small, Gap.Small));

    /// <param name="icon">Takes the place of the id's own picture.</param>
    public void SetEntry(int id, int amount, Sprite? icon = null)
    {
        (Icon.Sprite, Label.Text) = (icon ?? SpriteService.IconOf(id), CurrencyHelper.GetAmountFormated(amount));
        _seedPacket.Active = ConfigManager.Config.Products.ContainsKey(id);
    }
}
