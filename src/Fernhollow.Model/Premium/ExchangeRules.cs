using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Quests;

namespace Fernhollow.Model.Premium;

/// <summary>What client and server must conclude alike about the bank's special exchanges.</summary>
public static class ExchangeRules
{
    /// <summary>Whether the bank makes an exchange now: always, unless triggers name it, and then only during the quest of one of them.</summary>
    public static bool IsExchangeOpen(this FernConfigData config, int exchangeId, IEnumerable<Quest> lines)
    {
        var triggers = config.PremiumOfferTrigger.Values.Where(trigger => trigger.CurrencyExchangeId == exchangeId).ToList();
        return triggers is [] || lines.Any(line => triggers.Exists(trigger => trigger.QuestIdTrigger == line.QuestId));
    }
}
