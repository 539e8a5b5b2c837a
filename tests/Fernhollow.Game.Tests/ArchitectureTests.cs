/*
 * Holds the repository to structural rules that the compiler does not enforce, by reading project
 * files, source text, folder names and the types of the game's assembly. Each test builds a query
 * that yields one entry per offender and asserts that it is empty, so a failure names what to
 * mend. The tests share the Sources folder and keep no other state between them. They need the
 * checked-out repository, not just the built assemblies.
 */
using System.Xml.Linq;
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Tests;

/// <summary>Holds each project to what it may use.</summary>
public class ArchitectureTests
{
    /// <summary>
    /// Keys are project names, and values are prefixes of what a project may refer to. A prefix can
    /// open a whole family: "Fernhollow." lets the desktop project use each project whose name
    /// starts that way. A new project needs an entry here.
    /// </summary>
    private static readonly Dictionary<string, string[]> MayUse = new()
    {
        ["Fernhollow.Engine"] = ["SkiaSharp", "Uno.Fonts.OpenSans"],
        ["Fernhollow.Foundation"] = ["Fernhollow.Engine", "Newtonsoft.Json", "System.Formats.Nrbf"],
        ["Fernhollow.Model"] = ["Newtonsoft.Json"],
        ["Fernhollow.Game"] = ["Fernhollow.Engine", "Fernhollow.Foundation", "Fernhollow.Model"],
        ["Fernhollow.Server"] = ["Fernhollow.Model", "Microsoft.AspNetCore.App", "Microsoft.Data.Sqlite"],
        ["Fernhollow.Desktop"] = ["Fernhollow.", "ppy.SDL3-CS"],
    };

    private static readonly DirectoryInfo Sources = new(Path.Combine(TestHost.RepositoryFolder, "src"));

    [Fact]
    public void Each_project_refers_only_to_what_it_may_use()
    {
        // Project files are sought directly in the folders below src, not deeper.
        var projects = Sources.GetDirectories().SelectMany(folder => folder.GetFiles("*.csproj")).ToList();
        // The ending "Reference" covers ProjectReference, PackageReference and FrameworkReference
        // alike, and LocalName leaves out any XML namespace. GetFileName cuts a project's path
        // down to its file name, which then starts with the project's name, while a package name
        // stays as it is. An element without Include yields an empty name, which no prefix fits,
        // so it is reported too.
        var strays =
            from project in projects
            let name = Path.GetFileNameWithoutExtension(project.Name)
            from item in XDocument.Load(project.FullName).Descendants()
            where item.Name.LocalName.EndsWith("Reference", StringComparison.Ordinal)
            let used = Path.GetFileName((string?)item.Attribute("Include") ?? "")
            where !MayUse[name].Any(allowed => used.StartsWith(allowed, StringComparison.Ordinal))
            select $"{name} uses {used}";

        // The query runs only when it is enumerated below. Comparing the counts first makes an
        // added project fail here, before MayUse[name] throws for the unknown key.
        Assert.Equal(MayUse.Count, projects.Count);
        Assert.Empty(strays);
    }

    [Fact]
    public void Things_lie_where_their_names_say()
    {
        // Folders of all projects go into one set, so a data folder may match a feature of any of
        // them. For example, src/Fernhollow.Game/Community/City gives community/city, which allows
        // content/data/community/city.
        var features = Sources.GetDirectories("*", SearchOption.AllDirectories).Select(folder => FeatureOf(folder)).ToHashSet();
        var data = new DirectoryInfo(Path.Combine(Sources.Parent!.FullName, "content", "data"));
        // The data folder's name is compared without lowering its case, so one with a capital
        // letter counts as stray. Parent folders are checked as well as the innermost ones.
        var strayData =
            from folder in data.GetDirectories("*", SearchOption.AllDirectories)
            let name = Path.GetRelativePath(data.FullName, folder.FullName)
            where !features.Contains(name.Replace('\\', '/'))
            select $"No feature's folder is called {name}";
        // Each type whose name starts with ApiCalls needs a file of exactly that name somewhere
        // under src.
        var strayCalls =
            from type in typeof(ApiCalls).Assembly.GetTypes()
            where type.Name.StartsWith(nameof(ApiCalls), StringComparison.Ordinal)
            where Sources.GetFiles($"{type.Name}.cs", SearchOption.AllDirectories) is []
            select $"No file is called {type.Name}";

        Assert.Empty(strayData.Concat(strayCalls));
    }

