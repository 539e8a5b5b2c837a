using Fernhollow.Model.Core;

namespace Fernhollow.Model.MonsterPlants;

/// <summary>The calls that monster and bee gardens both have, each under paths of its own.</summary>
public sealed class ChoirCalls<TGarden>(ChoirPaths paths)
    where TGarden : ChoirGarden
{
    private const string GardenId = nameof(GardenId), FieldId = nameof(FieldId), DwarfId = nameof(DwarfId);
    private const string ProductId = nameof(ProductId), Currency = nameof(Currency);

    public Call<None, ChoirGardenList<TGarden>> Overview { get; } = new(paths.Overview);
    public Call<MonsterPlantCurrencyIdRequestData, ChoirGardenAnswer<TGarden>> Buy { get; } = new(paths.Buy);
    public Call<MonsterPlantProductIdRequestData, ChoirGardenAnswer<TGarden>> Start { get; } = new(paths.Start, ProductId);
    public Call<MonsterPlantGardenIdRequestData, FinishMonsterPlantResponseData> Finish { get; } = new(paths.Finish, GardenId);
    public Call<UpgradeMonsterPlantData, UpgradeMonsterPlantResponseData> Upgrade { get; } = new(paths.Upgrade, Currency);
    public Call<MonsterPlantRemoveBlockerRequestData, None> RemoveBlocker { get; } = new(paths.RemoveBlocker, FieldId);
    public Call<MonsterPlantCurrencyIdRequestData, MonsterGardenSummerRainResponseData> Rain { get; } = new(paths.Rain, Currency);
    public Call<MonsterPlantDwarfIdRequestData, None> PlaceDwarf { get; } = new(paths.Dwarfs + "place", DwarfId);
    public Call<MonsterPlantDwarfIdRequestData, None> RemoveDwarf { get; } = new(paths.Dwarfs + "remove", DwarfId);

    public Call<MonsterPlantFieldIdRequestData, CollectSingingDwarfPinResponseData> CollectPin { get; } =
        new(paths.Dwarfs + "collect/pin", FieldId);
}

/// <summary>Where one kind of garden has its <see cref="ChoirCalls{TGarden}"/>; <paramref name="Dwarfs"/> begins three paths.</summary>
public sealed record ChoirPaths(
    string Overview, string Buy, string Start, string Finish, string Upgrade, string RemoveBlocker, string Rain, string Dwarfs);

/// <summary>All of a player's gardens of one kind.</summary>
public sealed record ChoirGardenList<TGarden>(List<TGarden> Gardens);

/// <summary>A garden as the server now has it.</summary>
public sealed record ChoirGardenAnswer<TGarden>(TGarden Garden);

/// <summary>Names a garden.</summary>
public sealed record MonsterPlantGardenIdRequestData(int GardenId);

/// <summary>Buys a garden or a rain for it.</summary>
public sealed record MonsterPlantCurrencyIdRequestData(int GardenId, int Currency);

/// <summary>Starts a plant or a honey.</summary>
public sealed record MonsterPlantProductIdRequestData(int GardenId, int ProductId);

/// <summary>Names a field.</summary>
public sealed record MonsterPlantFieldIdRequestData(int GardenId, int FieldId);

/// <summary>Puts a dwarf on a field, or takes him off it.</summary>
public sealed record MonsterPlantDwarfIdRequestData(int GardenId, int DwarfId, int FieldId);

/// <summary>Pays for the removal of a stump or a stone.</summary>
public sealed record MonsterPlantRemoveBlockerRequestData(int GardenId, int FieldId, int Currency);

/// <summary>Buys the next level of a plant or a honey.</summary>
public sealed record UpgradeMonsterPlantData(int ProductId, int Currency);

/// <summary>The level that was bought.</summary>
public sealed record UpgradeMonsterPlantResponseData(int NewLevel);

/// <summary>The size that was harvested.</summary>
public sealed record FinishMonsterPlantResponseData(int Size);

/// <summary>The crop's boosts after a rain.</summary>
public sealed record MonsterGardenSummerRainResponseData(int BoostTotal);

/// <summary>The crop's boosts after a song, and when the dwarf has the next.</summary>
public sealed record CollectSingingDwarfPinResponseData(int BoostTotal, DateTime? NextPin);
