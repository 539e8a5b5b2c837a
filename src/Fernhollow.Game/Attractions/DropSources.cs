using Fernhollow.Game.Ui.Prompts;

namespace Fernhollow.Game.Attractions;

/// <summary>Tells a player who lacks the drops that a mine or an animal asks for where they are made.</summary>
internal static class DropSources
{
    public static void Explain(int productId, int dropType)
    {
        var config = ConfigManager.Config;
        var (name, source) = dropType == config.MonsterPlantDropType ? ("droptype_MonsterPlant", "DropSource_MonsterPlant")
            : dropType == config.HoneyDropType ? ("droptype_Honey", "DropSource_Honey")
            : ("droptype_Snailproduction", "DropSource_SnailProduction");
        UIInfoPopup.Tell(name.Translate(), source.TranslateFormatted(config.Products[productId].TranslatedName));
    }
}
