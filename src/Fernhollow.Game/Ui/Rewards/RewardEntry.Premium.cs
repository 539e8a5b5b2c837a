/*
 * Fills the reward tile with a preview of a premium offer, where the content comes as text entries
 * of a product rather than as a RewardData. SetToPremiumProduct and SetToBooster both reset the
 * tile, draw its face, set the bubble's text and start the sparkles. ShowProduct chooses the face
 * by product type: Show with a reward kind takes ribbon and name from that kind's look, while
 * ShowIcon draws a configured icon under the Special kind. Describe chooses the bubble's text in a
 * switch of its own, so a change to how a product type is handled has to be checked in both.
 */
using System.Globalization;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Ui.Rewards;

// The tile as a preview of what a premium offer holds.
public sealed partial class RewardEntry
{
    private const string NamePlaceholder = "%%NAME%%";

    private static FernConfigData Config => ConfigManager.Config;

    /// <param name="premiumProduct">One product of an offer.</param>
    /// <param name="entryIndex">Which of the product's entries to show.</param>
    /// <param name="amountKey">How many of the offer are bought.</param>
    public void SetToPremiumProduct(PremiumProduct premiumProduct, int entryIndex, int amountKey)
    {
        Reset(appear: true);
        // The total multiplies the offers bought by the amount in each: 3 offers of 5 seeds give
        // 15.
        ShowProduct(premiumProduct, entryIndex, amountKey * premiumProduct.Amount);
        Information = Describe(premiumProduct, entryIndex);
        _sparkles.Play();
    }

    public void SetToBooster(PremiumOffer offer)
    {
        Reset(appear: true);
        // The first key of the offer's prices is written where an amount would stand, so an offer
        // without prices throws here.
        ShowIcon(offer.Icon, $"{offer.Prices.Keys.First()}");
        Information = $"Description_{offer.Name}".Translate();
        _sparkles.Play();
    }

    /// <summary>
    /// Entries are texts, so an id is parsed independently of the player's culture. An entry that
    /// is no whole number throws, as does an index outside the entries.
    /// </summary>
    private static int IdAt(PremiumProduct product, int index) => int.Parse(product.Entries[index], CultureInfo.InvariantCulture);

    private static string Describe(PremiumProduct product, int index)
    {
        var key = $"Description_{product.Type}";
        // A currency's entry goes through the enum, so that its key gets the member's spelling
        // whatever the letter case of the entry; text that names no currency throws. Upgrades and
        // garden events append their entry as it stands. Dwarfs, bees and snails take their kind's
        // hint for id 0, whichever entry is shown.
        return product.Type switch
        {
            PremiumProductType.Seeds => key.Translate().Replace(NamePlaceholder, Config.Products[IdAt(product, index)].TranslatedName),
            PremiumProductType.PlayerTrophies =>
                key.Translate().Replace(NamePlaceholder, Config.PlayerTrophies[IdAt(product, index)].TranslatedName),
            PremiumProductType.Currencies => $"{key}_{Enum.Parse<CurrenciesEnum>(product.Entries[index], ignoreCase: true)}".Translate(),
            PremiumProductType.AccountUpgrades or PremiumProductType.GardenEvents => $"{key}_{product.Entries[index]}".Translate(),
            PremiumProductType.Dwarfs => Owners.All.LookOf(RewardType.Dwarf).Hint(0),
            PremiumProductType.Bees => Owners.All.LookOf(RewardType.Bee).Hint(0),
            PremiumProductType.Snails => Owners.All.LookOf(RewardType.Snail).Hint(0),
            PremiumProductType.ContestDecoration => "contestdecoration".Translate(),
            _ => key.Translate(),
        };
    }

    private void ShowProduct(PremiumProduct product, int index, int total)
    {
        switch (product.Type)
        {
            case PremiumProductType.Seeds:
                // A null sprite leaves the choice to RewardPicture, which then asks the kind's
                // look for the picture of this id.
                Show(RewardType.Seeds, IdAt(product, index), null, $"{total}");
                break;
            case PremiumProductType.PlayerTrophies or PremiumProductType.Avatars:
                Show(product.Type == PremiumProductType.Avatars ? RewardType.Avatar : RewardType.Trophy, IdAt(product, index), null, "");
                break;
            case PremiumProductType.Gardens:
                Show(RewardType.Garden, 0, SpriteService.IconOf(CurrencyIds.Garden), "");
                break;
            case PremiumProductType.GardenEvents:
                // Only a total of exactly 1 takes the singular, so 0 and 2 both get the word for
                // days.
                ShowIcon(product.Icon, $"{total} {(total == 1 ? "day" : "days").Translate()}");
                break;
            case PremiumProductType.PremiumProducts:
                // The icon is seen only for an ordinary product: Show hides the picture of a
                // premium one and puts the premium plant in its place.
                Show(RewardType.Product, IdAt(product, index), Config.Products[IdAt(product, index)].ProductIcon, $"{total}");
                break;
            case PremiumProductType.DecorationParts:
                ShowFirstEntry(RewardType.DecorationPart, product, ParkDecorationType.decoration);
                break;
            case PremiumProductType.ContestDecoration:
                ShowFirstEntry(RewardType.ContestDecoration, product, ParkDecorationType.contestdecoration);
                break;
            case PremiumProductType.Dwarfs:
                ShowFirstEntry(RewardType.Dwarf, product);
                break;
            case PremiumProductType.Bees:
                ShowFirstEntry(RewardType.Bee, product);
                break;
            case PremiumProductType.Snails:
                ShowFirstEntry(RewardType.Snail, product);
                break;
            case PremiumProductType.SpecialPasses:
                // An icon that is not configured gives null here, which falls back to the picture
                // of the kind's look; the indexer in ShowIcon would throw instead.
                Show(RewardType.SpecialPasses, 0, Config.Icons.GetValueOrDefault(product.Icon)?.IconSprite, "");
                break;
            // Refused by name, together with values outside the enum. A defined type without a
            // case of its own does not throw but falls to the default, which shows the product's
            // icon and the formatted total.
            case PremiumProductType.GuildMemberCurrencies or PremiumProductType.Pickaxe:
            case var type when !Enum.IsDefined(type):
                throw new ArgumentOutOfRangeException(nameof(product), product.Type, "No tile shows this kind of product.");
            default:
                ShowIcon(product.Icon, CurrencyHelper.GetAmountFormated(total));
                break;
        }
    }

    private void ShowIcon(int icon, string amount) => Show(RewardType.Special, 0, Config.Icons[icon].IconSprite, amount);

    private void ShowFirstEntry(RewardType type, PremiumProduct product, ParkDecorationType? decorations = null)
    {
        var id = IdAt(product, 0);
        // A decoration's id counts only within its group, so the icon is looked up by both.
        // Without a group the sprite stays null and the kind's look supplies the picture.
        Show(type, id, decorations is { } group ? Config.OrderedDecorations[group][id].DecorationIcon : null, $"{product.Amount}");
    }
}
