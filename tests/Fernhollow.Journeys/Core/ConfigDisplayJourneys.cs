/*
 * Asks each listed config table for the names, texts, sprites and rewards that the screens would
 * show. Show runs one selector over all rows of a table and requires each value it returns to be
 * present. A new kind of row is covered by adding a call with the properties that a player sees.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Core.Config.Display;
using Fernhollow.Game.Ui.Rewards;

namespace Fernhollow.Journeys.Core;

public sealed class ConfigDisplayJourneys
{
    // The fixture fails on each missing text or sprite, so asking for them is the check.
    [Fact]
    public void Every_row_that_a_player_can_meet_has_its_texts_and_pictures()
    {
        using var game = Play.AfterTutorial();
        var config = ConfigManager.Config;

        Show(config.Products, product => [product.TranslatedName, product.ProductIcon, product.GetBiomeFrameColor()]);
        Show(config.Biomes, biome => [biome.TranslatedName, biome.ProductIcon]);
        Show(config.Events, blocker => [blocker.EventName]);
        Show(config.Currencies, currency => [currency.CurrencySprite]);
        Show(config.Icons, icon => [icon.IconSprite]);
        Show(config.Avatars, avatar => [avatar.AvatarSprite, avatar.BorderSprite, avatar.BackgroundSprite]);
        Show(config.AvatarUnlocks, unlock => [ConfigManager.Instance.GetAvatarLockedText(unlock.Avatar)]);
        Show(config.Levels, level => [level.GetRewardData()]);
        Show(config.Quests, quest => [quest.QuestName, quest.QuestText, quest.QuestLineName, quest.GetRewardData(), quest.GetNeededData()]);
        Show(config.DailyQuests, quest => [quest.QuestName, quest.QuestText, quest.GetRewardData(), quest.GetNeededData()]);
        // A category hidden from the overview yields an empty array, so its name is never asked
        // for.
        Show(config.ShopCategories, category => category.HideInOverview ? [] : [category.TranslatedName]);
        game.Step();
    }

    /// <summary>
    /// The selectors run while Assert.All walks through the flattened values, which is when each
    /// property is read.
    /// </summary>
    private static void Show<T>(Dictionary<int, T> table, Func<T, object?[]> shown) =>
        Assert.All(table.Values.SelectMany(shown), Assert.NotNull);
}
