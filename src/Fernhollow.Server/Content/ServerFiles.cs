using System.Reflection;
using Fernhollow.Server.Premium;

namespace Fernhollow.Server.Content;

/// <summary>Marks the shape of a data file that is the server's own and no part of the configuration.</summary>
/// <param name="name">The file's name without folder and extension.</param>
[AttributeUsage(AttributeTargets.Class)]
internal sealed class ServerFileAttribute(string name) : Attribute
{
    public string Name { get; } = name;

    /// <summary>Whether the file is a list of the marked type.</summary>
    public bool IsList { get; init; }
}

/// <summary>The server's own data files, each with the shape that it must have.</summary>
internal static class ServerFiles
{
    private static readonly Dictionary<string, Type> Shapes = new(
        from type in typeof(ServerFiles).Assembly.GetTypes()
        from file in type.GetCustomAttributes<ServerFileAttribute>()
        select KeyValuePair.Create(file.Name, file.IsList ? type.MakeArrayType() : type))
    {
        [OfferCatalogue.FileName] = typeof(Model.Premium.PremiumOffer[]),
    };

    /// <summary>Refuses now what would otherwise fail in some later request, or leave a table empty because its name is misspelt.</summary>
    public static void Check(IEnumerable<DataFile> files)
    {
        foreach (var file in files.Where(file => !ConfigJoiner.Takes(file)))
        {
            var shape = Shapes.GetValueOrDefault(file.Name) ?? throw new ContentException(file.Path, "no table has this name");
            file.Reading("the data", () => DataFile.Read(file.Json, shape));
        }
    }
}
