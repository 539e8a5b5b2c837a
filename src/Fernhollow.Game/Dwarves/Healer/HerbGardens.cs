/*
 * Plugs the herb garden into the general garden system, supplying its rows, icons, stock, crops
 * and offer. Initialize ties the module's load and buy events to the shared handling. A visit asks
 * for LoadGarden, and HandleLoadHerbGarden shows the answer only if TakeAnswer accepts it,
 * building the fields through HerbFields.Read. The stock and seed icon follow the herb selected in
 * FieldManager, which the picker and planting use too.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Kinds;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Dwarves.Healer;

/// <summary>The healer's one herb garden.</summary>
public sealed class HerbGardens(Submodule_DwarfHealer module) : TendedKind(module)
{
    public override GardenType Type => GardenType.Herb;
    public override SummerrainType? RainType => SummerrainType.Herb;
    public override string NameKey => "GardenSelection_Herbs";
    /// <summary>
    /// One herb with a storage level other than 0 is enough; without any herb records this is
    /// false.
    /// </summary>
    public override bool IsKnown => module.UserHerbs.Values.Any(herb => herb.Level != 0);
    public override int? CurrentId => module.HerbGardenData?.GardenId;
    public override int? VideoGardenId => null;
    public override ProductSelectionType? Stock => ProductSelectionType.Herb;
    public override Sprite? SeedIcon => Selected.ProductIcon;

    public override GardenIcons Icons => new(GardenIconType.Herb, SpriteAtlasName.ProductAtlas, Config.Herbs.Values.Select(row => $"Icon_{row.Name}"));

    /// <summary>
    /// A selected herb without a stock record passes the default value on instead of throwing.
    /// </summary>
    public override ShownStock ShownStock =>
        ShownStock.Of(Selected.ProductIcon, module.UserHerbs.GetValueOrDefault(Selected.Id), Selected.StorageToUse);

    private static DataHerbs Selected => Config.Herbs[FieldManager.SelectedHerbId];

    public override void Initialize()
    {
        base.Initialize();
        module.OnGardenLoad += HandleLoadHerbGarden;
        module.OnGardenLoadFail += _ => Refuse();
        module.OnGardenBuy += RaiseBuy;
        module.OnGardenBuyFail += RaiseBuyFail;
    }

    /// <summary>
    /// Empty until the module reports a herb garden; after that, there is a row for each garden
    /// that the config marks as one for herbs.
    /// </summary>
    public override List<GardenEntryData> Rows() => module.HasHerbGarden
        ? [.. Config.Garden.Values.Where(garden => garden.IsHerbGarden).Select(garden => new GardenEntryData(garden.Id, Type))]
        : [];

    /// <summary>
    /// The id is ignored, because all herb data sits in a single record. Growing therefore shows
    /// the same crops whatever id it gets.
    /// </summary>
    public override HerbGardenSaveData RecordOf(int gardenId) => Gardens.HerbGardenSaveData;

    public override void RefreshRecord()
    {
        Gardens.HerbGardenSaveData.LastVisited = FernDateTime.UtcNow;
        Gardens.HerbGardenSaveData.RefreshFieldData();
    }

    public override IEnumerable<GardenCrop> Growing(int gardenId) =>
        OnFields(RecordOf(gardenId).PlantedHerbs, id => Config.Herbs[id].ProductIcon);

    public override GardenOffer? Offer() => GardenOffer.Of(Gardens.GetUnboughtHerbGarden());

    /// <summary>
    /// The garden's id is not passed on, here or in Enter; the module's calls work without it.
    /// </summary>
    public override void Buy(int gardenId, int currency, int price) => module.BuyGarden(currency, price);

    protected override void Enter(int gardenId) => Ask(module.LoadGarden);

    private void HandleLoadHerbGarden(HerbGardenData gardenData)
    {
        if (TakeAnswer())
        {
            // The lambda holds on to this answer, so all fields are read from the same
            // HerbGardenData.
            ShowBed("Herbs", () => FieldManager.Instance.LoadFields(new HerbFields(), field => HerbFields.Read(gardenData, field)));
            MainUI.Instance.ShowQuestText(GardenManager.QuestTextSeconds);
        }
    }
}
