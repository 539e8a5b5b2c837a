/*
 * Shows the guild bank in two tabs: the holdings with a donate button for each currency, and the
 * totals with the list of donors. SetHoldings fills both the rows and the totals from OwnGuild, on
 * opening and again when Guilds reports a change to the bank or to the member slots. Donors are
 * not kept: choosing their tab empties the list and requests it, and SetDonatorEntries fills it
 * once the answer arrives.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Members;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Bank;

/// <summary>What the guild's bank holds, and who gave it.</summary>
public sealed class UIGuildBankOverview : Screen, IMemberScreen
{
    private readonly ChangeTabSystem _tabs = new();
    private readonly RowList<GuildBankCurrencyEntry> _holdings = new();
    private readonly RowList<UserEntry> _donors = new("Guild_Bank_NoDonors");
    private readonly IconButton _information = new(KitArt.Info) { Name = "Information" };
    private readonly Row _totals = new() { Spacing = Gap.Large };
    private readonly Section _overview = new Section().High(Landscape ? 804 : 944);

    protected override Node Build() => new Dialog("Guild_Bank")
    {
        _tabs,
        _overview.With(new Split
        {
            new Spotlight { new Icon(IconSize.Huge, GuildArt("Bank")), _information.IgnoreLayout().At(Anchor.TopRight) },
            new Section { _holdings.Grow(0).High(390) },
        }),
        _totals,
        _donors.Grow(0).High(Landscape ? 680 : 820),
    };

    protected override void Initialize()
    {
        _information.Clicked.Add(() => GameManager.OpenPopup<UIGuildBankInformation>());
        _tabs.AddTabEntry(() => ShowTab(donors: false), "", "Bank".Translate());
        _tabs.AddTabEntry(SetDonationView, "", "Guild_Quest_Donator".Translate());
        // The totals are created once, without amounts. SetHoldings later finds each one's
        // currency through its icon's id.
        Array.ForEach(ConfigManager.Config.GuildBankCurrencies, currency => _totals.Add(new IconAmount(currency, TextStyle.Strong)));

        // Wrapped so that the events refill the lists only while the screen is shown; OnOpened
        // fills them anew in any case.
        var refill = this.WhileShown(SetHoldings);
        Guilds.OnIncreaseMemberSlots += refill;
        Guilds.OnDonateGuildBank += refill;
        Guilds.OnBankNotification += refill;
        Guilds.OnDonationsGuildBank += SetDonatorEntries;
    }

    protected override void OnOpened()
    {
        SetHoldings();
        _tabs.SelectTabEntry(0);
    }

    /// <summary>
    /// The holdings show on one tab, the totals and donors on the other, so a single flag decides
    /// all three.
    /// </summary>
    private void ShowTab(bool donors) => (_overview.Active, _totals.Active, _donors.Active) = (!donors, donors, donors);

    /// <summary>
    /// Updates both tabs whichever is visible, so switching tabs needs no refill of the holdings or
    /// totals.
    /// </summary>
    private void SetHoldings()
    {
        _holdings.Show(ConfigManager.Config.GuildBankCurrencies, (row, currency) => row.SetEntry(currency));
        foreach (var total in _totals.Children.OfType<IconAmount>())
        {
            total.Label.Text = CurrencyHelper.GetAmountFormated(OwnGuild.InBank(total.Icon.Id ?? 0));
        }
    }

    private void SetDonationView()
    {
        ShowTab(donors: true);
        // Emptied before the request, so that donors from an earlier visit don't stand there as
        // current while the answer is on its way.
        _donors.Clear();
        Guilds.GuildBankDonations();
    }

    // A row has room for one currency.
    private void SetDonatorEntries(Dictionary<string, Dictionary<int, int>> donations) => _donors.Show(
        from donor in donations
        join member in Guilds.GuildMembers on donor.Key equals member.UserId
        from given in donor.Value.Take(1)
        select (Member: member, Currency: given.Key, Amount: given.Value),
        (row, donor) => row.ShowDonor(donor.Member, CurrencyHelper.GetAmountFormated(donor.Amount), SpriteService.IconOf(donor.Currency)));
}

/// <summary>One currency of the bank, with the way to give more of it.</summary>
public sealed class GuildBankCurrencyEntry : ListRow
{
    private readonly IconAmount _amount = new(size: IconSize.Medium) { Alignment = Anchor.Left };
    private readonly TextButton _donate = new TextButton("Donation_Donatebutton").Compact();

    public GuildBankCurrencyEntry() => this.With(_amount.Wide(0).Grow(), _donate);

    public int? CurrencyId => _amount.Icon.Id;

    public void SetEntry(int currencyId)
    {
        _amount.Show(currencyId, CurrencyHelper.GetAmountFormated(OwnGuild.InBank(currencyId)));
        // Set rather than Add, so that the click belongs to the currency of the latest call and
        // handlers don't pile up when the entry is set again.
        _donate.Clicked.Set(() => UIGuildBankDonation.Open(currencyId));
    }
}
