namespace Fernhollow.Model.Premium;

/// <summary>The offers that the game knows by id.</summary>
public static class OfferIds
{
    public const string WateringPotOffer = "5f757712d1cb723767578d80";
    public const string VipOffer = "61e6842402cda31cc7503c65";
    public const string SupportOfferId = "61e6853602cda31cc7503c68";

    /// <summary>Days in which customers come without a pause.</summary>
    public const string CustomerBuff = "5e96c63f5ff7910e935c7c99";

    /// <summary>Those who bought this one are asked to rate the game.</summary>
    public const string RatingOffer = "5f578b7cc1b1fb4f4706bb9b";

    /// <summary>The free boosters, in order of preference.</summary>
    public static IReadOnlyList<string> FreeBoosters { get; } = ["0ffe40000000000000001301", "0ffe40000000000000001302"];
}