    [Fact]
    public void Nothing_reads_the_clock_past_the_time_provider()
    {
        string[] clocks = ["DateTime.UtcNow", "DateTime.Now", "DateTime.Today", "DateTimeOffset.UtcNow", "DateTimeOffset.Now"];
        string[] zones = ["ToLocalTime", "TimeZoneInfo.Local"];
        // A clock has to start a word, so DateTime.UtcNow.AddDays(1) is caught but a longer type
        // name that merely ends in DateTime is not. The zone names are sought anywhere, because
        // ToLocalTime follows the value it is called on. Comments and string literals count as
        // text too.
        var offenders =
            from file in Sources.EnumerateFiles("*.cs", SearchOption.AllDirectories)
            let text = File.ReadAllText(file.FullName)
            let words = text.Split([' ', '(', '['])
            where words.Any(word => clocks.Any(clock => word.StartsWith(clock, StringComparison.Ordinal))) || zones.Any(text.Contains)
            select file.Name;

        Assert.Empty(offenders);
    }

    [Fact]
    public void Every_manager_and_sub_module_is_made()
    {
        var game = Sources.EnumerateFiles("*.cs", SearchOption.AllDirectories).Select(file => File.ReadAllText(file.FullName)).ToList();
        // A type's base class decides which place the message names, with SubModule tried first;
        // types with neither base are left out. The search itself covers all source files, so the
        // creating call may stand anywhere in them.
        var forgotten =
            from type in typeof(GameManager).Assembly.GetTypes()
            where !type.IsAbstract
            let place = IsA(typeof(SubModule<>), type) ? nameof(GameManager) : IsA(typeof(Manager<>), type) ? nameof(MainScene) : null
            where place is not null
            where !game.Exists(text => text.Contains($"new {type.Name}") || text.Contains($"RegisterSubModule<{type.Name}>"))
            select $"{type.Name} is missing in {place}";

        Assert.Empty(forgotten);
    }

    [Fact]
    public void The_scripted_gardener_has_a_move_for_every_building()
    {
        // Two take only money, and the third only shows the gardens that the others buy.
        FeatureType[] passedBy = [FeatureType.Bank, FeatureType.Piggybank, FeatureType.BiomeHouse];
        var folder = Path.Combine(Sources.Parent!.FullName, "tests", "Fernhollow.Journeys", "Playthrough");
        // The files are searched as one text, so it does not matter which Gardener file holds a
        // move. "Type.Mine" is also found inside "FeatureType.Mine", which lets one pattern serve
        // enums whose names end in Type.
        var moves = string.Concat(Directory.GetFiles(folder, "Gardener*.cs").Select(File.ReadAllText));

        // The moves name a yard's building by its kind of garden.
        var forgotten = CityDoor.All.Select(door => door.Feature).Except(passedBy)
            .Where(feature => !moves.Contains($"Type.{feature}".Replace("House", "")));
        Assert.Empty(forgotten.Select(feature => $"{feature} is missing among the Gardener's moves"));
    }

    /// <summary>A source folder without its project, in lower case.</summary>
    private static string FeatureOf(DirectoryInfo folder) => string.Join(
        '/', Path.GetRelativePath(Sources.FullName, folder.FullName).Split(Path.DirectorySeparatorChar).Skip(1)).ToLowerInvariant();

    /// <summary>
    /// Climbs the base classes until one is built from the open generic type, and ends with false
    /// when object has no base left. A class derived from SubModule&lt;X&gt; through another class
    /// therefore counts. Interfaces are not looked at.
    /// </summary>
    private static bool IsA(Type generic, Type? type) =>
        type is not null && ((type.IsGenericType && type.GetGenericTypeDefinition() == generic) || IsA(generic, type.BaseType));
}
