using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>Where one kind of garden differs: how it is entered and left, listed, bought and rained on.</summary>
/// <remarks>Its sub-module adds it with <see cref="GardenManager.AddKind"/> when it registers.</remarks>
public abstract class GardenKind : IRainTarget
{
    /// <summary>A garden was bought and paid for; raised with the text key of the group that lists it.</summary>
    public event Action<string>? OnBuy;
    public event Action<string>? OnBuyFail;
    public event Action? OnRain;
    public event Action<string>? OnRainFail;

    public abstract GardenType Type { get; }

    public abstract SummerrainType RainType { get; }

    /// <summary>The text key of its name in the garden list.</summary>
    public abstract string NameKey { get; }

    /// <summary>Whether the player has come across it, so that the garden list names it.</summary>
    public abstract bool IsKnown { get; }

    /// <summary>The garden that was entered last, or its contest; it stays while another kind is shown.</summary>
    public abstract int? CurrentId { get; }

    /// <summary>What the storage button offers while it is shown.</summary>
    public virtual ProductSelectionType Stock => ProductSelectionType.Product;

    /// <summary>Whether the shared landscape is hidden on the way there.</summary>
    public virtual bool HidesStage => false;

    protected static GardenManager Gardens => GardenManager.Instance;

    protected static FernConfigData Config => ConfigManager.Config;

    /// <summary>The game starts: the place to listen to the sub-module, and to pass its events on to the <c>Raise</c> methods.</summary>
    public abstract void Initialize();

    /// <summary>Fetches a garden and shows it, beginning that with <see cref="GardenManager.BeginShowing"/>.</summary>
    public abstract void Enter(int gardenId);

    /// <summary>Brings back the current garden after the town; override it where <see cref="Enter"/> raises the loading screen.</summary>
    public virtual void Return(int gardenId) => Enter(gardenId);

    /// <summary>Stops its sounds and timers and closes its views. Every kind is told of every unloading, shown or not.</summary>
    /// <param name="next">The kind that follows; null for the town and the park.</param>
    public virtual void Leave(GardenKind? next) { }

    /// <summary>Sends the field actions that are still being collected.</summary>
    public virtual void Flush() { }

    /// <summary>Its rows in the garden list.</summary>
    public abstract List<GardenEntryData> Rows();

    /// <summary>What the garden list remembers of a garden, made with the defaults if there is nothing yet.</summary>
    public abstract NamedGarden RecordOf(int gardenId);

    /// <summary>Brings the current garden's record up to date, before it is saved or left.</summary>
    public abstract void RefreshRecord();

    /// <summary>What a garden's row shows as growing there.</summary>
    public abstract IEnumerable<GardenCrop> Growing(int gardenId);

    /// <summary>Its next garden for sale.</summary>
    public virtual GardenOffer? Offer() => null;

    public virtual void Buy(int gardenId, int currency, int price) => throw new NotSupportedException($"{Type} gardens are not sold.");

    public virtual string DescribeRain(string time) => $"{time} {"Rainbow_Description_SnailProduction".Translate()}";

    public abstract void BuyRain(int currency, int price);

    public virtual void SpawnRain() => EventManager.Instance.SpawnSummerRain(random: false);

    protected void RaiseBuy() => RaiseBuy(NameKey);

    protected void RaiseBuy(string groupKey) => OnBuy?.Invoke(groupKey);

    protected void RaiseBuyFail(string error) => OnBuyFail?.Invoke(error);

    protected void RaiseRain() => OnRain?.Invoke();

    protected void RaiseRainFail(string error) => OnRainFail?.Invoke(error);
}

/// <summary>Something that grows in a garden, as its row in the garden list shows it.</summary>
public readonly record struct GardenCrop(Sprite? Icon, bool IsReady, bool IsHungry = false);
