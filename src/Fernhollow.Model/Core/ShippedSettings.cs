namespace Fernhollow.Model.Core;

/// <summary>The defaults of the settings on which game and server must agree, so that both work together out of the box.</summary>
public static class ShippedSettings
{
    public static string ApiKey => "fernhollow-local";

    public static string ReportSecret => "6f1d0c7a52b94e38a7c3d5e19b08f462";

    /// <summary>Names the translation project in the paths of its routes.</summary>
    public static string TranslationKey => "fernhollow";

    /// <summary>Begins the parameter of every rewarded video.</summary>
    public static string AdGameId => "1000";

    public static string StatisticsKey => "fernhollow-statistics";

    /// <summary>Keys the hash of the news query.</summary>
    public static string NewsSecret => "hedgerow-post1";

    /// <summary>The twelve characters that begin the hash of every receipt request.</summary>
    public static string PaymentSalt => "marigold-bed";

    /// <summary>Signs the receipts of the local store.</summary>
    public static string StoreKey => "fernhollow-local-store";

    /// <summary>Names the game at the portal.</summary>
    public static string PortalKey => "placeholderLIVE";
}
