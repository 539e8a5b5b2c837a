using Fernhollow.Engine.Tiles;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park;

/// <summary>A decoration, path or ground, with what the player holds of it at present. The park's screens are opened with one.</summary>
public sealed record ParkPiece(DataParkDecoration Data, ParkDecorationType Type) : IPopupData
{
    public int Id => Data.Id;

    /// <summary>Whether it is laid on single cells, as paths and grounds are.</summary>
    public bool IsLaid => Type is ParkDecorationType.path or ParkDecorationType.ground;

    public ParkInventoryItem Item => Inventory.GetItem(Id, Type);

    public int Stored => Inventory.GetInventoryAmount(Id, Type);

    public int PartsHeld => Inventory.GetPartAmount(Id, Type);

    public bool LacksParts => PartsHeld < ConfigManager.Config.DecorationPartAmount;

    public int CompletionPrice => ConfigManager.Config.CompletionPrice(Data, PartsHeld);

    public bool IsUnlocked => GameManager.User.Level >= Data.UnlockLevel;

    /// <summary>The buy limit; 0 for none.</summary>
    public int MaxAmount => Data.BuyLimit(Item);

    public bool IsAtLimit => MaxAmount > 0 && Item.AmountBought >= MaxAmount;

    public DataParkLimitIncrease? NextLimitStep =>
        Type == ParkDecorationType.contestdecoration ? null : ConfigManager.Config.NextLimitStep(Item);

    /// <summary>Whether no more can be bought, now or after raising the limit.</summary>
    public bool MaximumReached => IsAtLimit && NextLimitStep is null;

    /// <summary>What a path or ground adds to the park; 0 for none.</summary>
    public static int PopularityOf(ParkDecorationType type, int id) => Find(type, id)?.Data.Popularity ?? 0;

    private static ParkInventory Inventory => SubModule_Park.Instance.Inventory;

    /// <summary>Null for a piece that this version of the game cannot draw.</summary>
    public static ParkPiece? Find(ParkDecorationType type, int id) =>
        ConfigManager.Config.OrderedDecorations[type].GetValueOrDefault(id) is { } data ? new ParkPiece(data, type) : null;

    /// <summary>The cells that it covers.</summary>
    public GridPoint SizeWhen(bool mirrored) => mirrored ? new(Data.Height, Data.Width) : new(Data.Width, Data.Height);
}
