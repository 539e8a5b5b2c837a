/*
 * Announces a coming sale and serves its picture. Describe finds the run that the client names and
 * answers with an address and a colour, and Serve later hands out the file at that address. Both
 * build the address from the plan's name, so they agree without any stored link, and both refuse
 * when the file is not on disk.
 */
using Fernhollow.Model.Premium;

namespace Fernhollow.Server.Premium.Payment;

/// <summary>The picture that announces a sale.</summary>
internal sealed class SalePictureFeature : ServerFeature
{
    private const string NotFound = "popup_not_found";

    public override void Map(Routes routes)
    {
        routes.Map(ApiCalls_Payment.PayPopUps, Describe);
        routes.MapPlain(HttpMethod.Get, "pages/sales/{file}", Serve);
    }

    private static PayEventPopUpResponseData Describe(Player player, PayEventPopUpRequestData request)
    {
        // A plan named spring whose run starts on 1 May 2025 has the identifier spring-20250501.
        // The request adds a suffix for the start or the end, and either leads to the same
        // picture.
        var sale = PriceList.Of(player.Session).ComingSales(player.Now).FirstOrDefault(sale =>
            request.Identifier == sale.Identifier + PayEventPopUpRequestData.StartPhase
            || request.Identifier == sale.Identifier + PayEventPopUpRequestData.EndPhase);
        Refuse.If(sale is null || !File.Exists(FileOf(player.Session, sale.Plan)), NotFound);
        return new(new Uri(player.Session.BaseUrl, AddressOf(sale.Plan)).AbsoluteUri, request.Identifier, sale.Plan.Color);
    }

    private static Reply Serve(Session session, Incoming request)
    {
        // The request path is only compared with addresses built from the plans. The file path
        // comes from the plan that matched, not from the request.
        var plan = PriceList.Of(session).Sales.FirstOrDefault(plan => AddressOf(plan) == request.Path);
        Refuse.If(plan is null || !File.Exists(FileOf(session, plan)), NotFound);
        return new Reply(File.ReadAllBytes(FileOf(session, plan)), "image/png");
    }

    private static string AddressOf(SalePlan plan) => $"pages/sales/{plan.Name}.png";

    private static string FileOf(Session session, SalePlan plan) => Path.Combine(session.Options.ContentFolder, AddressOf(plan));
}
