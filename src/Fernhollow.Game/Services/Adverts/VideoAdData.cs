using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Kinds;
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
    public string ServerParam => Type == VideoAdType.removeBlockers && Garden is not TendedKind
        ? ""
        : new VideoParameter(Type, Garden?.VideoGardenId, EventId, FieldId).Format(AdManager.Instance.GameId, GameManager.User.Id);

    private static GardenKind? Garden => GardenManager.Instance.ActiveKind;
}
