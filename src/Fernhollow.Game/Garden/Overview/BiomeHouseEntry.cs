/*
 * Draws a biome's card either locked, or unlocked with prices, or unlocked with nothing for sale.
 * SetEntry works the state out afresh from the player's data, the config and the garden offer. A
 * price click opens the purchase popup, and LockedButton opens the quest that unlocks the biome.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Quests.Screens;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>One biome in the biome house.</summary>
public sealed class BiomeHouseEntry : ListRow
{
    private readonly Image _picture = new Image().Sized(GameSettings.Current.Landscape ? 440 : 220);
    private readonly Label _name = new Label(TextStyle.Heading).Left().OneLine();
    private readonly Label _lockedText = new Label(TextStyle.Small).Left();

    public BiomeHouseEntry()
    {
        Prices.Alignment = Anchor.Left;
        this.With(_picture, new Section { Spacing = Gap.Small, Children = [_name, _lockedText, Prices] }, LockedButton);
    }

    public GardenPrices Prices { get; } = new GardenPrices().Compact();

    public IconButton LockedButton { get; } = new(KitArt.Right, side: 112);

    public void SetEntry(DataBiome biome)
    {
        var unlocked = GameManager.User.UnlockedBiomes.Contains(biome.Id);
        // Stays null both for an unlocked biome and for a locked one that no quest unlocks; the
        // text below tells these two apart.
        var quest = !unlocked && biome.UnlockedByQuestId is { } id ? ConfigManager.Config.Quests[id] : null;
        (Name, _picture.Sprite, _name.Text) = (biome.Name, biome.ProductIcon, biome.TranslatedName);
        Plate = unlocked ? Ui.Kit.Plate.Card : Ui.Kit.Plate.CardLocked;

        var purchase = new BuyGardenPopupData { BiomeId = biome.Id, GardenType = GardenType.Normal };
        Prices.Show(
            unlocked ? GardenGroup.Of(biome).Offer() : null,
            (_, _) => GameManager.OpenPopup<UIBuyGarden>(purchase, closeOthers: true));

        var owned = GardenManager.Instance.GetNormalGardens(biome.Id).Count(garden => !garden.Locked);
        // Relies on Prices.Show above having set Prices.Active. With an offer and 2 owned gardens
        // the text gives that count, with an offer and none owned it is hidden, and without an
        // offer it says why.
        _lockedText.Active = !Prices.Active || owned > 0;
        LockedButton.Active = quest is not null;
        _lockedText.Text = Prices.Active
            ? "BiomeHouse_Owned".TranslateFormatted(owned)
            : (unlocked ? "garden_none_available" : quest is null ? "Product_Locked" : $"BiomeHouse_Entry_{biome.Name}").Translate();
        LockedButton.Clicked.Set(() => quest?.OpenDetail());
    }
}
