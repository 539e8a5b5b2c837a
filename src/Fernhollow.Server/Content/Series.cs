namespace Fernhollow.Server.Content;

/// <summary>A number that grows step by step: <c>From × Times^step + Plus × step</c>, to the nearest multiple of Round.</summary>
internal sealed record Series(double From, double? Times, double? Plus, int? Round)
{
    public int At(int step)
    {
        var unit = Round ?? 1;
        var exact = (From * Math.Pow(Times ?? 1, step)) + ((Plus ?? 0) * step);
        return checked((int)Math.Round(exact / unit, MidpointRounding.AwayFromZero) * unit);
    }
}
