using Fernhollow.Model.Premium;

namespace Fernhollow.Server.Premium;

/// <summary>The tents that leave a field when their offer is bought.</summary>
internal static class Tents
{
    // TODO(offers): clear the stored field once the garden's state has landed.
    public static BlockerPaymentResponseData Clear(Player player, string offerId, int? gardenId, int? fieldId) =>
        throw new Refusal(Errors.NotAvailable);
}
