namespace Fernhollow.Model.Garden;

/// <summary>What the price of removing a blocker depends on.</summary>
public enum PriceCalculationType
{
    Count = 0,
    Level = 1,
    Offer = 2,
}
