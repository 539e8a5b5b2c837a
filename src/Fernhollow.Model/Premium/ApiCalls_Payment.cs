using Fernhollow.Model.Core;

namespace Fernhollow.Model.Premium;

/// <summary>The game server's routes around payment; purchases themselves go to the payment server.</summary>
public sealed record ApiCalls_Payment(string BaseUrl)
{
    public string PayEvents => BaseUrl + "api/payment/payevents";
    public string PayItems => BaseUrl + "api/payment/payitems";
    public string PayPackages => BaseUrl + "api/payment/mobilepackages";

    public static Call<PayEventPopUpRequestData, PayEventPopUpResponseData> PayPopUps { get; } =
        new("api/payment/popup", nameof(PayEventPopUpRequestData.Identifier)) { IsRefresh = true };
}

/// <summary>The sales, as the game server lists them.</summary>
public sealed record PayEvents(PayEvent[] Events);

/// <summary>A sale and its picture.</summary>
public sealed record PayEvent(
    string Id, int Start, int End, string Identifier, string ImgPath, DateTime Created, bool BrowserOnly, bool AppOnly, string ColorString);

/// <summary>The extras of sales, as the game server lists them.</summary>
public sealed record PayItems(PayItem[] Items);

/// <summary>What comes on top of the packages of some size.</summary>
public sealed record PayItem(
    string Id, string GameId, string Identifier, int Start, int End, List<string> Items, int CoinsMin, int CoinsMax);

/// <summary>The packages, as the game server lists them.</summary>
public sealed record PayPackages(PayPackage[] Packages);

/// <summary>A package; its <paramref name="Bonus"/> includes its <paramref name="Base"/>.</summary>
public sealed record PayPackage(string Id, int Base, int Bonus, float Price, string Tier, string Action, string PackageName, string Created)
{
    public int GetBonus() => Bonus - Base;

    public int GetBonusPercentage() => (int)((float)GetBonus() / Base * 100);
}
