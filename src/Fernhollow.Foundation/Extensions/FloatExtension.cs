namespace Fernhollow.Foundation.Extensions;

/// <summary>Rounds a number in steps.</summary>
public static class FloatExtension
{
    /// <summary>Rounds to an integer and from there up to a multiple of the step.</summary>
    public static int RoundToNextNumberStep(this float value, int numberStep)
    {
        var rounded = (int)MathF.Round(value);
        var remainder = rounded % numberStep;
        return remainder == 0 ? rounded : rounded + numberStep - remainder;
    }
}
