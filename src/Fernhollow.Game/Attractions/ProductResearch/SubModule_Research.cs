using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.ProductResearch;

/// <summary>The player's research, and the table that gives every product's growing time at each research level.</summary>
public sealed class SubModule_Research : SubModule<SubModule_Research>
{
    private const string MissingTable = "Error";

    /// <summary>The version of a cached table that must be fetched again whatever the configuration's is.</summary>
    private const int Outdated = -1;

    private readonly AnswerCache _cache = new("researchconfig.dat");
    private Dictionary<int, Research>? _researches = [];
    private Dictionary<int, Dictionary<int, ResearchInfo>>? _info;

    public event Action<Dictionary<int, Research>>? OnGetOverview;
    public event Action<string>? OnGetOverviewFail;
    public event Action<Dictionary<int, Dictionary<int, ResearchInfo>>>? OnGetInfo;
    public event Action<string>? OnGetInfoFail;

    /// <summary>A timed research was started and paid: product, currency, price and end.</summary>
    public event Action<int, int, int, DateTime>? OnUpgrade;

    public event Action<string>? OnUpgradeFail;

    /// <summary>This product gained a level.</summary>
    public event Action<int>? OnComplete;

    public event Action<string>? OnCompleteFail;

    private static int ConfigVersion => SubModule_Config.Instance.ActualConfigVersion;

    /// <summary>The research by product; while it is missing, this asks for it and returns null.</summary>
    public Dictionary<int, Research>? GetOverview()
    {
        if (_researches is null)
        {
            StartGetOverview();
        }

        return _researches;
    }

    /// <summary>The tuning by product and level; while it is missing, this asks for it and returns null.</summary>
    public Dictionary<int, Dictionary<int, ResearchInfo>>? GetInfo()
    {
        if (_info is null)
        {
            StartGetInfo();
        }

        return _info;
    }

    public void StartGetOverview() => Post(ApiCalls_Research.Overview, HandleGetOverview, error => OnGetOverviewFail?.Invoke(error));

    public void StartGetInfo() => Post(ApiCalls_Research.Info, HandleGetInfo, error => OnGetInfoFail?.Invoke(error));

    /// <summary>The product's tuning at the player's research level.</summary>
    /// <exception cref="InvalidOperationException">The table has not arrived; it does before any garden is loaded.</exception>
    public ResearchInfo GetProductInfo(int productId) =>
        (_info ?? throw new InvalidOperationException("The research table has not arrived."))[productId][ResearchOf(productId).Level];

    public void AddSeeds(int productId, int amount) => ResearchOf(productId).Seeds += amount;

    /// <summary>Researches the next level: over time when paid in the research's own currency, else at once.</summary>
    public void Upgrade(int productId, int currency) =>
        Post(ApiCalls_Research.Upgrade, new(productId, currency),
            _ => HandleUpgrade(productId, currency),
            error => OnUpgradeFail?.Invoke(error));

    public void Complete(int productId)
    {
        if (_researches?.Values.Any(research => research.UpgradeFinished is not null) != true)
        {
            OnCompleteFail?.Invoke("no_research_active");
            return;
        }

        Post(ApiCalls_Research.Complete, new(productId),
            answer => HandleComplete(productId, answer.Price),
            error => OnCompleteFail?.Invoke(error));
    }

    protected override void OnRegister() => Backend.OnSaveLoaded += StartGetOverview;

    internal Research ResearchOf(int productId) =>
        _researches?.GetValueOrDefault(productId) ?? throw new InvalidOperationException($"Product {productId} has no research record.");

    private void HandleGetOverview(ResearchOverviewData overview)
    {
        _researches = overview.Research;
        if (_researches is null)
        {
            OnGetOverviewFail?.Invoke(MissingTable);
            return;
        }

        OnGetOverview?.Invoke(_researches);
        GetInfoConfig();
    }

    // An outdated table serves until the new one arrives.
    private void GetInfoConfig()
    {
        var cached = _cache.Read(Wire.Read<ResearchInfoData>);
        _info = cached?.Info ?? _info;
        if (cached is not { Info: not null, Version: not Outdated } || cached.Version < ConfigVersion)
        {
            StartGetInfo();
        }

        Initialized = true;
    }

    private void HandleGetInfo(ResearchInfoData answer)
    {
        _info = answer.Info;
        if (_info is null)
        {
            OnGetInfoFail?.Invoke(MissingTable);
            return;
        }

        OnGetInfo?.Invoke(_info);
        _cache.Write(Wire.Write(answer with { Version = ConfigVersion }));
    }

    private void HandleUpgrade(int productId, int currency)
    {
        var research = ResearchOf(productId);
        var info = GetProductInfo(productId);
        research.Seeds -= info.Seeds;
        if (currency == info.Currency)
        {
            var end = FernDateTime.UtcNow.AddSeconds(info.UpgradeDuration);
            research.UpgradeFinished = end;
            Backend.SubModulePlayer.RemoveCurrency(currency, info.Price);
            OnUpgrade?.Invoke(productId, currency, info.Price, end);
        }
        else
        {
            Backend.SubModulePlayer.RemoveCurrency(info.InstantCurrency, info.InstantPrice);
            research.Finish();
            OnComplete?.Invoke(productId);
        }
    }

    private void HandleComplete(int productId, int price)
    {
        Backend.SubModulePlayer.RemoveCurrency(CurrencyIds.Premium, price);
        ResearchOf(productId).Finish();
        OnComplete?.Invoke(productId);
    }
}
