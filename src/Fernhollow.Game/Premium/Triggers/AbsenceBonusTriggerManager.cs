using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Premium.Triggers;

/// <summary>Welcomes a player back with a gift after some days away.</summary>
public sealed class AbsenceBonusTriggerManager : SaveLoadManager<AbsenceBonusTriggerManager>
{
    private const int RetrySeconds = 2;
    private const string NotOwed = "not_available";

    private static BackendCoreModule Backend => GameManager.SaveModule;
    private static SubModule_Premium Catalogue => SubModule_Premium.Instance;
    private static PremiumOffer Gift => Catalogue.KnownOffer(ConfigManager.Config.AbsenceBonusOfferId);

    public override void Load()
    {
        Catalogue.OnAbsenceBonus += HandleAbsenceCollect;
        Catalogue.OnAbsenceBonusFail += HandleAbsenceCollectFail;

        // Up to the load, as the server counts it: a window left minimised since then has earned nothing.
        if (!GameManager.User.AbsenceBonus
            && (GameManager.User.LastLoad - GameManager.User.LastLogin).Days >= ConfigManager.Config.AbsenceBonusTime)
        {
            Welcome();
        }
    }

    private static void HandleAbsenceCollect(PremiumBuyResponseData response)
    {
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.AbsenceBonus, LogTarget.Collected, Gift.Name);
        GameManager.User.AbsenceBonus = true;
        PaymentManager.Instance.AddPremiumOfferReward(response);
    }

    private void HandleAbsenceCollectFail(string message)
    {
        // Asking again for a gift that the server does not owe would bring the bubble back for ever.
        if (message != NotOwed)
        {
            Backend.AddTimeCheck(Welcome, RetrySeconds, repeat: false);
        }
    }

    private static void Welcome() => Announcements.Instance.Add(Occasion.Due, nameof(UIAbsenceBonus), () => true, () =>
    {
        Catalogue.AbsenceBonus();
        GameManager.OpenPopup<UIAbsenceBonus>(new DwarfOfferPopupData(Gift));
    });
}
