namespace Fernhollow.Engine.Animation;

/// <summary>A named animation of known length. Its pose is a function of the progress from 0 to 1.</summary>
/// <example><c>new Clip("Pop", 0.3f, t => icon.Scale = new(Ease.OutBack(t)))</c></example>
public sealed class Clip(string name, float length, Action<float> pose)
{
    public string Name { get; } = name;

    public float Length { get; } = length;

    public bool Loops { get; init; }

    /// <summary>Calls to make when the clip passes a number of seconds.</summary>
    public IReadOnlyList<(float Seconds, Action Raise)> Events { get; init; } = [];

    internal Action<float> Pose { get; } = pose;
}
