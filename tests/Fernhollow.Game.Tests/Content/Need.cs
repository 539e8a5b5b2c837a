using System.IO.Enumeration;

namespace Fernhollow.Game.Tests.Content;

/// <summary>The kinds of content. A sprite is named "Atlas/sprite", a skin "Rig/skin" and an animation "Rig/animation".</summary>
public enum ContentKind { Text, Sprite, Skin, Animation, Sound }

/// <summary>A piece of content that something asks for. A name with a star is met by any piece that fits it.</summary>
internal sealed record Need(ContentKind Kind, string Name)
{
    public bool IsMetBy(string held) => FileSystemName.MatchesSimpleExpression(Name, held, ignoreCase: Kind == ContentKind.Text);

    public static IEnumerable<Need> All(ContentKind kind, params IEnumerable<string> names) => names.Select(name => new Need(kind, name));

    public override string ToString() => $"{Kind} {Name}";
}
