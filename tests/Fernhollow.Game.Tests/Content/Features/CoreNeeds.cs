/*
 * Gathers names that belong to no single attraction: currencies, configured icons, feature
 * unlocks, notices and sounds. Rows of the configuration supply some, and enumeration members the
 * others, so a new member asks for its content at once.
 */
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Currencies, icons, unlocks, notices and the common sounds.</summary>
internal sealed class CoreNeeds : DataNeeds
{
    /// <summary>
    /// Only rules shown in rewards need texts, whereas the sprites below cover every rule.
    /// </summary>
    protected override IEnumerable<string> Texts =>
    [
        .. Config.FeatureUnlock.Values.Where(rule => rule.ShowInRewards)
            .SelectMany(rule => (string[])[$"{rule.Feature}", $"RewardEntry_Tooltip_FeatureUnlock_{rule.Feature}"]),
        .. Config.Currencies.Keys.Select(id => $"RewardEntry_Tooltip_Currency_{id}"),
        .. Enum.GetNames<CurrenciesEnum>()
            .SelectMany(name => (string[])[$"Header_NotEnough_{name}", $"Description_NotEnough_{name}", $"Button_GoTo_{name}"]),
    ];

    protected override IEnumerable<string> Sprites =>
    [
        .. Config.Currencies.Keys.Concat([CurrencyIds.Experience, CurrencyIds.GuildPoints, CurrencyIds.GuildMemberSlots])
            .Select(id => $"{Elements}/icon_{id}"),
        .. Config.Icons.Values.Select(icon => $"{icon.SpriteAtlasName}/{icon.FileName}"),
        .. Config.FeatureUnlock.Values.Select(rule => $"IconAtlas/Feature_{rule.Feature}"),
        .. Enum.GetNames<NoticePicture>().Select(picture => $"Notices/{picture.ToLowerInvariant()}"),
    ];

    /// <summary>
    /// GetNames sorts by value, so Skip(1) drops the music member with the lowest value. Each other
    /// theme needs three sounds: its own name, then with Layer and with Elf added.
    /// </summary>
    protected override IEnumerable<string> Sounds =>
    [
        .. Enum.GetNames<SoundName>(),
        .. Enum.GetNames<SoundNameElf>(),
        .. Enum.GetNames<SoundNameDwarf>(),
        .. Enum.GetNames<SoundNameBGM>().Skip(1).SelectMany(theme => (string[])[theme, $"{theme}Layer", $"{theme}Elf"]),
    ];
}
