using System.Collections.Concurrent;
using System.Security.Cryptography;
using System.Text;
using Fernhollow.Model.Premium;
using Fernhollow.Server.Premium;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Server.Content;

/// <summary>The content folder's data, joined and checked: what the server's rules read and what its clients are sent.</summary>
public sealed class GameData
{
    public const int FirstResearchLevel = 1;

    private readonly IReadOnlyList<DataFile> _files;
    private readonly ConcurrentDictionary<(string Name, Type Type), object> _serverFiles = new();
    private readonly DateTime? _monday;
    private GameData? _lastDated;

    private GameData(IReadOnlyList<DataFile> files, DateTime? monday)
    {
        (_files, _monday) = (files, monday);
        var ownFiles = Task.Run(() => ServerFiles.Check(files));
        try
        {
            var joined = Join();
            var text = Task.Run(() => joined.ToString(Formatting.None));
            Config = Read(joined);
            Research = ResearchPlan.Expand(Named(ResearchPlan.FileName), Config);
            var offers = OfferCatalogue.Index([.. files.Where(file => file.Name == OfferCatalogue.FileName)], Config);
            Offers = monday is { Year: var year } ? Read<OfferSeasons>(OfferSeasons.FileName).Date(offers, year) : offers;
            ConfigJson = text.GetAwaiter().GetResult();
            PackedConfig = new(() => Wire.Gzip($"{ConfigJson}}}"));
        }
        finally
        {
            // A fault that it finds comes before all others, which may well follow from that one.
            ownFiles.GetAwaiter().GetResult();
        }

        Digest = Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(ConfigJson + JsonConvert.SerializeObject(Research))));
    }

    public FernConfigData Config { get; }

    /// <summary>Growing times and research steps by product and research level.</summary>
    public Dictionary<int, Dictionary<int, ResearchInfo>> Research { get; }

    /// <summary>The premium offers by id, in the order in which the shop lists them.</summary>
    public IReadOnlyDictionary<string, PremiumOffer> Offers { get; }

    /// <summary>The configuration as the client receives it.</summary>
    public string ConfigJson { get; }

    /// <summary>The end of the answer that holds it, packed on first use.</summary>
    public Lazy<byte[]> PackedConfig { get; }

    /// <summary>Changes exactly when something that clients cache does.</summary>
    public string Digest { get; }

    /// <summary>The products and stock of a new player: the unlocks that wait for neither a level nor a quest.</summary>
    public IEnumerable<DataProductUnlock> StartingProducts =>
        Config.ProductUnlocks.Values.Where(unlock => unlock is { Level: null, Quest: null });

    /// <param name="today">The day for which the calendar of events is drawn up; without one there are no events yet.</param>
    /// <exception cref="ContentException">The data is broken.</exception>
    public static GameData Load(string contentFolder, DateTime? today = null)
    {
        var files = Directory.EnumerateFiles(Path.Combine(contentFolder, "data"), "*.json", SearchOption.AllDirectories)
            .Select(path => DataFile.Parse(Path.GetRelativePath(contentFolder, path).Replace('\\', '/'), File.ReadAllText(path)))
            .OrderBy(file => file.Path, StringComparer.Ordinal);
        return new GameData([.. files], today is { } day ? EventCalendar.MondayOf(day) : null);
    }

    /// <summary>The same data with the calendar of events drawn up for a day.</summary>
    public GameData On(DateTime today)
    {
        var monday = EventCalendar.MondayOf(today);
        return _monday == monday ? this : _lastDated is { } last && last._monday == monday ? last : _lastDated = new(_files, monday);
    }

    /// <summary>Reads, once, a data file that is the server's own and no part of the configuration.</summary>
    /// <param name="name">The file's name without folder and extension. The lists in several features' files of it are joined.</param>
    public T Read<T>(string name)
        where T : class => (T)_serverFiles.GetOrAdd((name, typeof(T)), _ =>
    {
        var first = Named(name);
        var joined = (JContainer)first.Json.DeepClone();
        _files.Where(file => file.Name == name && !ReferenceEquals(file, first)).ToList().ForEach(file => joined.Merge(file.Json));
        return first.Reading("the data", () => DataFile.Read<T>(joined));
    });

    /// <summary>The data as it would be after an edit to the file whose path ends in the given name, such as "core/Tuning".</summary>
    public GameData With(string name, Action<JToken> edit)
    {
        var original = Named(name);
        var edited = original with { Json = original.Json.DeepClone() };
        edit(edited.Json);
        return new GameData([.. _files.Select(file => ReferenceEquals(file, original) ? edited : file)], _monday);
    }

    private JObject Join()
    {
        var joined = ConfigJoiner.Join(_files);
        if (_monday is { } week)
        {
            Discovery.All<IRota>().ForEach(rota => rota.Expand(new EventCalendar(week, this, joined)));
        }

        return joined;
    }

    private FernConfigData Read(JObject joined)
    {
        try
        {
            var problems = new List<string>();
            var config = ConfigReader.Read<FernConfigData>(joined, problems.Add, MissingMemberHandling.Error);
            if (problems is [var problem, ..])
            {
                ConfigJoiner.CheckRows(_files);
                throw new ContentException("data", problem);
            }

            DataCheck.Run(config, this);
            return config;
        }
        catch (ConfigException fault)
        {
            var path = ConfigJoiner.PathOf(_files, fault);
            throw new ContentException(path, fault.Row is { } row ? $"row {row}: {fault.Problem}" : fault.Problem);
        }
    }

    private DataFile Named(string name) => _files.FirstOrDefault(file => file.Path.EndsWith($"/{name}.json", StringComparison.Ordinal))
        ?? throw new ContentException($"{name}.json", "the file is missing");
}
