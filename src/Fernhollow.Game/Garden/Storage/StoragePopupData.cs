using Fernhollow.Foundation.Ui.Popups;

namespace Fernhollow.Game.Garden.Storage;

/// <summary>The kinds of stock whose storage can grow; a normal one is a product or a drop of it.</summary>
public enum StorageUpgradeType { Normal, Animal, Herb, Medicine }

/// <summary>The kinds of stock that can be thrown away; a normal one is a product or a drop of it.</summary>
public enum StorageDeleteType { Normal, Herb, Medicine }

/// <summary>The stock that <see cref="UIStorageUpgrade"/> opens on.</summary>
public sealed record UpgradeStorageData : IPopupData
{
    public int Id { get; init; }

    public int? DropType { get; init; }

    public StorageUpgradeType UpgradeType { get; init; }
}

/// <summary>The stock that <see cref="UIDeleteProducts"/> opens on.</summary>
public sealed record StoreDetailPopupData : IPopupData
{
    public int ProductId { get; init; }

    public int? DropType { get; init; }

    public StorageDeleteType DeleteType { get; init; }
}
