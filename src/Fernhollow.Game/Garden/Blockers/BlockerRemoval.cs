using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;

namespace Fernhollow.Game.Garden.Blockers;

/// <summary>Having one field's blocker removed, together with all of its kind where the rules say so.</summary>
public sealed class BlockerRemoval(Field target)
{
    private readonly ITendedModule _garden = TendedKind.Shown.Module;

    public FieldBlockedState Blocker { get; } = target.FieldBlockedState;

    public DataEvent Rule => ConfigManager.Config.Events[(int)Blocker];

    /// <summary>False once a helper is on the way, as after a protection was used.</summary>
    public bool IsNeeded => target.FieldBlockedState == Blocker && !target.IsEventClearing;

    /// <summary>Fields that have a helper already are free of charge: the server may see their removals end a moment sooner.</summary>
    public int PriceIn(int currencyId) =>
        EventManager.Instance.GetPrice(Blocker, currencyId, Reach(IsQuick(currencyId)).Count(each => !each.IsEventClearing));

    /// <summary>Pays, sends for the helpers and tells the server at once.</summary>
    public void Buy(int currencyId)
    {
        var price = PriceIn(currencyId);
        var fields = Reach(IsQuick(currencyId));
        Start(IsQuick(currencyId));
        GameManager.GameStats.LoggingHandler.Log(
            fields.Count, price, currencyId, LogAction.GardenHelper, LogTarget.GardenHelper_Remove, $"{Blocker}");
        GameManager.Instance.StartElfSong();
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(currencyId, price);
        foreach (var each in Blocker == FieldBlockedState.BlockedAphids ? [target] : fields)
        {
            _garden.AddFieldAction(FieldActionType.remove, each.FieldId, currencyId: currencyId);
        }

        GameManager.SaveModule.SendFieldBulks();
    }

    /// <summary>Queues the removal that a video has paid for; <see cref="Start"/> shows it.</summary>
    public void ReportVideo()
    {
        _garden.AddFieldAction(FieldActionType.removeAd, target.FieldId);
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.GardenHelper, LogTarget.GardenHelper_Remove, $"{Blocker}");
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.Videos, LogTarget.GardenHelper, $"{Blocker}");
    }

    public void Start(bool quick)
    {
        if (TakesAll(quick))
        {
            FieldManager.ClearAllFieldsWithState(Blocker, quick, instant: false);
        }
        else
        {
            target.StartClearField(quick, instant: false);
        }
    }

    private static bool IsQuick(int currencyId) => currencyId == CurrencyIds.Premium;

    private bool TakesAll(bool quick) => quick ? Rule.RemoveAllOnVideo : Rule.RemoveAll;

    private List<Field> Reach(bool quick) =>
        TakesAll(quick) ? [.. FieldManager.Instance.Fields.Where(each => each.FieldBlockedState == Blocker)] : [target];
}
