/*
 * Fills a reusable row with an owned dwarf or bee, or with a special dwarf. For an owned helper
 * the house passes a HelperRow with texts and purchase actions; SetEntry settles whether the row
 * is for upkeep, for picking or locked, and the Show and Setup methods fill in the facts and the
 * two purchases. Steps, strengths and periods are read from the config through the helper. A click
 * on a purchase merely calls the action in the HelperRow, so the sending is left to the house.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Adverts;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Guild;
using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Helpers;

/// <summary>What a row needs to know of a dwarf or a bee beyond the record itself.</summary>
public sealed record HelperRow(OwnedHelper Helper, Sprite Portrait)
{
    /// <summary>
    /// Already translated, whereas the three keys below are translated by the row.
    /// </summary>
    public required string Title { get; init; }
    public required string LevelKey { get; init; }
    public required string GetMoreKey { get; init; }
    public required string PlacedKey { get; init; }

    /// <summary>The crops among which it has its favourite.</summary>
    public required CropFamily Favourites { get; init; }

    /// <summary>Gets the currency, the price and the copies.</summary>
    public required Action<int, int, int> LevelUp { get; init; }

    /// <summary>Gets the currency and the price.</summary>
    public required Action<int, int> Boost { get; init; }
}

/// <summary>A row of the dwarfs' or the bees' house. Rows are reused, so every fill sets all that any kind of row shows.</summary>
public sealed partial class HelperHouseEntry : ListRow
{
    private const int HintSize = 55;
    /// <summary>
    /// Floats, so that dividing a whole strength keeps its fraction.
    /// </summary>
    private const float RaceDivisor = 60, MineDivisor = 100;

    public HelperHouseEntry()
    {
        Build();
        // The same for every entry, so it is added once here; the actions that depend on the entry
        // are set with each fill.
        ShopButton.Clicked.Add(() => CurrencySources.OpenPremiumShop(closeOthers: true));
    }

    /// <summary>Null on the row of a special dwarf.</summary>
    public OwnedHelper? Helper { get; private set; }

    private static FernConfigData Config => ConfigManager.Config;

    /// <param name="select">Picks the helper; null where it is looked after instead.</param>
    public void SetEntry(HelperRow row, HelperUseCase useCase, Action? select)
    {
        var helper = Helper = row.Helper;
        // Three cases follow: without select the purchases show; with it, a free helper gets the
        // select button, and one in use gets the locked plate and the note that it is placed.
        var isTaken = select is not null && helper.IsInUse;
        _portrait.Sprite = row.Portrait;
        _title.Text = row.Title;
        _level.Text = $"{row.LevelKey.Translate()} {helper.Level}";
        _description.Active = false;
        _special.Active = false;
        _purchases.Active = select is null;
        _placed.Active = isTaken;
        _placed.Text = row.PlacedKey.Translate();
        SelectButton.Active = select is not null && !isTaken;
        Plate = isTaken ? Ui.Kit.Plate.CardLocked : Ui.Kit.Plate.Card;
        SelectButton.Clicked.Set(select);
        ShowStrength(helper, useCase);
        ShowFavourite(row);
        SetupLevelUp(row);
        SetupBoost(row);
    }

    /// <summary>
    /// A special dwarf can be neither bought up nor picked here. His level is also his bonus in
    /// percent, so level 3 shows "+3%".
    /// </summary>
    public void SetEntry(SpecialDwarfData dwarf)
    {
        // Any type but the first two is shown as the conductor.
        var (kind, title, description) = dwarf.DwarfType switch
        {
            DwarfType.Beekeeper => (RewardType.Beekeeper, "beekeeper_dwarf_title", "beekeeper_dwarf_entry_description"),
            DwarfType.Parkranger => (RewardType.ParkRanger, "parkranger_dwarf_title", "parkranger_dwarf_entry_description"),
            _ => (RewardType.Dirigent, "conductor_dwarf_title", "conductor_dwarf_entry_description"),
        };
        Helper = null;
        Plate = Ui.Kit.Plate.CardSpecial;
        _portrait.Sprite = SpecialDwarfs.PictureOf(kind);
        (_title.Text, _description.Text) = (title.Translate(), description.Translate());
        _level.Text = $"{"SingingDwarfLevel".Translate()} {dwarf.Level}";
        (_strength.Icon.Sprite, _strength.Label.Text) = (Art.Get("MainElementsAtlas/rarity_gold"), $"+{dwarf.Level}%");
        _description.Active = _special.Active = true;
        // The row may have held an owned helper before, whose facts and buttons would otherwise
        // remain.
        _period.Active = _favourite.Active = _purchases.Active = _placed.Active = SelectButton.Active = false;

        // Only an offer with a payment package counts. Finding none is allowed, and the click
        // opens the information even then.
        var offer = SpecialDwarfs.Offers.Find(offer => offer.PaymentPackage is not null && SpecialDwarfs.KindOf(offer) == kind);
        InfoButton.Active = true;
        InfoButton.Clicked.Set(() => SpecialDwarfs.OpenInformation(kind, new(offer?.PackageName ?? "")));
    }

    /// <summary>
    /// Gives two decimals at most and drops trailing zeros, so 1.50 becomes 1.5 and 2.00 becomes 2,
    /// with the separator of the player's culture.
    /// </summary>
    private static string Number(float value) => value.ToString("0.##", GameManager.CurrentCulture);

    private static string Minutes(int minutes) => TimeHelper.GetTimeString(TimeType.HMS, TimeSpan.FromMinutes(minutes)).TrimEnd();

    /// <summary>
    /// Leaves the button switched off, so the setup methods have to set Interactable again when a
    /// reused row has a further step to offer.
    /// </summary>
    private static void ShowHighest(CurrencyButton button, HelperGain gain)
    {
        button.Text = "Helper_Highest".Translate();
        button.CurrencyIcon.Active = false;
        button.Interactable = false;
        gain.ShowHighest();
    }

    /// <summary>
    /// Tells one strength in the unit of the feature: 90 reads as 1.5 in a race, as 0.9 in the mine
    /// and as plain 90 in a garden. The period is shown for the garden alone.
    /// </summary>
    private void ShowStrength(OwnedHelper helper, HelperUseCase useCase)
    {
        var strength = helper.Strength(Config);
        (_strength.Icon.Sprite, _strength.Label.Text) = useCase switch
        {
            HelperUseCase.Snailrace =>
                (Art.Get("MainElementsAtlas/icon_speed"), $"{Number(strength / RaceDivisor)}{"snailrace_speedmeasurement".Translate()}"),
            HelperUseCase.Mine =>
                (Art.Get("MainElementsAtlas/icon_speed"), $"{Number(strength / MineDivisor)}{"mine_dwarfmeasurement".Translate()}"),
            HelperUseCase.GuildContest =>
                (Art.Get("MainElementsAtlas/icon_wettbewerbspunkte"), $"{Number(strength / BoardRules.StrengthForPercent)}%"),
            _ => (Art.Get("MainElementsAtlas/rarity_gold"), $"{strength}"),
        };
        (_period.Active, _period.Label.Text) = (useCase == HelperUseCase.Monstergarden, Minutes((int)helper.Period(Config).TotalMinutes));
    }

    private void ShowFavourite(HelperRow row)
    {
        var kind = row.Helper.KindIn(Config);
        // Without a favourite the fact is merely hidden, and keeps its old icon and text unseen.
        _favourite.Active = kind.FavouriteProduct is not null;
        if (kind.FavouriteProduct is { } product)
        {
            (_favourite.Icon.Sprite, _favourite.Label.Text) = (row.Favourites.Crop(product).Icon, $"+{kind.FavouriteBonusPercent}%");
        }
    }

    /// <summary>
    /// Offers the next level for coins once there are copies enough. The gain is measured against
    /// the present strength, boosts included: from 54 to a level of 50 it shows -4.
    /// </summary>
    private void SetupLevelUp(HelperRow row)
    {
        var helper = row.Helper;
        // No step for the next level means that the highest is reached.
        if (helper.LevelStep(Config, helper.Level + 1) is not { } next)
        {
            ShowHighest(LevelUpButton, _levelGain);
            return;
        }

        // A level-up takes the boosts away, so it may leave the helper weaker for a while.
        _levelGain.Show(next.BoostAmount - helper.Strength(Config), Minutes(next.BoostCooldown - (int)helper.Period(Config).TotalMinutes));
        LevelUpButton.Interactable = true;
        if (helper.Amount >= next.Copies())
        {
            // Price and copies are those of this fill, so the request carries what the button
            // showed.
            LevelUpButton.SetButton(
                () => row.LevelUp(CurrencyIds.Money, next.SCPrice, next.Copies()), CurrencyIds.Money, next.SCPrice, ButtonStyle.Green);
            return;
        }

        var hint = row.GetMoreKey.Translate().Replace("%%NAME%%", helper.KindIn(Config).Name, StringComparison.Ordinal);
        // Counts the copies in place of a price: 3 of 5 reads "3/5". The grey button still takes
        // clicks, to tell how to get more.
        LevelUpButton.Text = $"{helper.Amount}/{next.Copies()}";
        LevelUpButton.CurrencyIcon.Active = false;
        LevelUpButton.SetButton(ButtonStyle.Grey, () => FlyingTextService.Instance.SpawnFlyingText(hint, this, HintSize));
    }

    private void SetupBoost(HelperRow row)
    {
        var helper = row.Helper;
        if (helper.BoostStep(Config, helper.Boosts + 1) is not { } next)
        {
            ShowHighest(ChargeButton, _boostGain);
            return;
        }

        // Each boost step brings its own currency, unlike a level-up, which is paid in coins.
        var (currency, price) = next.Price();
        // BoostIncrease is the total up to its step, so the gain is the difference from the
        // present one, or the whole when there is none: 5 now and 12 next shows +7.
        var gain = next.BoostIncrease - (helper.BoostStep(Config, helper.Boosts)?.BoostIncrease ?? 0);
        _boostGain.Show(gain);
        ChargeButton.Interactable = true;
        ChargeButton.SetButton(() => row.Boost(currency, price), currency, price);
    }
}
