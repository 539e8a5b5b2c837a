using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Fields.Kinds;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Garden.Fields;

// Taking over the server's record, in each kind of garden.
public sealed partial class Field
{
    public void LoadField(FieldData data, bool boosted)
    {
        Reset(new NormalFields(), boosted);
        if (data.ProductId is { } productId)
        {
            ResumeGrowth(Config.Products[productId], data.State, data.StartTime);
        }

        if (data.Event is { } blocker)
        {
            BlockerKey = blocker.Key;
            SetGardenEvent((FieldBlockedState)blocker.EventId);
            if (blocker.StartTime.Year > 1)
            {
                ClearField(Config.RemovalSeconds(FieldBlockedState, GameManager.User, blocker.IsVideo) - SecondsSince(blocker.StartTime));
            }
        }

        RefreshFieldVisuals();
    }

    public void LoadField(ContestFieldData data, int contestId)
    {
        var contest = new ContestFields(contestId);
        Reset(contest, boosted: false);
        if (data.State > FieldState.Empty)
        {
            ResumeGrowth(contest.Product, data.State, data.StartTime);
        }

        RefreshFieldVisuals();
    }

    public void LoadField(HerbFieldData data, bool boosted)
    {
        Reset(new HerbFields(), boosted);
        var isBlocked = data.State >= (int)FieldBlockedState.BlockedMole;
        var state = !isBlocked ? (FieldState)data.State : data.State == (int)GardenEvents.Aphids ? FieldState.Watered : FieldState.Empty;
        if (data.HerbId is { } herbId)
        {
            ResumeGrowth(DataProduct.ForHerb(Config.Herbs[herbId]), state, data.StartTime);
        }

        if (isBlocked)
        {
            BlockerKey = data.PremiumBlockerId ?? 0;
            SetGardenEvent((FieldBlockedState)data.State);
            if (data.EventEnd is { } end)
            {
                ClearField(-SecondsSince(end));
            }
        }

        RefreshFieldVisuals();
    }

    private static int SecondsSince(DateTime time) => int.CreateSaturating((FernDateTime.UtcNow - time).TotalSeconds);

    private void Reset(FieldKind kind, bool boosted)
    {
        StopAllRoutines();
        (_kind, IsBoosted) = (kind, boosted);
        ForgetCrop();
        ForgetBlocker();
        DeactivateShowTime();
    }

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
