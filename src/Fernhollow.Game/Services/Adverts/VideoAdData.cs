using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Services.Adverts;

/// <summary>What a feature wants a rewarded video for.</summary>
public sealed record VideoAdData(VideoAdType Type)
{
    /// <summary>The blocked field, for a video that clears one.</summary>
    public int? FieldId { get; init; }

    /// <summary>The blocker on that field.</summary>
    public int? EventId { get; init; }

    /// <summary>The text by which the server credits this video in the garden that is shown now.</summary>
    public string ServerParam => GardenManager.Instance.ActiveKind switch
    {
        TendedKind kind => Format(kind.VideoGardenId),
        _ when Type == VideoAdType.removeBlockers => "",
        { Type: GardenType.Animal } => Format(VideoParameter.Enclosures),
        _ => Format(GardenManager.Instance.ActualConfigDataGarden.Id),
    };

    private string Format(int? gardenId) =>
        new VideoParameter(Type, gardenId, EventId, FieldId).Format(AdManager.Instance.GameId, GameManager.User.Id);
}
