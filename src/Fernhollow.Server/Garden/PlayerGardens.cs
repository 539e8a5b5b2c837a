using Fernhollow.Model.Garden;
using Fernhollow.Model.Garden.Config;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Server.Garden;

/// <summary>What other rules ask of a player's gardens.</summary>
public static class PlayerGardens
{
    // The client's rain starts with the answer, and so ends a little after the server's would.
    private const int RainDelaySeconds = 1;

    extension(Player player)
    {
        public GardensState Gardens => player.State<GardensState>();

        /// <summary>The gardens in which products grow.</summary>
        public IEnumerable<OwnedGarden> NormalGardens =>
            player.Gardens.Owned.Values.Where(garden => !player.Config.Garden[garden.Id].IsHerbGarden);

        /// <summary>Null until it has been bought.</summary>
        public OwnedGarden? HerbGarden => player.Gardens.Owned.Values.FirstOrDefault(garden => player.Config.Garden[garden.Id].IsHerbGarden);

        /// <summary>Today's paid storms by currency, in all kinds of garden together.</summary>
        public Dictionary<int, int> PaidStormsToday
        {
            get
            {
                var state = player.Gardens;
                if (state.StormDay != player.Today)
                {
                    state.StormDay = player.Today;
                    state.PaidStorms.Clear();
                }

                return state.PaidStorms;
            }
        }

        /// <summary>The garden that a request names, refusing one that is not the player's.</summary>
        public OwnedGarden Garden(int gardenId) =>
            player.Gardens.Owned.GetValueOrDefault(gardenId) ?? throw new Refusal("garden_not_owned");

        /// <summary>Gives the player a garden, unless they have it.</summary>
        public void AddGarden(int gardenId)
        {
            player.Config.Garden.Known(gardenId);
            if (!player.Gardens.Owned.ContainsKey(gardenId))
            {
                var garden = new OwnedGarden { Id = gardenId, SettledUntil = player.Now, PestsRolledAt = player.Now };
                Spawning.Furnish(player.Config, garden, player.Now);
                player.Gardens.Owned[gardenId] = garden;
            }
        }

        /// <summary>Gives the player a garden for either of its two prices.</summary>
        public void BuyGarden(DataGarden garden, int currency)
        {
            var price = currency == garden.HardCurrency ? garden.HardCurrencyAmount
                : currency == garden.Currency && !garden.PremiumOnly ? garden.CurrencyAmount
                : null;
            player.Wallet.Pay(currency, price ?? throw new Refusal(Errors.InvalidRequest));
            player.AddGarden(garden.Id);
        }

        public bool IsGrowing(int productId) =>
            player.NormalGardens.Any(garden => garden.Plots.Any(plot => plot.Crop?.ProductId == productId));

        /// <summary>Whether a plant is open to the player. A level may unlock it before there is a garden of its biome.</summary>
        public bool MayGrow(int productId)
        {
            var product = player.Config.Products.Known(productId);
            return player.Stock.IsUnlocked(productId) && !player.User.LacksLicence(product)
                && player.Gardens.Owned.Keys.Any(garden => player.Config.Garden[garden].Biome == product.Biome);
        }

        /// <summary>Whether the player can go on growing a plant, which is sown from its own harvest.</summary>
        public bool CanSow(int productId) =>
            player.Config.Products.Known(productId).CanBeSown(player.Stock[productId], player.IsGrowing(productId));

        /// <summary>Takes units from the stock, refusing the last ones of a plant while no store could bring it back.</summary>
        public void TakeSparingSeeds(int productId, long amount)
        {
            player.Stock.Take(productId, amount);
            Refuse.Unless(player.MayUse(FeatureType.Shop) || player.CanSow(productId), SeedRules.LastSeeds);
        }

        public bool IsProtected(FieldBlockedState kind) => player.Now < player.Gardens.Protections.GetValueOrDefault(kind);

        /// <summary>Starts or extends a protection, which rids the shown garden of that blocker just as the client does, unasked.</summary>
        public void AddProtection(FieldBlockedState kind, TimeSpan span)
        {
            var state = player.Gardens;
            state.Protections[kind] = GardenRules.ExtendProtection(state.Protections.GetValueOrDefault(kind), span, player.Now);
            if (BlockerRules.Preventable.Contains(kind))
            {
                var garden = player.Garden(state.Shown);
                garden.AdvanceTo(player.Now);
                garden.BlockedBy(kind).ForEach(plot => Removals.ClearInstantly(player, plot));
            }
        }

        /// <summary>Charges a storm and starts it on a bed's fields.</summary>
        public void BuyRainOn(Plot[] plots, int currency)
        {
            var rain = new Rain(player.Now.AddSeconds(player.Config.SummerRainDuration + RainDelaySeconds), player.BuyStorm(currency));
            foreach (var plot in plots)
            {
                plot.EndRain();
                plot.Rain = rain;
            }
        }

        /// <summary>Charges and counts a storm in any kind of garden.</summary>
        /// <returns>The seconds that it takes off growing times.</returns>
        public int BuyStorm(int currency)
        {
            var (config, user, paid) = (player.Config, player.User, player.PaidStormsToday);
            player.Wallet.Pay(currency, config.StormPriceIn(currency, user, paid) ?? throw new Refusal(Errors.InvalidRequest));
            config.CountStorm(user, paid, currency);
            user.EntityStatistics.Summerstorm++;
            return config.StormSeconds(user.SummerStormLevel);
        }
    }
}
