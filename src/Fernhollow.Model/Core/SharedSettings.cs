namespace Fernhollow.Model.Core;

/// <summary>The settings on which game and server must agree, with defaults that make both work together out of the box.</summary>
public record SharedSettings
{
    public static SharedSettings Shipped { get; } = new();

    public string ApiKey { get; init; } = "fernhollow-local";

    /// <summary>Signs error reports.</summary>
    public string ReportSecret { get; init; } = "6f1d0c7a52b94e38a7c3d5e19b08f462";

    /// <summary>Names the translation project in the paths of its routes.</summary>
    public string TranslationKey { get; init; } = "fernhollow";

    /// <summary>Begins the parameter of every rewarded video.</summary>
    public string AdGameId { get; init; } = "1000";

    public string StatisticsKey { get; init; } = "fernhollow-statistics";

    /// <summary>Keys the hash of the news query.</summary>
    public string NewsSecret { get; init; } = "hedgerow-post1";

    /// <summary>The twelve characters that begin the hash of every receipt request.</summary>
    public string PaymentSalt { get; init; } = "marigold-bed";

    /// <summary>Signs the receipts of the local store.</summary>
    public string StoreKey { get; init; } = "fernhollow-local-store";

    /// <summary>Keys the hash with which the installation of a promoted game is registered.</summary>
    public string CrossPromotionSecret { get; init; } = "9c41e07b5d2a6f38b1c07e94d5a3f2680b7c1d4e";

    /// <summary>Names the game at the portal.</summary>
    public string PortalKey { get; init; } = "placeholderLIVE";
}
