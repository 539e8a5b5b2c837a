using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Loading;
using Fernhollow.Game.Core.Places;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Garden.Blockers;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Game.Garden.Rain;
using Fernhollow.Game.Garden.Records;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Kinds;

/// <summary>Where one kind of garden differs: how it is fetched, shown, left, listed, bought and rained on, and what it offers.</summary>
/// <remarks>Its sub-module adds it with <see cref="GardenManager.AddKind"/> when it registers.</remarks>
public abstract class GardenKind : IRainTarget, IPlace
{
    private int _unanswered;

    /// <summary>A garden was bought and paid for; raised with the text key of the group that lists it.</summary>
    public event Action<string>? OnBuy;
    public event Action<string>? OnBuyFail;
    public event Action? OnRain;
    public event Action<string>? OnRainFail;

    public abstract GardenType Type { get; }

    public virtual SummerrainType? RainType => null;

    /// <summary>The text key of its name in the garden list.</summary>
    public abstract string NameKey { get; }

    /// <summary>Whether the player has come across it, so that the garden list names it.</summary>
    public abstract bool IsKnown { get; }

    /// <summary>The garden that was entered last, or its contest; it stays while another kind is shown.</summary>
    public abstract int? CurrentId { get; }

    /// <summary>The icons of what grows there; null if it has none of its own.</summary>
    public virtual GardenIcons? Icons => null;

    /// <summary>What the storage button opens; null if it only shows what is grown.</summary>
    public virtual ProductSelectionType? Stock => ProductSelectionType.Product;

    /// <summary>What the storage button shows.</summary>
    public virtual ShownStock ShownStock => ShownStock.OfSelectedProduct;

    /// <summary>Why no rain can be bought just now, in words or with none (""); null while it can.</summary>
    public virtual string? RainHindrance => null;

    /// <summary>Whether a storm would be wasted on the garden in view.</summary>
    public virtual bool HasNothingToWater => false;

    public virtual bool HasBoostFields => false;

    /// <summary>Who serves the customers at its fence; null if none come.</summary>
    public virtual ICustomerBackend? Customers => null;

    public bool HasCustomers => Customers is not null;

    /// <summary>Whether dwarfs and critters wander past.</summary>
    public virtual bool HasWanderers => true;

    /// <summary>The garden that a watched video is credited to; null where the server needs no telling.</summary>
    public virtual int? VideoGardenId => Gardens.ActualConfigDataGarden.Id;

    /// <summary>Whether the quest bubble can be opened.</summary>
    public virtual bool HasQuestGiver => true;

    protected static GardenManager Gardens => GardenManager.Instance;

    protected static FernConfigData Config => ConfigManager.Config;

    private static Whereabouts Places => Whereabouts.Instance;

    /// <summary>The game starts: the place to listen to the sub-module, and to pass its events on to the <c>Raise</c> methods.</summary>
    public abstract void Initialize();

    /// <summary>Leads the player there from wherever they are.</summary>
    public void GoTo(int gardenId)
    {
        Places.SetOut(this);
        Enter(gardenId);
    }

    /// <summary>Leads the player back to the garden of this kind that they were in last.</summary>
    public void Return()
    {
        Places.SetOut(this);
        Return(CurrentId ?? GardenRules.FirstGarden);
    }

    /// <summary>Its actions are sent before another garden's are collected, so it can't wait for that.</summary>
    bool IPlace.GivesWayAtOnceTo(IPlace next) => next is GardenKind;

    void IPlace.Leave()
    {
        Leave();
        Flush();
        RefreshRecord();
        GameManager.Instance.RemoveProcesses();
    }

    /// <summary>Takes its scene out of view.</summary>
    public abstract void Hide();

    /// <summary>Sends the field actions that are still being collected.</summary>
    public virtual void Flush() { }

    /// <summary>Its rows in the garden list.</summary>
    public abstract List<GardenEntryData> Rows();

