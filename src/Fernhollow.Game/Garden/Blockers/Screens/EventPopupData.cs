using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>The blocked field that was clicked; a tent's key names its offer.</summary>
public sealed record EventPopupData(FieldBlockedState FieldBlockedState, int FieldId, int BlockerKey) : IPopupData
{
    /// <summary>What a video that pays for the removal is credited to.</summary>
    public VideoAdData VideoAdData => new(VideoAdType.removeBlockers) { EventId = (int)FieldBlockedState, FieldId = FieldId };
}

/// <summary>A removal that is under way, and when it ends.</summary>
public sealed record SkipEventPopupData(FieldBlockedState EventId, int FieldId, DateTime EndTime) : IPopupData;
