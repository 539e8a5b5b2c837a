/*
 * Offers the healer's boosters for sale and shows how many uses are left, both in the popup and as
 * small signs in the ward. Buying sends a request, and success and failure alike lead back to
 * OnOpened, which ends the waiting and sets each entry again. The uses are not stored here but
 * read from the healer module in SetEntry, so a row or sign is current only after a new call.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Dwarves.Config;

namespace Fernhollow.Game.Dwarves.Healer.Hospital;

/// <summary>Sells the boosters that strengthen the next treatments.</summary>
public sealed class UIHospitalBooster : Screen
{
    public List<HospitalBoosterEntry> Entries { get; } =
        [.. ConfigManager.Config.HospitalBooster.Values.Select(booster => new HospitalBoosterEntry(booster))];

    protected override Node Build() => new Dialog("hospital_booster_header") { new ScrollArea().With([.. Entries]) };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Submodule_DwarfHealer.Instance.OnBoosterBuy += OnOpened;
        Submodule_DwarfHealer.Instance.OnBoosterBuyFail += _ => OnOpened();
    }

    protected override void OnOpened()
    {
        StopAwaiting();
        Entries.ForEach(entry => entry.SetEntry(Buy));
    }

    private void Buy(DataHospitalBooster booster) => AwaitAnswerTo(() => Submodule_DwarfHealer.Instance.BuyBooster(booster));
}

/// <summary>One booster: its price, or the uses that it has left.</summary>
public sealed class HospitalBoosterEntry : ListRow
{
    private readonly Label _uses = new Label(TextStyle.Amount).OneLine();

    public HospitalBoosterEntry(DataHospitalBooster booster)
    {
        Booster = booster;
        // The booster's type completes the text key, and its numbers then replace the two marks.
        // With 20 percent and 3 uses, "$PERCENT% for $AMOUNT" becomes "20% for 3".
        var description = $"hospital_booster_description_{booster.BoosterType}".Translate()
            .Replace("$PERCENT", $"{booster.BoosterPercentage}").Replace("$AMOUNT", $"{booster.Uses}");
        var text = new Label(TextStyle.Body) { Text = description }.Left();
        // Button and label share one place, as SetEntry shows at most one of them.
        var price = new Stack { PriceButton, _uses };
        this.AtLeast(height: 340).With(new Icon(IconSize.Large, booster.Icon)).With(GameSettings.Current.Landscape
            ? [text.Grow(), price.Wide(280)]
            : [new Section { Spacing = Gap.Small, Children = [text, new Row { Alignment = Anchor.Left, Children = [price] }] }]);
    }

    public DataHospitalBooster Booster { get; }
    public CurrencyButton PriceButton { get; } = new CurrencyButton().Compact();

    public void SetEntry(Action<DataHospitalBooster> buy)
    {
        var left = Submodule_DwarfHealer.Instance.GetBoosterUsesLeft(Booster.Id);
        _uses.Active = left > 0;
        _uses.Text = $"{left}/{Booster.Uses}";
        // A booster can be bought again only when it is used up. With 2 of 5 uses left the row
        // reads 2/5 and has no price; at 0 the price returns.
        PriceButton.Active = left == 0;
        Plate = left > 0 ? Ui.Kit.Plate.CardSelected : Ui.Kit.Plate.Card;
        PriceButton.SetButton(() => buy(Booster), Booster.Currency, Booster.Price, ButtonStyle.Gold);
    }
}

/// <summary>A booster's sign in the ward, shown while it has uses left.</summary>
public sealed class HospitalBoosterIconEntry : Pill
{
    private readonly DataHospitalBooster _booster;
    private readonly Label _uses = new Label(TextStyle.Small).OneLine();

    public HospitalBoosterIconEntry(DataHospitalBooster booster)
    {
        _booster = booster;
        this.With(new Icon(IconSize.Tiny, booster.Icon), _uses);
    }

    /// <summary>
    /// Has to be called on hidden signs too, because this is also what brings a sign back after its
    /// booster is bought.
    /// </summary>
    public void SetEntry()
    {
        var left = Submodule_DwarfHealer.Instance.GetBoosterUsesLeft(_booster.Id);
        Active = left > 0;
        _uses.Text = $"{left}/{_booster.Uses}";
    }
}
