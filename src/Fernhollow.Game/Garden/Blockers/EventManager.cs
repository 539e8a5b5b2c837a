using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Stage;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Blockers;

/// <summary>The garden events that belong to no single field: chance, the aphids' spreading, the rain and the removal prices.</summary>
public sealed partial class EventManager : SaveLoadManager<EventManager>
{
    private Routine? _spreading;

    private static FernConfigData Config => ConfigManager.Config;

    public bool CalculateChance(int eventChance) => eventChance >= Chance.Range(0, 100);

    public EventObject SpawnEventObject(int eventId, Node parent, bool video) => parent.Add(new EventObject((GardenEvents)eventId, video));

    public GardenHelper SpawnGardenHelper(int column) => FieldsUi.Instance.HelperColumns[column].Add(new GardenHelper());

    /// <summary>The price of removing a number of blockers of one kind.</summary>
    public int GetPrice(FieldBlockedState blocker, int currencyId, int amount) =>
        Config.RemovalPrice(blocker, GameManager.User, currencyId, amount);

    /// <summary>The premium price of removing every blocker but the tents.</summary>
    public int GetCompleteRemovePrice() => Config.ClearAllPrice(GameManager.User,
        from field in FieldManager.Instance.Fields
        where !field.IsFree
        select (field.FieldBlockedState, field.IsEventClearing ? field.GetRemainingEventClearingTime() : (int?)null));

    /// <summary>Lets the garden's aphids spread from now on, unless they are being removed.</summary>
    public void CheckForAphids()
    {
        StopSpreadAphids();
        if (FieldManager.GetAphidFieldIds() is [var first, ..] && !FieldManager.Instance.Fields[first].IsEventClearing)
        {
            _spreading = StartRoutine(Spread(Config.Events[(int)GardenEvents.Aphids].Additional));
        }
    }

    public void StopSpreadAphids()
    {
        _spreading?.Stop();
        FieldManager.CancelSpreading();
    }

    public override void Initialize()
    {
        Whereabouts.Instance.OnLeft += DropRain;
        GameManager.SaveModule.OnTimePassed += HandleTimePassed;
    }

    private static IEnumerator<Wait> Spread(int intervalSeconds)
    {
        while (FieldManager.GetAphidFieldIds().Count > 0)
        {
            yield return Wait.Seconds(intervalSeconds);
            if (!SubModule_Garden.Instance.GetProtectionStatus((int)GardenEvents.Aphids))
            {
                FieldManager.SpreadAphids();
            }
        }
    }
}
