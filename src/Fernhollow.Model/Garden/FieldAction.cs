using Newtonsoft.Json;
using Newtonsoft.Json.Converters;

namespace Fernhollow.Model.Garden;

/// <summary>What can be done to a field, spelled as it travels.</summary>
[JsonConverter(typeof(StringEnumConverter))]
public enum FieldActionType { plant, water, harvest, remove, fieldevent, removeAd }

/// <summary>One thing done to one field; only a paid removal names a currency.</summary>
public sealed record FieldAction(int FieldId, FieldActionType Action, int EventId = -1, int ProductId = -1, int? Currency = null);

/// <summary>A batch of field actions, by the time at which they were done.</summary>
public sealed record FieldBulkData(int GardenId, Dictionary<DateTime, List<FieldAction>> Actions, DateTime SendTime);

/// <summary>The answer to a batch.</summary>
public sealed record GardenApplyResponseData(ChangedProducts[]? ChangedProducts);

/// <summary>The server's book of one product after a batch.</summary>
public sealed record ChangedProducts(int ProductId, int Level, long Amount, int Locked);
