using Fernhollow.Foundation.Tracking.Attribution;
using Fernhollow.Game.Core;

namespace Fernhollow.Game.Services.Tracking;

/// <summary>The attribution service with the game's own level milestones.</summary>
public sealed class FernAdjustService : AdjustService
{
    private static readonly int[] s_milestones = [5, 10, 20, 30];

    public FernAdjustService() : base(typeof(FernAdjustMessage))
    {
        Settings = new AdjustData(Application.Identifier);
        TitleId = GameSettings.Current.TitleId;
    }

    public void CheckForLevelEvent(int level)
    {
        if (s_milestones.Contains(level))
        {
            SendMessage(new FernAdjustMessage { Token = $"level_{level}", CallbackParams = new(CallbackParameters) });
        }
    }
}

/// <summary>The player reached a milestone level, which the token names.</summary>
public sealed class FernAdjustMessage : AdjustMessage;
