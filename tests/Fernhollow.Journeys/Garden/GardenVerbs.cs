using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Journeys.Garden;

/// <summary>What the garden's screens do, done from code, for journeys that are about the fields.</summary>
internal static class GardenVerbs
{
    public static void PayRemoval(this Play game, Field field, int currency)
    {
        var (config, kind, video) = (ConfigManager.Config, field.FieldBlockedState, currency == CurrencyIds.Premium);
        var all = video ? config.Events[(int)kind].RemoveAllOnVideo : config.Events[(int)kind].RemoveAll;
        var ids = all ? FieldManager.GetAllFieldIdsWithState(kind) : [field.FieldId];
        GameManager.SaveModule.SubModulePlayer.RemoveCurrency(currency, config.RemovalPrice(kind, game.User, currency, ids.Count));
        ids.ForEach(id => game.Fields[id].StartClearField(video, instant: false));
        foreach (var id in kind == FieldBlockedState.BlockedAphids ? [field.FieldId] : ids)
        {
            GameManager.SubModuleGarden.AddFieldAction(FieldActionType.remove, id, currencyId: currency);
        }

        game.SendBatch();
    }
}
