using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields.Kinds;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Fields;

/// <summary>What the server's record says of a field, in a garden of any kind.</summary>
/// <param name="StartTime">The moment from which the crop's full growing time counts; null if nothing grows.</param>
internal sealed record FieldContent(DataProduct? Crop = null, FieldState State = FieldState.Empty, DateTime? StartTime = null)
{
    public bool IsBoosted { get; init; }

    public FieldBlockedState Blocker { get; init; } = FieldBlockedState.NotBlocked;

    /// <summary>The server's key of the blocker.</summary>
    public int BlockerKey { get; init; }

    /// <summary>When the blocker is gone; null unless it is being removed.</summary>
    public DateTime? BlockerEnd { get; init; }
}

// Taking over the server's record.
public sealed partial class Field
{
    internal void LoadField(FieldKind kind, FieldContent content)
    {
        StopAllRoutines();
        (_kind, IsBoosted) = (kind, content.IsBoosted);
        ForgetCrop();
        ForgetBlocker();
        DeactivateShowTime();
        if (content.Crop is { } crop)
        {
            ResumeGrowth(crop, content.State, content.StartTime);
        }

        if (content.Blocker != FieldBlockedState.NotBlocked)
        {
            BlockerKey = content.BlockerKey;
            SetGardenEvent(content.Blocker);
            if (content.BlockerEnd is { } end)
            {
                ClearField(int.CreateSaturating(Math.Ceiling((end - FernDateTime.UtcNow).TotalSeconds)));
            }
        }

        RefreshFieldVisuals();
    }

    private static int SecondsSince(DateTime time) => int.CreateSaturating((FernDateTime.UtcNow - time).TotalSeconds);

    private void ResumeGrowth(DataProduct product, FieldState state, DateTime? startTime)
    {
        _plantedProduct = product;
        FieldState = state < FieldState.Dry ? FieldState.Empty : state;
        var left = startTime is { } start ? (int)_kind.DurationOf(product) - SecondsSince(start) : (int?)null;
        if (left >= 1)
        {
            StartProduction(left.Value);
        }
        else if (left is not null)
        {
            FieldState = FieldState.Finished;
        }
    }
}
