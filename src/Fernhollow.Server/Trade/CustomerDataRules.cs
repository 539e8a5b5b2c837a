/*
 * Rejects content that lacks what the customer code relies on, namely a required skin row and a
 * first order made of known products.
 */
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Trade;

/// <summary>What game and server take for granted about the customers.</summary>
internal sealed class CustomerDataRules : IDataRules
{
    public void Check(DataCheck check, FernConfigData config)
    {
        DataCheck.Rows(config.CustomerSkins).Has([3]);
        var firstOrder = check.Read<CustomerTuning>(CustomerTuning.FileName).FirstOrder;
        // The empty case needs its own test, since All is true when there are no keys.
        if (firstOrder.Count == 0 || !firstOrder.Keys.All(config.Products.ContainsKey))
        {
            throw new ConfigException(CustomerTuning.FileName, null, $"{nameof(CustomerTuning.FirstOrder)} must name known products");
        }
    }
}
