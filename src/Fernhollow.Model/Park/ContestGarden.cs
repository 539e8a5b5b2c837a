using Fernhollow.Model.Garden;

namespace Fernhollow.Model.Park;

/// <summary>The garden of a running contest as the server tells it.</summary>
public sealed record ContestGarden(int ContestId, ContestFieldData[]? Fields);

/// <summary>What is on one field of the contest garden.</summary>
public sealed record ContestFieldData(int FieldId, DateTime StartTime = default, FieldState State = FieldState.Empty);
