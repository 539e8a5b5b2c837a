/*
 * Fetches, shows, records and sells the gardens that hold products, with the sub-module doing the
 * talking to the backend. Enter only sends a request; the answer comes back through the events
 * hooked up in Initialize, so that must run before the first visit. A loaded garden goes through
 * HandleLoadGarden into the shared bed, while a failed load ends in Refuse. Purchases take the
 * same kind of round trip from Buy to HandleBuyGarden.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Fields;
using Fernhollow.Game.Garden.Fields.Kinds;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>The gardens in which products grow. The garden list groups them by biome, and sells them so.</summary>
internal sealed class NormalGardens(SubModule_Garden module) : TendedKind(module)
{
    public override GardenType Type => GardenType.Normal;
    public override SummerrainType? RainType => SummerrainType.Normal;
    public override string NameKey => "all_gardens";
    public override bool IsKnown => true;
    public override int? CurrentId => module.ActualGarden?.Id;
    public override Sprite? SeedIcon => FieldManager.SelectedProduct?.ProductIcon;

    public override GardenIcons Icons => new(GardenIconType.Normal, SpriteAtlasName.ProductAtlas, Config.Products.Values.Select(row => $"Icon_{row.ProductName}"));

    public override ICustomerBackend Customers => SubModule_Customer.Instance;

    public override void Initialize()
    {
        base.Initialize();
        Whereabouts.Instance.Home = this;
        module.OnGardenLoad += HandleLoadGarden;
        module.OnGardenLoadFail += _ => Refuse();
        module.OnGardenBuy += HandleBuyGarden;
        module.OnGardenBuyFail += RaiseBuyFail;
    }

    public override List<GardenEntryData> Rows() => Gardens.GetNormalGardens();

    /// <summary>
    /// SetGarden is reached only for an id that has no record yet, so existing records are kept.
    /// </summary>
    public override GardenData RecordOf(int gardenId) => Gardens.GardenSaveData.GetValueOrDefault(gardenId) ?? Gardens.SetGarden(gardenId);

    public override void RefreshRecord()
    {
        // Before any garden has been loaded there is no current id, and nothing is recorded.
        if (CurrentId is { } id)
        {
            var record = RecordOf(id);
            record.LastTimeActive = FernDateTime.UtcNow;
            record.RefreshFieldData();
        }
    }

    public override IEnumerable<GardenCrop> Growing(int gardenId) =>
        OnFields(RecordOf(gardenId).PlantedProducts, id => Config.Products[id].ProductIcon);

    public override void Buy(int gardenId, int currency, int price) => module.BuyGarden(gardenId, currency, price);

    protected override void Enter(int gardenId) => Ask(() => module.LoadGarden(gardenId));

    private void HandleLoadGarden(GardenRecord garden)
    {
        // Every answer has to be counted, even one that is dropped. With two requests open, the
        // first answer lowers the count to 1 and is ignored; the second reaches 0 and is shown,
        // provided the player is still awaiting this kind.
        if (!TakeAnswer())
        {
            return;
        }

        // Saved only for a garden that is really going to be shown, because GardenManager reads
        // this id to choose where the game starts and where BackToGarden leads.
        GameManager.SaveModule.SetSaveData(GardenManagerSaveData.BlobKey, new GardenManagerSaveData(garden.Id));
        var biome = FieldManager.ActualBiome;
        // The callback waits for the arrival, once the atlas named after the biome has loaded;
        // ShowBed reveals the fields after it has filled them.
        ShowBed(
            biome.Name,
            () =>
            {
                FieldManager.SelectProductFor(garden.Id);
                FieldManager.Instance.LoadFields(new NormalFields(), field => NormalFields.Read(garden, field));
                SubModule_Customer.Instance.GetCustomerOverview();
            },
            biome.BackgroundColor);
        MainUI.Instance.ShowQuestText(GardenManager.QuestTextSeconds);
    }

    private void HandleBuyGarden(int gardenId, int currencyId, int currencyAmount)
    {
        GameManager.GameStats.LoggingHandler.Log(1, currencyAmount, currencyId, LogAction.Garden, LogTarget.Buy, $"{gardenId}");

        // A record from an older version still has the first biome's icon.
        RecordOf(gardenId).IconName = GardenManager.FirstIconOf(gardenId);
        // Passes the biome's name as the group, where the overload without arguments would
        // announce NameKey.
        RaiseBuy(Config.Biomes[Config.Garden[gardenId].Biome].Name);
    }
}
