/*
 * Asks for a picture and a full set of animations for each customer skin. All skins share the one
 * rig Customer, so a row only adds a skin to it.
 */
using Fernhollow.Model.Trade;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>The customers.</summary>
internal sealed class CustomerNeeds : DataNeeds
{
    /// <summary>
    /// FigureOf pairs these with every skin row, so each must exist on the shared rig.
    /// </summary>
    private static readonly string[] CustomerAnimations =
        ["idle_loop", "idle_ready", "walk", "walk_happy", "walk_angry", "happy", "angry", "happy_popup", "dance"];

    /// <summary>
    /// Greetings are limited to normal customers; pictures and figures are not.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.CustomerSkins.Values.Where(skin => skin.IsNormalCustomer).Select(skin => $"Customer_Greeting_{skin.Skin}"),
    ];

    protected override IEnumerable<string> Sprites =>
    [
        .. Config.CustomerSkins.Values.Select(skin => $"CustomerAtlas/{skin.CustomerImage}"),
    ];

    protected override IEnumerable<Need> Figures =>
    [
        .. Config.CustomerSkins.Values.SelectMany(row => FigureOf("Customer", row.Skin, CustomerAnimations)),
    ];

    protected override IEnumerable<string> Sounds =>
    [
        .. Enum.GetNames<SoundNameCustomer>(),
    ];
}
