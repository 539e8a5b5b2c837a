using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Trade.Customers.Screens;

/// <summary>One part of a customer's pay. A product stands for its research seeds.</summary>
public sealed class CustomerRewardEntry : IconAmount
{
    private readonly Icon _seedPacket = new(IconSize.Tiny, CustomerArt.SeedPacket);

    public CustomerRewardEntry() => Icon.Add(_seedPacket.At(Anchor.BottomLeft, Anchor.Center, Gap.Small, Gap.Small));

    /// <summary>Lists all that a customer pays.</summary>
    public static void Fill(Node row, Customer customer, CustomerPay pay)
    {
        KeyValuePair<int, int>[] experience = pay.Xp > 0 ? [new(CurrencyIds.Experience, pay.Xp)] : [];
        row.DestroyChildren();
        foreach (var (id, amount) in pay.Currencies.Concat(experience).Concat(customer.AdditionalRewards.Values.SelectMany(kind => kind)))
        {
            row.Add(new CustomerRewardEntry()).SetEntry(id, amount, pay.IconOf(id));
        }
    }

    /// <param name="icon">Takes the place of the id's own picture.</param>
    public void SetEntry(int id, int amount, Sprite? icon = null)
    {
        Icon.Sprite = icon ?? SpriteService.IconOf(id);
        Label.Text = CurrencyHelper.GetAmountFormated(amount);
        _seedPacket.Active = ConfigManager.Config.Products.ContainsKey(id);
    }
}
