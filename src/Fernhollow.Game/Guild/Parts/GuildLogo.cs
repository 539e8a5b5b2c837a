/*
 * Stacks a background, a symbol and a border of equal size, and fills them from the ids in a
 * GuildLogoData. Part finds the entry for an id or the category's default, and SpriteOf loads its
 * picture.
 */
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>A guild's emblem: a symbol on a background, both cut to the shape of a border.</summary>
public sealed class GuildLogo : Node
{
    private readonly Image _background = new Image().Fill(), _main = new Image().Fill(), _border = new Image().Fill();

    public GuildLogo(float side) => this.Sized(side).With(_background, _main, _border);

    public GuildLogoData? Shown { get; private set; }

    /// <summary>An id that is no part of that category stands for the category's default.</summary>
    public static Sprite GetSprite(int id, GuildLogoCategory category) => SpriteOf(Part(id, category), "");

    /// <summary>
    /// The mask lies in the same atlas as the border and bears its name with "_mask" added, so a
    /// new border needs both pictures.
    /// </summary>
    public static Sprite GetMaskSprite(int id) => SpriteOf(Part(id, GuildLogoCategory.Border), "_mask");

    public void SetLogo(GuildLogoData logo)
    {
        Shown = logo;
        _main.Sprite = GetSprite(logo.Main, GuildLogoCategory.Main);
        _background.Sprite = GetSprite(logo.Background, GuildLogoCategory.Background);
        _border.Sprite = GetSprite(logo.Border, GuildLogoCategory.Border);
        // Symbol and background take the mask of the chosen border, so it has to be set again
        // whenever the border changes.
        _main.Mask = _background.Mask = GetMaskSprite(logo.Border);
    }

    private static DataGuildLogoPart Part(int id, GuildLogoCategory category)
    {
        // An id must be known and of the category asked for: a border's id given for the symbol
        // yields the default symbol. The defaults come from a new GuildLogoData and must be in the
        // configuration, or the lookup throws.
        var parts = ConfigManager.Config.GuildLogoParts;
        return parts.TryGetValue(id, out var part) && part.Category == category ? part : parts[new GuildLogoData().Part(category)];
    }

    private static Sprite SpriteOf(DataGuildLogoPart part, string suffix) =>
        Art.Get($"{part.SpriteAtlasName}/{part.SpriteName}{suffix}") ?? SpriteService.DefaultSprite;
}
