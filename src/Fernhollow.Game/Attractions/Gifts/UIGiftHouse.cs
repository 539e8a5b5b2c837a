/*
 * Runs the gift house screen: clicks become calls to SubModule_GiftHouse, and its events become
 * popups or the chest. Ask locks the screen and starts a time-out before it sends a request;
 * Answered stops the time-out, unlocks and runs a reaction if the screen is still open. Progress
 * and waits are not stored here but read from the module's overview, on a ticker and whenever a
 * new overview arrives.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Screens;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Services.CrossPromotion;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Attractions;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Attractions.Gifts;

/// <summary>The gift house: codes, the rewards for logins, videos and invitations, and gifts to friends.</summary>
public sealed partial class UIGiftHouse : Screen
{
    private const string Thanks = "gifthouse_success_description";
    /// <summary>
    /// In seconds. These limit how long the screen stays locked, not how long an answer may take.
    /// </summary>
    private const int CallPatience = 5, VideoPatience = 10;

    /// <summary>
    /// Belongs to the latest Ask, and is null until the first.
    /// </summary>
    private Routine? _timeOut;

    private static SubModule_GiftHouse House => SubModule_GiftHouse.Instance;

    private static GiftHouseOverview Progress => House.GiftHouseOverview;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// Worked out anew at each reading, which is what makes the caption count down.
    /// </summary>
    private static TimeSpan SendWait => Progress.SendWait(Config, FernDateTime.UtcNow);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        Add(new SecondTicker(UpdateUI));
        SendButton.Clicked.Add(SendOrSkip);
        InviteButton.Clicked.Add(Invite);
        CodeButton.Clicked.Add(Redeem);
        // Submitting the field and clicking the button lead to the same method, whose own check
        // stops a second request.
        CodeField.Submitted.Add(_ => Redeem());
        LoginButton.Clicked.Add(() => Ask(House.LoginCollect));
        VideoButton.Clicked.Add(() => Ask(WatchVideo, VideoPatience));
        CrossPromoButton.Clicked.Add(CrosspromoManager.OpenCrosspromo);
        _socialButton.Clicked.Add(() => Application.OpenUrl(GameSettings.Current.ServerUrl + Pages.Feedback));

        House.OnOverviewSuccess += UpdateUI;
        // The name goes into formatted text, so it is escaped to be shown letter by letter.
        House.OnSendSuccess += name => Answered(() => Tell("gifthouse_send_success_description", RichText.Escape(name)));
        // Needs no popup: the overview fetched afterwards changes the button's caption.
        House.OnSendRefreshSuccess += () => Answered();
        House.OnLoginCollectSuccess += () => Answered(() => Tell(Thanks));
        House.OnReferralCollectSuccess += () => Answered(() => Tell("gifthouse_invitation_copied"));
        // A video that does not complete a set only unlocks the screen, and the progress bar shows
        // the gain.
        House.OnAdRewardSuccess += isRewarded => Answered(isRewarded ? () => Tell(Thanks) : null);
        House.OnRedeemSuccess += goods => Answered(() => _chest.ResetChest(goods.ToRewardData()));
        House.OnFail += _ => Answered();
        House.OnException += () =>
            Answered(() => GameManager.OpenPopup<UIError>(new ErrorPopupData { ErrorMessage = "fail" }, closeOthers: true));
    }

    protected override void OnOpened()
    {
        // Checked at each opening and not in Build, so a change in the advert setting takes effect
        // the next time.
        _videoGroup.Active = !GameManager.AdService.AdsDisabled;
        _chest.Active = false;
        // Draws what is already known, so the screen is not blank until the next tick.
        UpdateUI();
    }

    /// <summary>
    /// A wait of exactly zero counts as over, as it does in SendOrSkip and for the invite button.
    /// </summary>
    private static string Caption(TimeSpan wait, string readyKey) =>
        wait > TimeSpan.Zero ? TimeHelper.GetTimeString(TimeType.DHMS, wait) : readyKey.Translate();

    private static void Tell(string description, params List<string> parameters) => GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
    {
        HeaderTranslationTag = "header_infotext",
        DescriptionTranslationTag = description,
        DescriptionParameters = parameters,
        AcceptTranslationTag = "okay",
        CloseOnAccept = true,
    });

    private static void UpdateSlider(ProgressBar bar, int value, int most)
    {
        bar.Show(value, most);
        bar.Label.Text = $"{value} / {most}";
    }

    private void UpdateUI()
    {
        var referralWait = Progress.ReferralWait(Config, FernDateTime.UtcNow);
        UpdateSlider(_videoProgress, Progress.VideoProgress, Config.GifthouseVideoAmount);
        UpdateSlider(_loginProgress, Progress.LoginProgress, Config.GifthouseLoginDays);
        // The button appears only at the full count: with 7 days set, 6 / 7 shows the placeholder
        // and 7 / 7 the button.
        LoginButton.Active = Progress.LoginProgress >= Config.GifthouseLoginDays;
        _loginPlaceholder.Active = !LoginButton.Active;
        // Unlike the invite button, this one stays clickable during the wait, because a click then
        // offers to skip it for premium currency.
        SendButton.Text = Caption(SendWait, "gifthouse_send_diamond_button");
        InviteButton.Text = Caption(referralWait, "gifthouse_invite_friends_button");
        InviteButton.Interactable = referralWait <= TimeSpan.Zero;
    }

    /// <summary>Locks the screen until the answer, but for some seconds at most.</summary>
    private void Ask(Action request, int seconds = CallPatience)
    {
        // Lock and time-out must both be in place before the request starts. An answer that came
        // at once would otherwise find nothing to stop, and the lock set after it would stay until
        // the time ran out.
        AwaitAnswer(showOverlay: false);
        _timeOut = StartRoutine(GiveUp());
        request();

        IEnumerator<Wait> GiveUp()
        {
            yield return Wait.Seconds(seconds);
            // Only unlocks. The request is not called off, and a late answer still arrives in
            // Answered.
            StopAwaiting();
        }
    }

    private void Answered(Action? reaction = null)
    {
        _timeOut?.Stop();
        StopAwaiting();
        // The module has booked the result by now, so a closed screen loses just the message and
        // not the reward.
        if (ActiveInScene && !IsClosing)
        {
            reaction?.Invoke();
        }
    }

    /// <summary>
    /// The first callback counts the video and reaches Answered through OnAdRewardSuccess. The
    /// second unlocks the screen without a reward.
    /// </summary>
    private void WatchVideo() =>
        AdManager.Instance.AdButtonClicked(House.CheckAdRewardProgress, () => Answered(), new VideoAdData(VideoAdType.gifthouseVideo));

    private void Redeem()
    {
        // An empty field or a request under way makes this do nothing, so submitting twice sends
        // the code once.
        if (CodeField.Text is { Length: > 0 } code && !IsAwaiting)
        {
            // The answer may take longer than the screen is locked, and must not be asked for twice.
            CodeField.Text = "";
            // After a failed call the code returns to the field, unless the player has typed
            // something new meanwhile, which is then kept.
            Ask(() => House.RedeemCode(code, refused: () => CodeField.Text = CodeField.Text.Length > 0 ? CodeField.Text : code));
        }
    }

    // A desktop shares through the clipboard.
    private void Invite()
    {
        // The text is copied before the call, so it is on the clipboard by the time the success
        // message says so.
        Application.Clipboard = "gifthouse_invitation_text".Translate();
        Ask(House.ReferralCollect);
    }

    private void SendOrSkip()
    {
        if (SendWait <= TimeSpan.Zero)
        {
            // Sent without Ask, so this screen is not locked while the gift is under way; Answered
            // still handles the result.
            UIUserSelection.Open(UserSelectionType.GiftDiamond, receiver => House.SendGift(receiver.Id));
            return;
        }

        GameManager.OpenPopup<UISimplePopup>(new SimplePopupData
        {
            HeaderTranslationTag = "header_infotext",
            DescriptionTranslationTag = "gifthouse_send_refresh_description",
            DescriptionParameters = [$"{Config.GifthouseSendResetPrice}"],
            AcceptTranslationTag = "skip",
            DeclineTranslationTag = "cancel",
            CloseOnAccept = true,
            CloseOnDecline = true,
            AcceptAction = () =>
            {
                // Tested when the player accepts, as the balance may have changed while the popup
                // was open. The price itself is taken later, when SendRefresh succeeds.
                if (UINotEnoughMoney.CanPay(CurrencyIds.Premium, Config.GifthouseSendResetPrice))
                {
                    Ask(House.SendRefresh);
                }
            },
        });
    }
}

/// <summary>The gift house in the town.</summary>
public sealed class GiftHouseDoor() : CityDoor<UIGiftHouse>(new(FeatureType.GiftHouse, "GiftHouse", 2980, 4230));
