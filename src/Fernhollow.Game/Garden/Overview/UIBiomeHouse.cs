/*
 * Rebuilds its list from the config through OnOpened, both when the screen opens and after a
 * garden purchase or a completed quest, because either can change a card's prices, its count of
 * owned gardens or its lock.
 */
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Quests.Lines;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Garden.Overview;

/// <summary>Shows every biome beyond the first, with what unlocks it or what its next garden costs.</summary>
public sealed class UIBiomeHouse : Screen
{
    private readonly Dialog _dialog = new("BiomeHouse_Header", DialogSize.Large);

    private readonly CardList<BiomeHouseEntry> _entries = new(() => new BiomeHouseEntry(), Landscape ? 620 : 330);

    protected override Node Build() => _dialog.With(new Label(TextStyle.Body, "BiomeHouse_Description"), _entries);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        SubModule_Garden.Instance.OnGardenBuy += (_, _, _) => OnOpened();
        SubModule_Quest.Instance.OnQuestComplete += _ => OnOpened();
    }

    /// <summary>
    /// The first biome is left out by its id, not by its position.
    /// </summary>
    protected override void OnOpened() => _entries.Show(
        ConfigManager.Config.Biomes.Values.Where(biome => biome.Id != GardenManager.FirstBiome), (entry, biome) => entry.SetEntry(biome));
}
