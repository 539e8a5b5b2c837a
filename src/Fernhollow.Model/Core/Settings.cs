namespace Fernhollow.Model.Core;

/// <summary>The player's preferences, kept with the account.</summary>
public sealed class Settings
{
    public const float FullVolume = 0.9999f, QuietestVolume = 0.0001f;

    public bool SoundsActive { get; set; } = true;
    public float SoundVolume { get; set; } = FullVolume;
    public bool VideoAds { get; set; }
    public bool MusicActive { get; set; } = true;
    public bool MultiLayerActive { get; set; } = true;
    public bool DisableNotifications { get; set; }
    public bool Landscape { get; set; }
    public bool ChangeProductOnHarvest { get; set; }
    public bool UseLastPlantedProduct { get; set; }

    public Dictionary<ProductSelectionType, ContentType> ContentTypes { get; set; } =
        new() { [ProductSelectionType.Product] = ContentType.OneLine };

    public bool PerformanceMode { get; set; }

    /// <summary>Brings the volume into its range. A value of zero or less is a level in decibels.</summary>
    public void NormalizeVolume() =>
        SoundVolume = Math.Min(SoundVolume < QuietestVolume ? MathF.Pow(10, SoundVolume / 20) : SoundVolume, FullVolume);
}

/// <summary>What the product picker is choosing for.</summary>
public enum ProductSelectionType
{
    MarketAdd,
    MarketSearch,
    ContractAdd,
    Product,
    Donate,
    MonsterPlant,
    Honey,
    SnailProduction,
    Animal,
    Herb,
}

/// <summary>How the product picker lays out its entries.</summary>
public enum ContentType
{
    Default,
    OneLine,
    ImageOnly,
}
