using System.Globalization;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Services;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Fernhollow.Model.Core;

/// <summary>A player's book: what the server keeps and sends on load, and what the client then updates in step with it.</summary>
/// <remarks>Both sides book with its methods: the client adds its events to them, the server its refusals.</remarks>
public sealed class User
{
    public const int DefaultAvatar = 1;

    public string Id { get; set; } = "";

    /// <summary>Known to the client alone: the server keeps a hash, and no load answer carries it.</summary>
    [JsonIgnore]
    public string Passphrase { get; set; } = "";

    public string PaymentUserId { get; set; } = "";
    public DateTime LastLogin { get; set; }
    public DateTime LastSave { get; set; }

    /// <summary>When the client loaded this record.</summary>
    [JsonIgnore]
    public DateTime LastLoad { get; set; }

    public Settings Settings { get; set; } = new();

    /// <summary>Whether the client's next save uploads the settings.</summary>
    [JsonIgnore]
    public bool SettingsChanged { get; set; }

    public Dictionary<int, long> Money { get; set; } = [];
    public long Experience { get; set; }
    public int Level { get; set; }
    public Dictionary<string, JObject> Blobs { get; set; } = [];
    public string UserName { get; set; } = "";
    public string SupportKey { get; set; } = "";

    /// <summary>Free name changes left; each paid one takes it further below zero.</summary>
    public int UsernameChangeCount { get; set; }

    public int EquippedAvatar { get; set; } = DefaultAvatar;
    public List<int> AvailableAvatars { get; set; } = [];
    public Dictionary<int, Item> Products { get; set; } = [];

    /// <summary>The whole limit that the market applies, bought slots included.</summary>
    public int MaxMarketOffers { get; set; }

    // Slots bought on top of the configuration's base numbers.
    public int MaxContracts { get; set; }
    public int MaxRelationships { get; set; }

    public bool IsInternal { get; set; }
    public DateTime PremiumUntil { get; set; }
    public Dictionary<int, int> RemovedBlockers { get; set; } = [];

    /// <summary>Counters by the name of their <see cref="StatisticsType"/>.</summary>
    public Dictionary<string, int> Statistics { get; set; } = [];

    public Statistics EntityStatistics { get; set; } = new();
    public BoughtItem BoughtItems { get; set; } = new();
    public Dictionary<string, BoughtProduct> BoughtProducts { get; set; } = [];
    public int SummerStormLevel { get; set; } = 1;
    public Dictionary<int, Donation> Donations { get; set; } = [];
    public int MinigameCollected { get; set; }
    public DateTime MinigameFirstCollect { get; set; }

    /// <summary>The custom rewards already collected.</summary>
    public List<int> Rewards { get; set; } = [];

    public Dictionary<int, int> ReceivedFreeOffers { get; set; } = [];
    public bool AbsenceBonus { get; set; }
    public List<int> PlantLicense { get; set; } = [];
    public bool HasGuild { get; set; }
    public Dictionary<string, int> BoughtPackages { get; set; } = [];
    public List<int> UnlockedBiomes { get; set; } = [];
    public int PiggybankLevel { get; set; } = 1;
    public DateTime? LastPiggybank { get; set; }
    public Dictionary<int, DropInventoryData> DropInventory { get; set; } = [];
    public bool DevMode { get; set; }
    public int Pickaxes { get; set; }
    public int BoostFields { get; set; }
    public int? PortalId { get; set; }

    /// <summary>The group that services file the player under: staff, or one of two halves of the others.</summary>
    [JsonIgnore]
    public int UserRole => IsInternal ? BaseRoles.Intern : Id is [.., var last] && last % 2 == 0 ? CustomRoles.RoleB : BaseRoles.User;

    public bool HasCurrency(int currency, long amount) => Money.TryGetValue(currency, out var held) && held >= amount;

    /// <summary>Whether a product is open to the player, who may have none of it left.</summary>
    public bool HasUnlocked(int productId) => Products.GetValueOrDefault(productId) is { Level: > 0 };

    /// <summary>What a price in goods takes away: a developer's account keeps what it spends.</summary>
    public long Charged(long amount) => DevMode ? 0 : amount;

    /// <param name="amount">Negative if it is spent.</param>
    public void AddCurrency(int currency, long amount) => Money[currency] = Money.GetValueOrDefault(currency) + amount;

    public bool IsAtLastLevel(FernConfigData config) => Level >= config.Levels.Count;

    /// <summary>Adds experience, which raises at most one level; what is left over counts at the next call.</summary>
    /// <returns>The level that this completes, if any.</returns>
    public DataLevel? AddExperience(long amount, FernConfigData config)
    {
        Experience += amount;
        if (IsAtLastLevel(config) || Experience < config.Levels[Level].NeededXp)
        {
            return null;
        }

        var completed = config.Levels[Level++];
        Experience -= completed.NeededXp;
        return completed;
    }

    /// <summary>Adds drops; only the first delivery is cut to the storage's size.</summary>
    /// <returns>Whether it was the first.</returns>
    public bool AddDrops(int productId, long amount, int dropType, FernConfigData config)
    {
        DropInventory.TryAdd(dropType, new DropInventoryData { Type = dropType.ToString(CultureInfo.InvariantCulture) });
        var drops = DropInventory[dropType].StoredDrops;
        if (drops.TryGetValue(productId, out var drop))
        {
            drop.Amount += amount;
            return false;
        }

        var capacity = config.OrderedStorage[productId][Item.FirstLevel].Capacity;
        drops[productId] = new Drop { ProductId = productId, Level = Item.FirstLevel, Amount = Math.Min(amount, capacity) };
        return true;
    }
}
