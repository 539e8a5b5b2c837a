using Fernhollow.Game.Core;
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
    // TODO(garden): the current garden's id; null in the herb garden; an empty text for a blocker in any other kind of garden.
    public string ServerParam => new VideoParameter(Type, GardenId: 1, EventId, FieldId).Format(AdManager.Instance.GameId, GameManager.User.Id);
}
