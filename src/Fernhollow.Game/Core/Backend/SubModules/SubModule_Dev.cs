/*
 * Sends a developer's grant of products, experience or currencies to the server and, once it has
 * answered, books the same grant locally. What is booked comes from the request, since the content
 * of the answer is ignored.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Core.Backend.SubModules;

/// <summary>A developer's grants to their own player; registered only for a development server.</summary>
public sealed class SubModule_Dev : SubModule<SubModule_Dev>
{
    public void CheatProduct(int productId, int productAmount) => Cheat(new(0, [], new() { [productId] = productAmount }));

    public void CheatExperience(int experience) => Cheat(new(experience, [], []));

    public void CheatCurrency(int currencyId, int currencyAmount) => Cheat(new(0, new() { [currencyId] = currencyAmount }, []));

    private void Cheat(CheatRequestData grant) => Post(ApiCalls_Dev.Cheat, grant, _ => Book(grant), Log.Error);

    private void Book(CheatRequestData grant)
    {
        // Goes through the player sub-module, so that OnCurrencyChange is raised for each currency
        // granted.
        Backend.SubModulePlayer.AddCurrencies(grant.Currencies, 0);
        foreach (var (productId, amount) in grant.Products)
        {
            SubModule_Product.Instance.AddProductAmount(productId, amount);
        }

        PlayerManager.Instance.AddXp(grant.Experience);
    }
}
