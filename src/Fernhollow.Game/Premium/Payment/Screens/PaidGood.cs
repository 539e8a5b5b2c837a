/*
 * Turns the contents of a bought offer into the texts and pictures that the reward screen shows.
 * The public Of flattens the offer's products into their entries and passes each to the private
 * Of, which picks picture, text and size by product type. The screen draws its burst from Picture
 * and lets the Gain of each good rise. Currency is also called by the screen itself, for premium
 * currency bought without an offer.
 */
using System.Globalization;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Payment.Screens;

/// <summary>How one of the goods of a purchase is celebrated: its picture, and the text that rises for it.</summary>
/// <param name="ShowsPicture">Whether the picture rises with the text, which otherwise names the thing.</param>
internal sealed record PaidGood(Sprite? Picture, string Text, bool ShowsPicture = false, int Size = PaidGood.Small, string? Material = null)
{
    private const int Small = 80, Large = 120;

    /// <summary>
    /// Picture stays readable even when the text rises alone, because the burst uses it whatever
    /// ShowsPicture says.
    /// </summary>
    public Gain Gain => new(Text, ShowsPicture ? Picture : null, Size, Material);

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// The id must be a key of the configured currencies. It also chooses the text's material,
    /// which differs between money and the other currencies.
    /// </summary>
    public static PaidGood Currency(int id, int amount) => new(
        Config.Currencies[id].CurrencySprite, $"+{CurrencyHelper.GetAmountFormated(amount)}", true, Large,
        id == CurrencyIds.Money ? "troika OutlineGold" : "troika OutlineBrown");

    /// <summary>
    /// Makes one good per entry, each with the product's full amount: a product of amount 10 with
    /// the entries 3 and 5 gives two goods of 10. OfType drops the nulls of types that aren't
    /// celebrated.
    /// </summary>
    public static IEnumerable<PaidGood> Of(PremiumOffer offer) =>
        offer.Products.SelectMany(product => product.Entries.Select(entry => Of(offer, product, entry))).OfType<PaidGood>();

    private static PaidGood? Of(PremiumOffer offer, PremiumProduct product, string entry)
    {
        var amount = product.Amount;
        var gain = $"+{CurrencyHelper.GetAmountFormated(amount)}";
        // An entry that isn't a number leaves id at 0 and raises no error. That suits types that
        // ignore the id, such as AccountUpgrades, whose entry is a text key; the types that look
        // up a configuration row need a numeric entry with an existing key.
        _ = int.TryParse(entry, CultureInfo.InvariantCulture, out var id);
        // A type without its own case gets its name from the look of its reward and has no
        // picture, so it adds nothing to the burst. Null leaves a type out of the celebration
        // altogether.
        return product.Type switch
        {
            PremiumProductType.UpgradeCards => new(product.IconSprite, $"{gain} {Config.UpgradeCards[id].CardName}"),
            PremiumProductType.Seeds => new(Config.Products[id].ProductIcon, gain, true, Large),
            PremiumProductType.PlayerTrophies =>
                new(Config.PlayerTrophies[id].IconSprite, $"+{Config.PlayerTrophies[id].TranslatedName}", true),
            PremiumProductType.Currencies => Currency(id, amount),
            PremiumProductType.Avatars => new(Config.Avatars[id].AvatarSprite, "+", true),
            PremiumProductType.AccountUpgrades => new(product.IconSprite, entry.Translate()),
            PremiumProductType.Gardens => new(product.IconSprite, "new_garden".Translate()),
            PremiumProductType.GardenEvents => new(product.IconSprite, OfferTexts.Days(amount), true),
            PremiumProductType.PremiumProducts => new(product.IconSprite, gain, true),
            PremiumProductType.SpecialPasses => new(product.IconSprite, $"{gain} {offer.TranslatedName}"),
            PremiumProductType.BoostField => new(product.IconSprite, $"{amount} {"boostfields".Translate()}"),
            PremiumProductType.DecorationParts or PremiumProductType.ContestDecoration =>
                new(product.IconSprite, $"{gain} {Config.OrderedDecorations[ParkDecorationType.decoration][id].TranslatedName}"),
            PremiumProductType.Dirigent => new(product.IconSprite, $"{gain} {"conductor_dwarf_title".Translate()}"),
            PremiumProductType.ParkRanger => new(product.IconSprite, $"{gain} {"parkranger_dwarf_title".Translate()}"),
            PremiumProductType.Beekeeper => new(product.IconSprite, $"{gain} {"beekeeper_dwarf_title".Translate()}"),
            PremiumProductType.SpecialDwarfTrio => new(product.IconSprite, $"{gain} {"trio_dwarf_title".Translate()}"),
            PremiumProductType.GuildMemberCurrencies => null,
            _ => new(null, $"{gain} {Owners.All.LookOf(GoodsKind.Of(product.Type).Reward).Name(id)}"),
        };
    }
}
