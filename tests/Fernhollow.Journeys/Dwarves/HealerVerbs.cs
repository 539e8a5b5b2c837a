using Fernhollow.Game.Dwarves.Healer;
using Fernhollow.Game.Dwarves.Healer.Hospital;
using Fernhollow.Game.Dwarves.Healer.Pharmacy;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Overview;
using Fernhollow.Model.Garden;
using Fernhollow.Server.Core;
using Fernhollow.Server.Dwarves;

namespace Fernhollow.Journeys.Dwarves;

/// <summary>What a player does at the pharmacy and in the hospital.</summary>
internal static class HealerVerbs
{
    public const int Aloe = 1, Chamomile = 2, Mint = 3, Salve = 1, Tea = 2, HerbGarden = 2900;

    extension(Player player)
    {
        /// <summary>A wealthy player of the level at which pharmacy and hospital are open.</summary>
        public void OpenHealerHouses()
        {
            player.User.Level = 30;
            player.Wallet.Add(CurrencyIds.Money, 100_000);
            player.Wallet.Add(CurrencyIds.Premium, 500);
            player.Donated(FeatureType.DwarfHealer);
            player.EquipHealer();
        }
    }

    extension(Play game)
    {
        /// <summary>Buys the herb garden if need be, and goes there by way of the pharmacy.</summary>
        public void EnterHerbGarden()
        {
            game.Click(game.Visit<UIPharmacy>(FeatureType.Pharmacy).ToGardenButton);
            var list = game.Screen<UIGardenSelection>();
            if (!Submodule_DwarfHealer.Instance.HasHerbGarden)
            {
                game.Click(game.Find<GardenEntry>(row => row.BuyNewGardenButton.Active, list).BuyNewGardenButton);
                game.Click(game.Screen<UIBuyGarden>().Prices.BuyButton);
                game.WaitUntilClosed<UIBuyGarden>();
            }

            game.Click(game.Find<GardenEntry>(row => row.GardenId == HerbGarden, list).ChangeGardenButton);
            game.WaitUntil(() => GardenManager.Instance is { ActiveGardenType: GardenType.Herb, AreFieldsInPlay: true });
            game.WaitUntilClosed<UIGardenSelection>();
        }

        public void Bed(UIHealerHouse ward, Patient patient, HospitalBed bed)
        {
            game.WaitUntil(() => patient.Bubble.Active);
            game.Click(patient);
            game.Click(bed.Button);
            game.WaitUntil(() => !ward.Patients.Contains(patient));
        }

        /// <summary>Clicks and waits for the server's answer.</summary>
        public void ClickAndSettle(Node button)
        {
            game.Click(button);
            game.Settle();
        }
    }
}
