using Fernhollow.Model.Premium;
using Fernhollow.Server.Content;

namespace Fernhollow.Server.Premium;

/// <summary>The days of each year on which an offer is sold.</summary>
internal sealed record OfferSeason(string OfferId, int Month, int Day, int Days)
{
    public TimeFromTo In(int year)
    {
        var start = new DateTime(year, Month, Day, 0, 0, 0, DateTimeKind.Utc);
        return new() { From = start, To = start.AddDays(Days) };
    }
}

/// <summary>The offers that return every year.</summary>
[ServerFile(FileName)]
internal sealed record OfferSeasons(OfferSeason[] Seasons)
{
    public const string FileName = "OfferSeasons";

    /// <summary>Gives each its windows around a year, which outlast the calendar that is drawn up in it.</summary>
    public Dictionary<string, PremiumOffer> Date(Dictionary<string, PremiumOffer> offers, int year)
    {
        foreach (var season in Seasons)
        {
            var offer = offers.GetValueOrDefault(season.OfferId)
                ?? throw new ContentException($"{FileName}.json", $"the offer {season.OfferId} is missing");
            offers[offer.Id] = offer with { Availability = [season.In(year - 1), season.In(year), season.In(year + 1)] };
        }

        return offers;
    }
}
