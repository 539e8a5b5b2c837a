/*
 * Compares what a content folder holds with what code and data ask for, in both directions: needs
 * that nothing meets, and texts that nothing uses. Faults is the way in. It loads the data as the
 * server does, collects the needs, has Holdings list the names on offer, and adds the checks on
 * tables, buildings and screens. The result is a list of sentences, empty for whole content.
 * Content that cannot be loaded ends the check early with a single sentence.
 */
using System.Collections;
using Fernhollow.Engine.Audio;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core.Config;
using Fernhollow.Server.Content;
using Fernhollow.Server.Translations;

namespace Fernhollow.Game.Tests.Content;

/// <summary>Holds a content folder against everything that its data and the code ask for.</summary>
internal static class ContentCheck
{
    /// <summary>The screens that can stop a start, before there is any data.</summary>
    private static readonly string[] s_topScreens = [nameof(UIError), nameof(UINeedReload), nameof(UIAccountBanned)];

    /// <summary>The game has these tables, but ships without rows of them.</summary>
    private static readonly string[] s_maybeEmpty =
    [
        "ReleaseFeatures", "Feature", "Calendar", "CalendarDays", "ParkContestRewardTypes", "GuildQuestRewardCurrencyPools",
        "DwarfBoosts", "DwarfLevels", "HoneyTents",
    ];

    /// <returns>One line for each fault.</returns>
    public static List<string> Faults(string folder, CodeNeeds code)
    {
        try
        {
            // Loading comes first because the remaining checks need its tables. The fixed start
            // time keeps the result independent of the day on which the tests run.
            var data = GameData.Load(folder, Testing.TestHost.StartTime.UtcDateTime);
            // Stored as an array because the needs are gone through twice, for what is missing and
            // for what is unused.
            Need[] formed = [.. DataNeeds.Of(data)];
            var held = Holdings(folder);
            // A need is looked up under its own kind, so Holdings must have an entry for each kind
            // that a need can carry, even if the entry is empty.
            var missing = code.Needs.Concat(formed).Where(need => !held[need.Kind].Any(need.IsMetBy));
            var unused = Unused(held[ContentKind.Text], code, formed);
            // Code and data may ask for the same thing, hence Distinct. The sorting gives missing
            // needs a steady order, which a test that compares the whole list relies on.
            return
            [
                .. missing.Select(need => $"{need} is missing").Distinct().Order(),
                .. unused.Select(key => $"Text {key} is never used"),
                .. Emptied(data.Config),
                .. Owners.All.Forgotten,
                .. code.Forgotten,
                .. Unopened(data.Config),
                .. Unlayered(data.Config),
            ];
        }
        catch (Exception fault) when (fault is ContentException or InvalidDataException)
        {
            // Dangling ids, gaps and repeated keys are what the server itself refuses to start with.
            return [fault.Message];
        }
    }

    /// <summary>The server starts without a feature's whole table, and fails only when somebody uses it.</summary>
    private static IEnumerable<string> Emptied(FernConfigData config) =>
        from table in typeof(FernConfigData).GetProperties()
        where table.GetValue(config) is IDictionary { Count: 0 } && !s_maybeEmpty.Contains(table.Name)
        select $"Table {table.Name} has no rows";

    private static IEnumerable<string> Unopened(FernConfigData config)
    {
        // A building must be opened by exactly one of the two tables. The three lines below report
        // one that is in neither, a feature that is in both, and a donation without a door. With
        // Mine taken out of FeatureUnlock and absent from the donations, the first line reports
        // it.
        var (donated, unlocked) = (config.DonationLevels.Keys, config.FeatureUnlock.Values.Select(rule => rule.Feature));
        var buildings = CityDoor.All.Select(door => door.Feature).ToList();
        return
        [
            .. buildings.Except(donated).Except(unlocked).Select(feature => $"Building {feature} is in neither FeatureUnlock nor Donation"),
            .. donated.Intersect(unlocked).Select(feature => $"Feature {feature} is both in FeatureUnlock and in Donation"),
            .. donated.Except(buildings).Select(feature => $"Donation {feature} has no CityDoor where it could be made"),
        ];
    }

    private static IEnumerable<string> Unlayered(FernConfigData config)
    {
        var screens = typeof(Screen).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(Screen)) && !type.IsAbstract).ToList();
        // Without a PopupLayer table the list is empty, and each screen that needs a row is
        // reported instead of the check throwing.
        var layered = (config.PopupLayer ?? []).Values.Select(popup => popup.PopupName).ToList();

        // A variant of another screen may open on its layer.
        var own = screens.Where(screen => screen.BaseType is { IsAbstract: true }).Select(screen => screen.Name);
        // Only screens directly below an abstract class must have a row, but a row may name any
        // concrete screen. Renaming a row therefore yields two faults: the screen without a row,
        // and the row without a screen.
        return
        [
            .. own.Except(layered).Except(s_topScreens).Select(name => $"Screen {name} has no row in PopupLayer"),
            .. layered.Except(screens.Select(screen => screen.Name)).Select(name => $"PopupLayer has a row for {name}, which is no screen"),
        ];
    }

    private static IEnumerable<string> Unused(string[] keys, CodeNeeds code, Need[] formed)
    {
        var formedKeys = formed.Where(need => need.Kind == ContentKind.Text).Select(need => need.Name).ToList();

        // Where the data spells a family out, the code's open form of it would excuse every leftover that fits.
        var asked = code.Needs.Where(need => need.Kind == ContentKind.Text && !formedKeys.Any(need.IsMetBy)).ToList();
        // A text counts as used if the data forms its key, if the key stands as a literal in the
        // code, or if it fits an open need that is still in asked. If the code asks for Pane* and
        // the data forms Pane1, the open need is dropped, and a leftover Pane9 is reported. The
        // first two comparisons ignore case.
        return keys.Except(formedKeys.Concat(code.Literals), StringComparer.OrdinalIgnoreCase)
            .Where(key => !asked.Any(need => need.IsMetBy(key)));
    }

    private static Dictionary<ContentKind, string[]> Holdings(string folder)
    {
        // Art, Rig and SoundBank are read through static members, so the host for this folder has
        // to exist before they are asked and stay until the arrays below are filled.
        using var host = new TestHost(options => options with { ContentFolder = folder });
        // OfType drops the names for which no rig came back, and the list is kept because skins
        // and animations both go through it.
        var rigs = Rig.Names.Select(Rig.Get).OfType<Rig>().ToList();
        var atlases = Art.AtlasNames.Select(Art.FindAtlas).OfType<Atlas>();
        // Names are put together as owner/name, the form in which needs are written. An English
        // text with an empty value is left out, so a need for it counts as missing.
        return new()
        {
            [ContentKind.Text] = [.. TextSheet.Load(folder, "en").Texts.Where(text => text.Value != "").Select(text => text.Key)],
            [ContentKind.Sprite] = [.. atlases.SelectMany(atlas => atlas.Sprites.Select(sprite => $"{atlas.Name}/{sprite.Name}"))],
            [ContentKind.Skin] = [.. rigs.SelectMany(rig => rig.Skins.Keys.Select(skin => $"{rig.Name}/{skin}"))],
            [ContentKind.Animation] = [.. rigs.SelectMany(rig => rig.Animations.Keys.Select(animation => $"{rig.Name}/{animation}"))],
            [ContentKind.Sound] = [.. SoundBank.Current.Clips.Select(clip => clip.Name)],
        };
    }
}
