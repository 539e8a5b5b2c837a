/*
 * Sets up the cross-promotion module, registers it for OpenCrosspromo to find, and listens for
 * reward notifications. A notification with an amount is put once into Announcements, and its turn
 * there books the currency, opens a popup and adds the receipt to the batch. One without an amount
 * is only receipted.
 */
using Fernhollow.Foundation.CrossPromotion;
using Fernhollow.Foundation.Services.Modules;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Backend.SubModules;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Services.CrossPromotion;

/// <summary>Binds the cross-promotion module to the game, and books the rewards that the server grants for installations.</summary>
public sealed class CrosspromoManager : SaveLoadManager<CrosspromoManager>
{
    private const int CurrencySystem = 1;

    // A reward is delivered with every poll until its receipt has arrived.
    private readonly HashSet<string> _known = [];

    /// <summary>
    /// Does nothing as long as no module is registered, as is the case before Initialize.
    /// </summary>
    public static void OpenCrosspromo() => ModuleManager.GetModule<ICrossPromotion2Module>()?.Open();

    public override void Initialize()
    {
        var settings = GameSettings.Current;
        var module = new CrossPromotion2Module(settings.ServerUrl, settings.CrossPromotionSecret, new PromotionPage(), new NoApps());
        Node.Add(module);
        ModuleManager.RegisterModule<ICrossPromotion2Module>(module);
        module.SetGameData(GameManager.User.PaymentUserId, settings.TitleId, CurrencySystem);
        SubModule_Notification.Instance.OnCrossPromoNotification += HandleCrosspromoNotification;
    }

    private void HandleCrosspromoNotification(CrosspromoNotificationData notification)
    {
        // An amount of zero or less leaves nothing to book, so the receipt goes out at once and
        // the id is not remembered.
        if (notification.Amount < 1)
        {
            SubModule_Notification.Instance.AddNotificationToBatch(notification.Id);
        }
        else if (_known.Add(notification.Id))
        {
            // If a reward of 50 arrives with three polls before its receipt does, Add returns true
            // only for the first, and 50 is booked, not 150.
            Announcements.Instance.Add(Occasion.Due, notification.Id, () => true, () => ShowCrossPromoRewardPopup(notification));
        }
    }

    private static void ShowCrossPromoRewardPopup(CrosspromoNotificationData reward)
    {
        // Booked before the popup is opened, so the currency does not depend on the popup
        // appearing.
        GameManager.SaveModule.SubModulePlayer.AddCurrency(CurrencyIds.Premium, reward.Amount);
        GameManager.OpenPopup<UIInfoPopup>(new InfoPopupData
        {
            HeaderText = "crosspromoreward_header".Translate(),
            DescriptionText = "crosspromoreward_description".Translate().Replace("{premium}", $"{reward.Amount}"),
            OkayButtonText = "Okay".Translate(),
        });
        // The receipt comes last. If the game ends while the announcement still waits, the server
        // delivers the reward again, and a new manager with an empty _known accepts it.
        SubModule_Notification.Instance.AddNotificationToBatch(reward.Id);
    }

    /// <summary>A desktop has no register of programs to ask, so no installation is ever found.</summary>
    private sealed class NoApps : IInstalledApps
    {
        public bool IsAppInstalled(string identifier) => false;

        /// <summary>
        /// IsAppInstalled denies every identifier, so there is no program that a launch could be
        /// meant for.
        /// </summary>
        public void LaunchApp(string identifier) => throw new NotSupportedException("No app is installed.");
    }
}
