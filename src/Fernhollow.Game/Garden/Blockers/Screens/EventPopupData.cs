using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>The blocked field that was clicked; a tent's key names its offer.</summary>
public sealed record EventPopupData(FieldBlockedState FieldBlockedState, int FieldId, int BlockerKey) : IPopupData;

/// <summary>A removal that is under way, and when it ends.</summary>
public sealed record SkipEventPopupData(FieldBlockedState EventId, int FieldId, DateTime EndTime) : IPopupData;
