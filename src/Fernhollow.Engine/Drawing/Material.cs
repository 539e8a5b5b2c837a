using SkiaSharp;

namespace Fernhollow.Engine.Drawing;

/// <summary>A program in Skia's shading language that colours a sprite.</summary>
/// <param name="Name">What the shader is called in messages.</param>
/// <param name="Source">Reads the picture from <c>uniform shader sprite</c>; every other uniform is a <c>float4</c>.</param>
/// <param name="Keywords">The boolean constants that a material switches on or leaves off.</param>
public sealed record Shader(string Name, string Source, params IReadOnlyList<string> Keywords);

/// <summary>A look that images can share: named values and, optionally, a shader that reads them.</summary>
public sealed class Material(Shader? shader = null, params IReadOnlyList<string> keywords)
{
    /// <summary>The colour that tints every image with the material, with a shader or without.</summary>
    public const string Tint = "_Color";

    private readonly Dictionary<string, Vector4> _values = new() { [Tint] = Vector4.One };
    private SKRuntimeEffect? _effect;

    public string Name { get; init; } = "";

    public IReadOnlyList<string> Keywords => keywords;

    /// <summary>How far a tiled picture is moved left and down, in tiles.</summary>
    public Vector2 MainTextureOffset
    {
        get;
        set
        {
            GameHost.Current.NeedsDraw |= field != value;
            field = value;
        }
    }

    internal SKRuntimeEffect? Effect => shader is null ? null : _effect ??= Compile(shader);

    public Vector4 GetVector(string name) => _values.GetValueOrDefault(name);

    public float GetFloat(string name) => GetVector(name).X;

    public Color GetColor(string name)
    {
        var value = GetVector(name);
        return new Color(value.X, value.Y, value.Z, value.W);
    }

    public void SetVector(string name, Vector4 value)
    {
        GameHost.Current.NeedsDraw |= GetVector(name) != value;
        _values[name] = value;
    }

    public void SetFloat(string name, float value) => SetVector(name, new Vector4(value, 0, 0, 0));

    public void SetColor(string name, Color value) => SetVector(name, value.ToVector());

    public Material Copy()
    {
        var copy = new Material(shader, keywords) { Name = Name, MainTextureOffset = MainTextureOffset, _effect = _effect };
        foreach (var (name, value) in _values)
        {
            copy._values[name] = value;
        }

        return copy;
    }

    private SKRuntimeEffect Compile(Shader program)
    {
        var switches = program.Keywords.Select(word => $"const bool {word} = {(keywords.Contains(word) ? "true" : "false")};\n");
        return SKRuntimeEffect.CreateShader(string.Concat(switches) + program.Source, out var errors)
            ?? throw new InvalidOperationException($"The shader {program.Name} does not compile: {errors}");
    }
}
