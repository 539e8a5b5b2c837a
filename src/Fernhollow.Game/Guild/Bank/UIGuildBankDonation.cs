/*
 * Lets a member choose how much of one currency to give to the guild's bank and posts the gift.
 * Typed text, the step buttons and the button that takes the whole balance end in SetAmount, which
 * bounds the amount, writes it back to the field and switches the donate button. Donate then waits
 * until Guilds reports success, which closes the screen, or failure, which ends the wait and
 * leaves it open.
 */
using System.Globalization;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Bank;

/// <summary>The currency to give.</summary>
public sealed record GuildBankDonationPopupData(int CurrencyId) : IPopupData;

/// <summary>Gives an amount of the player's own currency to the guild's bank.</summary>
public sealed class UIGuildBankDonation : Screen<GuildBankDonationPopupData>, IMemberScreen
{
    /// <summary>
    /// int.MaxValue, the ceiling in SetAmount, has ten digits.
    /// </summary>
    private const int Digits = 10;
    private static readonly int[] s_steps = [5, 10, 50];

    private readonly IconAmount _owned = new();
    private readonly TextField _input = new TextField().ForAmounts(Digits);
    private readonly AmountButtons _steps = new();
    private readonly TextButton _donate = new("Donation_Donatebutton");
    private long _amount;

    private long Balance => GameManager.User.Money.GetValueOrDefault(Data.CurrencyId);

    public static void Open(int currencyId) => GameManager.OpenPopup<UIGuildBankDonation>(new GuildBankDonationPopupData(currencyId));

    protected override Node Build() => new Dialog("Donation_Donatebutton", DialogSize.Small)
    {
        new ListRow { new Label(TextStyle.Strong, "Playermoney").Left().Grow(), _owned },
        new FormField("Donation_Amount".Translate(), _input),
        _steps,
        new ButtonRow { _donate },
    };

    protected override void Initialize()
    {
        // Steps add to what is already chosen: +10 on an amount of 5 gives 15.
        Array.ForEach(s_steps, step => _steps.AddButton(() => SetAmount(_amount + step), $"+{step}"));
        _steps.AddButton(() => SetAmount(Balance), "AmountButtons_AddAll".Translate());
        _input.ValueChanged.Add(HandleInputField);
        _donate.Clicked.Add(Donate);
        Guilds.OnDonateGuildBank += CloseOnAnswer;
        Guilds.OnDonateGuildBankFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        _owned.Show(Data.CurrencyId, CurrencyHelper.GetAmountFormated(Balance));
        SetAmount(0);
    }

    /// <summary>
    /// Text that doesn't parse as a long, an empty field included, counts as 0.
    /// </summary>
    private void HandleInputField(string text) => SetAmount(long.TryParse(text, CultureInfo.InvariantCulture, out var typed) ? typed : 0);

    private void SetAmount(long amount)
    {
        // The balance is a long but the gift is sent as an int, so the lower of balance and
        // int.MaxValue is the ceiling. With a balance of 7, typing 12 yields 7.
        _amount = Math.Clamp(amount, 0, Math.Min(Balance, int.MaxValue));
        _donate.Interactable = _amount > 0;
        // Writing the bounded amount back must not raise ValueChanged, or HandleInputField would
        // call this method again.
        _input.SetTextWithoutNotify(_amount.ToString(CultureInfo.InvariantCulture));
    }

    private void Donate()
    {
        AwaitAnswer();
        Guilds.GuildBankDonate(Data.CurrencyId, (int)_amount);
    }
}
