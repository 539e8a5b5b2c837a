using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Park.World;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Park;

/// <summary>Shows the player's park or a friend's, and keeps what the player has named, locked and seen there.</summary>
public sealed partial class ParkManager : SaveLoadManager<ParkManager>, IPlace
{
    public const string BlobKey = "ParkManagerSave";

    private const int WellCheckSeconds = 60;

    private Dictionary<int, ParkSaveData> _parkSaveDatas = [];
    private bool _isCheckingForWishingWellFull;

    public event Action? EventWishingWellFull;

    public event Action? EventDecorationPartsUnseen;

    /// <summary>No part is new any more.</summary>
    public event Action? EventDecorationPartsSeen;

    /// <summary>The park that is shown, or was shown last.</summary>
    public ParkRecord? ActualPark { get; private set; }

    /// <summary>The shown park's cells and all that stands on them; null while the player is elsewhere.</summary>
    public ParkWorld? World { get; private set; }

    /// <summary>Whether a park of the player's own is shown.</summary>
    public bool ParkActive => World is { IsOwn: true };

    /// <summary>Whether a friend's park is shown.</summary>
    public bool FriendParkActive => World is { IsOwn: false };

    /// <summary>Whether clicks in the player's park do nothing, so that nothing is moved by accident.</summary>
    public bool PlacementLocked { get; set; }

    public DecorationSaveData DecorationSaveData { get; private set; } = new();

    private static SubModule_Park Backend => SubModule_Park.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    private static ParkStage Stage => ParkStage.Instance;

    public static DataParkPopularity GetActualPopuplationData() => Config.PopularityLevel(Backend.HighestPopularity);

    public static IEnumerable<DataPark> GetUnboughtParkData() => Config.Park.Values.Where(park => !Backend.ParkIds.Contains(park.Id));

    public ParkSaveData GetParkSaveData(int parkId) =>
        _parkSaveDatas.GetValueOrDefault(parkId) ?? (_parkSaveDatas[parkId] = new ParkSaveData { Id = parkId, Name = NameFor(parkId) });

    /// <summary>Goes to one of the player's parks, behind the loading screen.</summary>
    public void ChangePark(int parkId)
    {
        if (ParkActive && ActualPark?.ParkConfigId == parkId)
        {
            GameManager.PopUpModule.CloseAllPopups();
        }
        else
        {
            Whereabouts.Instance.SetOut(this);
            LoadingManager.Instance.Load(() => Backend.LoadPark(parkId));
        }
    }

    /// <summary>Fetches one of the player's parks and goes there.</summary>
    public void EnterPark(int parkId)
    {
        Whereabouts.Instance.SetOut(this);
        Backend.LoadPark(parkId);
    }

    void IPlace.Hide() => UnloadPark();

    /// <summary>Puts away whichever park is shown. A running placement ends, and the coins picked up on a visit are sent.</summary>
    public void UnloadPark()
    {
        ClosePlacementMode();
        EndCollect();
        World?.DestroyNow();
        World = null;
        Stage.Active = false;
        _changedDecorations.Clear();
    }

    /// <summary>Looks at the well once a minute until it is full.</summary>
    public void CheckForWishingWellFull()
    {
        if (Backend.ShowNotificationMarker)
        {
            EventWishingWellFull?.Invoke();
        }
        else if (!_isCheckingForWishingWellFull)
        {
            _isCheckingForWishingWellFull = true;
            GameManager.SaveModule.AddTimeCheck(CheckAgain, WellCheckSeconds, repeat: false);
        }

        void CheckAgain()
        {
            _isCheckingForWishingWellFull = false;
            CheckForWishingWellFull();
        }
    }

    public void AddUnseenDecoration(int id, ParkDecorationType type) => DecorationSaveData.DecorationSaveDatas.MarkUnseen(id, type);

    public void AddUnseenDecorationPart(int id, ParkDecorationType type)
    {
        DecorationSaveData.DecorationPartSaveDatas.MarkUnseen(id, type);
        EventDecorationPartsUnseen?.Invoke();
    }

