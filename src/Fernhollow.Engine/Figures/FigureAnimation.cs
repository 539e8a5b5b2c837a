/*
 * Turns an animation's tracks into flat arrays, with bone and slot names resolved to indices once,
 * and writes the values for one moment into arrays that the caller owns. Apply touches just what
 * has a track, so Figure.Pose first fills those arrays with the rest pose and the rest key. The
 * figure then blends the poses with BonePose.Lerp while a blend runs, and makes matrices of them
 * with About.
 */
namespace Fernhollow.Engine.Figures;

/// <summary>One named animation of a rig.</summary>
public sealed class FigureAnimation
{
    private readonly (int Bone, Channel Channel, Curve Curve)[] _moves;
    private readonly (int Slot, float From, string? Key)[] _shows;

    internal FigureAnimation(string name, AnimationFile file, Func<string, int> boneIndex, Func<string, int> slotIndex)
    {
        Name = name;
        Duration = file.Length ?? 1;
        _moves = [.. file.Move.Select(track => track.Key.Split('.') is [var bone, var channel]
            ? (boneIndex(bone), Enum.Parse<Channel>(channel, ignoreCase: true), EvenCurve(track.Value))
            : throw new InvalidDataException($"\"{track.Key}\" of \"{name}\" is not bone.channel."))];
        _shows = [.. file.Show.SelectMany(track => track.Value.Select(step => (slotIndex(track.Key), step.Key, step.Value)))];
    }

    private enum Channel { X, Y, Rotate, Scale, ScaleX, ScaleY, Alpha }

    public string Name { get; }

    public float Duration { get; }

    /// <summary>Files count y down and degrees clockwise, as the drawings do; poses count as the canvas does.</summary>
    internal void Apply(float progress, BonePose[] bones, string?[] keys)
    {
        foreach (var (bone, channel, curve) in _moves)
        {
            var pose = bones[bone];
            var value = curve.Evaluate(progress);
            bones[bone] = channel switch
            {
                Channel.X => pose with { Shift = pose.Shift with { X = value } },
                Channel.Y => pose with { Shift = pose.Shift with { Y = -value } },
                Channel.Rotate => pose with { Radians = float.DegreesToRadians(-value) },
                Channel.Scale => pose with { Scale = new Vector2(value) },
                Channel.ScaleX => pose with { Scale = pose.Scale with { X = value } },
                Channel.ScaleY => pose with { Scale = pose.Scale with { Y = value } },
                _ => pose with { Alpha = value },
            };
        }

        // Steps run in file order and the last one reached wins, so a slot's steps must be listed
        // by rising share: with 0 and 0.5, progress 0.6 ends on the second.
        foreach (var (slot, from, key) in _shows)
        {
            keys[slot] = progress >= from ? key : keys[slot];
        }
    }

    /// <summary>
    /// Three values land at 0, 0.5 and 1. The floor of 1 puts a single value at 0 instead of
    /// dividing 0 by 0.
    /// </summary>
    private static Curve EvenCurve(float[] values) =>
        Curve.Through([.. values.Select((value, i) => (i / Math.Max(1f, values.Length - 1), value))]);
}

/// <summary>How far a bone is from its rest.</summary>
internal readonly record struct BonePose(Vector2 Shift, float Radians, Vector2 Scale, float Alpha)
{
    public static readonly BonePose Rest = new(default, 0, Vector2.One, 1);

    public static BonePose Lerp(BonePose a, BonePose b, float t) =>
        new(Vector2.Lerp(a.Shift, b.Shift, t), float.Lerp(a.Radians, b.Radians, t),
            Vector2.Lerp(a.Scale, b.Scale, t), float.Lerp(a.Alpha, b.Alpha, t));

    /// <summary>
    /// With row vectors the leftmost matrix acts first, so the shift comes last and is not scaled
    /// or turned by the bone's own pose.
    /// </summary>
    public Matrix3x2 About(Vector2 joint) =>
        Matrix3x2.CreateScale(Scale, joint) * Matrix3x2.CreateRotation(Radians, joint) * Matrix3x2.CreateTranslation(Shift);
}
