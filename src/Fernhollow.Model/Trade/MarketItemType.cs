namespace Fernhollow.Model.Trade;

/// <summary>What a market offer sells.</summary>
public enum MarketItemType { Product, Herb }

/// <summary>What a market offer is paid in.</summary>
public enum MarketPriceType { Currency }