    /// <returns>Whether the piece's parts were new until now.</returns>
    public bool AddSeenDecorationPart(ParkPiece piece)
    {
        var wasUnseen = DecorationSaveData.DecorationPartSaveDatas.See(piece);
        if (!IsDecorationPartUnseen())
        {
            EventDecorationPartsSeen?.Invoke();
        }

        return wasUnseen;
    }

    public bool IsDecorationPartUnseen() => DecorationSaveData.DecorationPartSaveDatas.AnyUnseen;

    public override void Initialize()
    {
        Backend.EventParkLoad += LoadUserPark;
        Backend.EventVisit += LoadFriendPark;
        Backend.EventParkLoadFail += _ => Whereabouts.Instance.GiveUp(this);
        Backend.EventVisitFail += _ => Whereabouts.Instance.GiveUp(this);
        Backend.EventUpdate += HandleUpdate;
        Backend.EventParkExtend += HandleParkExtend;
        Backend.EventCollect += _ => CheckForWishingWellFull();
        PlayerManager.Instance.OnLevelUp += HandleLevelUp;
        PaymentManager.Instance.EventPaymentSuccess += package =>
        {
            if (PaymentManager.OfferPaidBy(package)?.IsIn(ShopCategory.SpecialDwarfs) == true)
            {
                Backend.GetWishingWell();
            }
        };
        Stage.Initialize();
    }

    public override void Load()
    {
        Initialize();
        if (GameManager.SaveModule.TryToGetSaveData<ParkManagerSaveData>(BlobKey, out var saved))
        {
            _parkSaveDatas = saved.ParkSaveDatas ?? [];
            PlacementLocked = saved.PlacementLocked;
            DecorationSaveData = saved.DecorationSaveData ?? new();
        }

        if (IsDecorationPartUnseen())
        {
            EventDecorationPartsUnseen?.Invoke();
        }
    }

    public override void Save()
    {
        if (_parkSaveDatas.Count > 0)
        {
            GameManager.SaveModule.SetSaveData(BlobKey, new ParkManagerSaveData(_parkSaveDatas, DecorationSaveData, PlacementLocked));
        }
    }

    // Numbered from the second on, so that the list of parks tells them apart.
    private static string NameFor(int parkId) =>
        parkId == ParkRules.FirstPark ? "ParkName".Translate() : $"{"ParkName".Translate()} {parkId}";

    private void LoadUserPark(ParkRecord park) => LoadPark(park, Backend.WishingWell?.Level ?? 1, isOwn: true, world =>
    {
        world.OpenToOwner();
        GetParkSaveData(park.ParkConfigId).LastLoaded = FernDateTime.UtcNow;
        Stage.MainUi.OnParkLoad();
    });

    /// <summary>The world is built in one go once all its pictures have arrived, so that no cell is ever open to the wrong thing.</summary>
    private void LoadPark(ParkRecord park, int wellLevel, bool isOwn, Action<ParkWorld> whenBuilt) => Whereabouts.Instance.Arrive(
        this,
        () =>
        {
            GameManager.PopUpModule.CloseAllPopups();
            ActualPark = park;
            Stage.Active = true;
            World = new ParkWorld(park, wellLevel, isOwn);
            Stage.Show(World);
            whenBuilt(World);
        },
        AssetLoader.Load<Atlas>($"{SpriteAtlasName.Decoration}").Done);

    private void HandleLevelUp()
    {
        if (ParkActive)
        {
            World?.Ground.ShowSigns(isOwn: true);
        }

        // The shop lists a contest's decorations only while that runs, so their marks would keep its marker lit for weeks.
        foreach (var (type, table) in Config.OrderedDecorations.Where(kind => kind.Key != ParkDecorationType.contestdecoration))
        {
            foreach (var unlocked in table.Values.Where(decoration => decoration.UnlockLevel == GameManager.User.Level))
            {
                DecorationSaveData.DecorationShopSaveData.MarkUnseen(unlocked.Id, type);
            }
        }
    }
}