    /// <summary>What the garden list remembers of a garden, made with the defaults if there is nothing yet.</summary>
    /// <remarks>The list's save blob has members for the oldest kinds only; a newer one keeps its records in a blob of its own.</remarks>
    public abstract NamedGarden RecordOf(int gardenId);

    /// <summary>Brings the record of the garden in view up to date, before it is saved or left.</summary>
    public abstract void RefreshRecord();

    /// <summary>What a garden's row shows as growing there.</summary>
    public abstract IEnumerable<GardenCrop> Growing(int gardenId);

    /// <summary>Its next garden for sale.</summary>
    public virtual GardenOffer? Offer() => null;

    public virtual void Buy(int gardenId, int currency, int price) => throw new NotSupportedException($"{Type} gardens are not sold.");

    public virtual string DescribeRain(string time) => $"{time} {"Rainbow_Description_SnailProduction".Translate()}";

    public virtual void BuyRain(int currency, int price) => throw new NotSupportedException($"No rain falls in {Type} gardens.");

    public virtual void SpawnRain() => EventManager.Instance.SpawnSummerRain(random: false);

    /// <summary>Fetches a garden, whose arrival ends in <see cref="Arrive"/> or <see cref="Refuse"/>.</summary>
    protected abstract void Enter(int gardenId);

    /// <summary>Fetches the current garden anew; override it where <see cref="Enter"/> raises the loading screen.</summary>
    protected virtual void Return(int gardenId) => Enter(gardenId);

    /// <summary>Stops its sounds and timers and closes its panels.</summary>
    protected virtual void Leave() { }

    /// <summary>Asks the server for a garden.</summary>
    protected void Ask(Action call)
    {
        _unanswered++;
        CoverLeftPlace();
        call();
    }

    /// <summary>Takes the clicks until a garden arrives, and asks for patience if it is long in coming: what is still to be seen is left.</summary>
    protected static void CoverLeftPlace()
    {
        if (LoadingManager.Instance.GetIsFinishedLoading())
        {
            FernLoadingService.Instance.ShowLoading(waitForLoading: false);
        }
    }

    /// <summary>Counts an answer to <see cref="Ask"/>.</summary>
    /// <returns>Whether the player still waits for it. Of several answers only the last one is of use.</returns>
    protected bool TakeAnswer() => --_unanswered == 0 && Places.Awaited == this;

    /// <summary>The server has refused the garden, so the player goes back to where they were.</summary>
    protected void Refuse()
    {
        if (TakeAnswer())
        {
            Places.GiveUp(this);
        }
    }

    /// <summary>Brings the fetched garden into view, for which the screens make way.</summary>
    /// <param name="atlas">The garden atlas that it needs, if any.</param>
    protected void Arrive(Action show, string? atlas = null)
    {
        if (atlas is not null && Places.Awaited == this)
        {
            SpriteService.Instance.LoadGardenAtlas(atlas);
        }

        Places.Arrive(this, ShowAlone, atlas is null ? null : Wait.Until(() => SpriteService.Instance.GardenAtlasLoaded));

        void ShowAlone()
        {
            show();
            if (!GameManager.PopUpModule.IsPopupActive<UIError>() && !GameManager.PopUpModule.IsPopupActive<UINeedReload>())
            {
                GameManager.PopUpModule.CloseAllPopups();
            }
        }
    }

    protected void RaiseBuy() => RaiseBuy(NameKey);

    protected void RaiseBuy(string groupKey) => OnBuy?.Invoke(groupKey);

    protected void RaiseBuyFail(string error) => OnBuyFail?.Invoke(error);

    protected void RaiseRain() => OnRain?.Invoke();

    protected void RaiseRainFail(string error) => OnRainFail?.Invoke(error);
}

/// <summary>Something that grows in a garden, as its row in the garden list shows it.</summary>
public sealed record GardenCrop(Sprite? Icon, bool IsReady, bool IsHungry = false);
