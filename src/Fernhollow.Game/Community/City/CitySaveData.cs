namespace Fernhollow.Game.Community.City;

/// <summary>The save blob of the town: how it looked when the player last left it.</summary>
public sealed record CitySaveData(bool IsShowingNames, float ZoomScaleX, float ZoomScaleY)
{
    public const string BlobKey = "ShowCityNames";

    /// <summary>How a zoom of exactly 1 is written.</summary>
    private const float NearlyOne = 1.0001f;

    public static CitySaveData Of(bool isShowingNames, float zoom) =>
        zoom == 1 ? new(isShowingNames, NearlyOne, NearlyOne) : new(isShowingNames, zoom, zoom);
}
