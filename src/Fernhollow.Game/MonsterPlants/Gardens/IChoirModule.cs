using Fernhollow.Model.MonsterPlants;

namespace Fernhollow.Game.MonsterPlants.Gardens;

/// <summary>The wire of the monster gardens or of the bee gardens, as all that the two share sees it.</summary>
/// <remarks>Each event comes once its answer is booked. A refusal that means the two books have parted reloads the game.</remarks>
public interface IChoirModule
{
    event Action? OnBuyGarden;
    event Action<string>? OnBuyGardenFail;
    event Action? OnAddCrop;
    event Action? OnUpgradeCrop;
    event Action<string>? OnUpgradeCropFail;
    event Action? OnSummerRain;
    event Action<string>? OnSummerRainFail;

    /// <summary>A plant was placed or a honey started.</summary>
    event Action<ChoirGarden>? OnStart;

    /// <summary>The crop was harvested; the listener books what it pays.</summary>
    event Action<ChoirGarden, CropYield>? OnFinish;

    /// <summary>A dwarf has come to the field, has left it, or has a new time for his pin.</summary>
    event Action<ChoirGarden, int>? OnDwarfChanged;

    CropFamily Family { get; }

    /// <summary>The kinds that the player has unlocked.</summary>
    List<OwnedCrop> Crops { get; }

    /// <summary>Whether a start, a harvest or a removal waits for its answer, until which the garden must be left alone.</summary>
    bool IsBusy { get; }

    OwnedCrop? Crop(int productId);

    ChoirGarden? Garden(int gardenId);

    void BuyGarden(int gardenId, int currency, int price);

    void UpgradeCrop(int productId, int currency, int price);

    void Start(int gardenId, int productId);

    void Finish(int gardenId, int productId);

    void SummerRain(int gardenId, int currency, int price);

    /// <summary>Reports a removal whose price the caller has booked.</summary>
    void RemoveBlocker(int gardenId, int fieldId, int currency);

    void PlaceSingingDwarf(int gardenId, int fieldId, SingingDwarfData dwarf);

    void RemoveSingingDwarf(int gardenId, int fieldId, int dwarfId);

    void CollectSingingDwarfPin(int gardenId, int fieldId);
}
