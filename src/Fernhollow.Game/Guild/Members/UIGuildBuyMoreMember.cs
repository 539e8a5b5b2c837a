/*
 * Lists the tiers of member slots that the guild can still take, each with its price, above the
 * player's own balances. OnOpened builds the tiers anew each time, while Initialize ties the
 * screen to changes of currency and to the outcome of purchases. A click on a tier runs Buy, which
 * starts the wait and then the payment. OnBuy closes the waiting screen, and OnBuyFail only ends
 * the wait, so that another try is possible.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Premium;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Members;

/// <summary>Sells member slots for the player's own currencies, so that any member can make room in a full guild.</summary>
public sealed class UIGuildBuyMoreMember : Screen, IMemberScreen
{
    private const string OfferName = "MoreGuildMember";

    private readonly Label _count = new(TextStyle.Heading);
    private readonly RowList<MoreGuildMemberEntry> _tiers = new();
    private readonly IconAmount[] _purse =
        [.. new[] { CurrencyIds.Money, CurrencyIds.Premium, CurrencyIds.RainbowCoins }
            .Select(id => new IconAmount(id, TextStyle.Strong, IconSize.Tiny))];

    protected override Node Build() => new Dialog("Guild_MoreMembers", DialogSize.Small)
    {
        _count,
        _tiers.Grow(0).High(500),
        new Row { Spacing = Gap.Medium }.With(_purse),
    };

    protected override void Initialize()
    {
        GameManager.SaveModule.SubModulePlayer.OnCurrencyChange += (_, _) => RefreshCurrencies();
        SubModule_Premium.Instance.OnBuyFail += _ => StopAwaiting();

        // The slots are booked with the offer's goods.
        SubModule_Premium.Instance.OnBuy += (_, _, _) =>
        {
            // The event belongs to the shared shop module, so only a purchase that this screen
            // waits for may close it.
            if (IsAwaiting)
            {
                CloseOnAnswer();
            }
        };
    }

    protected override void OnOpened()
    {
        _count.Text = $"{"Guild_MemberCount".Translate()} {OwnGuild.MembersText}";
        // A tier's key is its number of slots, and the total may not pass the number of configured
        // price steps. With 10 steps and 8 slots already added, a tier of 2 is shown and a tier of
        // 5 is not. A missing category gives no rows. The first price of a tier is the one
        // offered, so a tier needs at least one.
        var tiers =
            from offer in SubModule_Premium.Instance.GetOffersOfCategory((int)ShopCategory.GuildMembers, checkIfPossible: false) ?? []
            where offer.Name == OfferName
            from tier in offer.Prices
            where OwnGuild.AdditionalMemberSlots + tier.Key <= ConfigManager.Config.GuildMemberIncreasePrices.Count
            select (offer.Id, Slots: tier.Key, Price: tier.Value.First());
        _tiers.Show(tiers, (row, tier) =>
            row.SetEntry(tier.Price.Value, tier.Price.Key, tier.Slots, () => Buy(tier.Id, tier.Price.Key, tier.Slots)));
        RefreshCurrencies();
    }

    /// <summary>
    /// A currency without an entry in the player's money shows as 0.
    /// </summary>
    private void RefreshCurrencies() => Array.ForEach(
        _purse, held => held.Label.Text = CurrencyHelper.GetAmountFormated(GameManager.User.Money.GetValueOrDefault(held.Icon.Id ?? 0)));

    private void Buy(string offerId, int currency, int slots)
    {
        // Clicks during a running purchase are ignored. The wait has to begin before the payment,
        // because OnBuy closes the screen only while it is waiting.
        if (!SubModule_Premium.Instance.IsBuying)
        {
            AwaitAnswer();
            PaymentManager.Instance.BuyPremiumOffer(offerId, currency, slots);
        }
    }
}

/// <summary>So many member slots, and their price.</summary>
public sealed class MoreGuildMemberEntry : ListRow
{
    private readonly IconAmount _slots = new(CurrencyIds.GuildMemberSlots) { Alignment = Anchor.Left };
    private readonly CurrencyButton _buy = new CurrencyButton().Compact();

    public MoreGuildMemberEntry() => this.With(_slots.Grow(), _buy);

    public void SetEntry(int price, int currencyId, int slots, Action buy)
    {
        _slots.Label.Text = $"+{slots}";
        _buy.SetButton(buy, currencyId, price, ButtonStyle.Green);
    }
}
