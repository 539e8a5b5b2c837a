/*
 * Runs the donation screen for one building at a time. OnOpened picks the building, ShowLevel
 * loads the level being filled, and SetSelectedProduct and SetAmount derive stock, points and bar
 * from the chosen product. Donate and DonateComplete send a request through the save module; the
 * OnDonate event then locks the controls and starts a count-up, which ends in ShowLevel again.
 * Progress and stock are read live, while _level and _oldScore keep what was last shown, so that
 * the animation can compare the two.
 */
using System.Globalization;
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Garden.Picker;
using Fernhollow.Game.Garden.Storage;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Donations;

/// <summary>Takes the player's goods, or their gems, towards one of the buildings that are not finished.</summary>
public sealed partial class UIDonation : Screen<DonationPopupData>, ILessonScreen
{
    private const float BeforeCountingSeconds = 1, CountingSeconds = 1, AfterCountingSeconds = 1;

    private static readonly int[] s_steps = [5, 10, 50];

    private DataDonation _target = new();
    private DataDonationLevel _level = new();
    private (int Id, int? DropType) _product;
    /// <summary>
    /// Counted in units of the product, not in points; TakeAmount caps it at MaxAmount.
    /// </summary>
    private long _amount;
    /// <summary>
    /// The points when ShowLevel last ran. Collected may have moved on by the time the animation
    /// starts, so the starting point has to be kept here.
    /// </summary>
    private int _oldScore;

    /// <summary>Whether the player has any of the chosen product.</summary>
    public bool HasGoods => MaxAmount > 0;

    private int Collected => DonationManager.ProgressOf(_target).Amount;

    /// <summary>
    /// Points for a single unit. MaxAmount divides by it, so a product on offer must be worth more
    /// than zero.
    /// </summary>
    private int Score => ConfigManager.Config.Products[_product.Id].DonationPoints(_product.DropType);

    private StockView Stock => StockView.OfProduct(_product.Id, _product.DropType);

    /// <summary>The units that would fill the level, or all that the player has.</summary>
    private long MaxAmount => Math.Clamp(((long)_level.NeededScore - Collected + Score - 1) / Score, 0, Stock.Held.Amount);

    /// <summary>
    /// Looks one level past the one being filled, and goes along with each request that may finish
    /// the level.
    /// </summary>
    private bool HasFurtherLevel => DonationManager.NextLevelOf(_target, later: 1) is not null;

    private static ITutorialPart Lesson => TutorialManager.Instance.TutorialParts[TutorialStep.Donation];

    /// <summary>Takes the product that the player picked, and starts its amount from nothing.</summary>
    public void SetSelectedProduct(int productId, int? dropType)
    {
        // Must come first: Stock, Score and MaxAmount all read _product, so anything set earlier
        // would show the previous product.
        _product = (productId, dropType);
        var product = ConfigManager.Config.Products[productId];
        _productIcon.Show(Stock.Picture);
        (_stock.Text, _score.Text) = (CurrencyHelper.GetAmountFormated(Stock.Held.Amount), $"{Score}");
        _questHint.Show(OpenQuests.AmountWanted(productId, dropType));
        ProductButton.Plate = Plate.Of(OnlyImageButton.TileLook(product.GetBiomeColor(false)));
        PremiumPlantButton.SetEntry(product, OpenProductSelection);
        (ProductButton.Active, PremiumPlantButton.Active) = (!product.IsPremium, product.IsPremium);
        AmountButtons.GreyScale = !HasGoods;
        SetAmount(0);
    }

    /// <summary>Leaves only the choice of the product.</summary>
    public void OnTutorialActive() => Allow(product: true, amounts: false, rest: false);

    /// <summary>
    /// The product is barred here, so that it can't change while the lesson asks for its amount.
    /// </summary>
    public void OnTutorialSecondPart() => Allow(product: false, amounts: true, rest: false);

    public void OnTutorialComplete() => Allow(product: true, amounts: true, rest: true);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        ProductButton.Clicked.Add(OpenProductSelection);
        DonateButton.Clicked.Add(Donate);
        AlreadyCompletedButton.Clicked.Add(
            () => GameManager.SaveModule.DonationAlreadyComplete(_target.Id, _level.NeededScore, HasFurtherLevel));
        // Only the end of editing rewrites the field. While the player types, TakeAmount updates
        // the total and bar but leaves the text alone. With a maximum of 12, typing 999 counts as
        // 12 at once, yet the field reads 999 until editing ends.
        InputField.EditEnded.Add(typed => SetAmount(AmountOf(typed)));
        InputField.ValueChanged.Add(typed => TakeAmount(AmountOf(typed)));
        Array.ForEach(s_steps, step => AmountButtons.AddButton(() => IncreaseAmount(step), $"+{step}"));
        // MaxAmount is read at the click, not here. Added to an amount already chosen it may
        // overshoot, which TakeAmount cuts back.
        AmountButtons.AddButton(() => IncreaseAmount(MaxAmount), "AmountButtons_AddAll".Translate());

        var backend = GameManager.SaveModule;
        backend.OnDonate += HandleDonate;
        backend.OnDonateFail += _ => StopAwaiting();
        backend.OnCompleteDonateFail += _ => StopAwaiting();
        backend.OnCompleteDonate += _ => GameManager.GameStats.LoggingHandler.Log(
            1, _level.PriceHc, _level.CurrencyHc, LogAction.Donation, LogTarget.Complete, $"{_target.Feature}");
    }

    protected override void OnOpened()
    {
        // DonationManager removes finished buildings from DonationData, so a request to open one
        // closes the screen.
        if (!DonationManager.Instance.DonationData.TryGetValue(Data.Feature, out var target))
        {
            OnClickClose();
            return;
        }

        // Lifts the limits that a lesson may have left behind. It has to precede the start of the
        // lesson below, which sets its own.
        OnTutorialComplete();
        _target = target;
        _product = (Data.ProductId, Data.DropType);
        _targetIcon.Sprite = ConfigManager.Config.Icons[target.Icon].IconSprite;
        _featureHeader.Text = $"Donation_FeatureHeader_{target.Feature}".Translate();
        _featureText.Text = $"Donation_FeatureDescription_{target.Feature}".Translate();
        SetPrevNextButtons();
        ShowLevel();
        // The offers are active when the level is neither locked nor full; otherwise the lesson
        // would point at controls that can't be used.
        if (_offers.Active)
        {
            TutorialManager.Instance.TryToStartTutorialPart(TutorialStep.Donation);
        }
    }

    protected override void OnClosing() => ScreenLesson.Abandon(TutorialStep.Donation, this);

    protected override void OnHidden() => ScreenLesson.Abandon(TutorialStep.Donation, this);

    /// <summary>
    /// Empty, unreadable or overflowing text counts as 0. Group separators aren't accepted either,
    /// so "1,000" gives 0.
    /// </summary>
    private static long AmountOf(string typed) => long.TryParse(typed, CultureInfo.InvariantCulture, out var amount) ? amount : 0;

    private static void OpenProductSelection() => GameManager.OpenPopup<UIProductSelection>(
        new ProductSelectionPopupData { SelectionType = ProductSelectionType.Donate, ContentType = ContentType.OneLine });

    /// <summary>Shows the level that is being filled: too high for the player, full already, or open.</summary>
    private void ShowLevel()
    {
        // No level is left once the last one is filled, so the count-up after the final donation
        // ends by closing the screen.
        if (DonationManager.NextLevelOf(_target) is not { } level)
        {
            OnClickClose();
            return;
        }

        _level = level;
        _oldScore = Collected;
        // Undoes the lock from HandleDonate. DonateButton is missing here because TakeAmount sets
        // it by the amount.
        _dialog.Body.Interactable = DonateCompleteButton.Interactable = true;
        // The lock wins over a full level: a locked level shows its notice, a full one
        // AlreadyCompletedButton, and any other the offers.
        var isLocked = GameManager.User.Level < level.UnlockLevel;
        var isFull = Collected >= level.NeededScore;
        (_unlockLevel.Active, _unlockLevel.Text) = (isLocked, DonationManager.LevelReason(level.UnlockLevel));
        AlreadyCompletedButton.Active = isFull && !isLocked;
        _offers.Active = _choice.Interactable = !isLocked && !isFull;
        _choice.GreyScale = !_offers.Active;
        DonateCompleteButton.SetButton(DonateComplete, level.CurrencyHc, level.PriceHc, ButtonStyle.Gold);
        SetSelectedProduct(_product.Id, _product.DropType);
    }

    private void SetPrevNextButtons()
    {
        var targets = DonationManager.Instance.DonationData.Values;
        // Reversed, so that the nearest building comes first. Among A, B, C and D, standing at C,
        // the left arrow tries B and then A, and the right arrow D; there is no wrapping round.
        Offer(PrevButton, targets.TakeWhile(target => target != _target).Reverse());
        Offer(NextButton, targets.SkipWhile(target => target != _target).Skip(1));

        void Offer(Button button, IEnumerable<DataDonation> onward)
        {
            // Buildings that are locked only by the player's level are not skipped; ShowLevel
            // shows their lock.
            var next = onward.Where(DonationManager.IsReleased).FirstOrDefault(target => DonationManager.HasPrerequisite(target.Feature));
            button.Interactable = next is not null;
            button.Clicked.Set(
                next is null ? null : () => OnOpen(new DonationPopupData { Feature = next.Feature, ProductId = _product.Id }));
        }
    }

    private void SetAmount(long amount)
    {
        TakeAmount(amount);
        // Writes the capped amount back without raising ValueChanged, which would call TakeAmount
        // a second time.
        InputField.SetTextWithoutNotify($"{_amount}");
    }

    private void TakeAmount(long amount)
    {
        // MaxAmount rounds up, so the last unit may overfill the level. With 100 needed, 30
        // collected and 20 a unit, (70 + 19) / 20 gives 4 units, worth 80 points, if the stock
        // allows; the preview then reaches 1.1.
        _amount = Math.Min(amount, MaxAmount);
        DonateButton.Interactable = _amount > 0;
        _total.Text = CurrencyHelper.GetAmountFormated(_amount * Score);
        ShowCollected(Collected);
        _bar.Preview = (float)(Collected + _amount * Score) / _level.NeededScore;
    }

    private void ShowCollected(long points)
    {
        _bar.Value = (float)points / _level.NeededScore;
        _bar.Label.Text = CurrencyHelper.OutOf(points, _level.NeededScore);
    }

    private void IncreaseAmount(long step)
    {
        SetAmount(_amount + step);
        // The button for all adds 0 when MaxAmount is 0; then neither sparkles nor the lesson's
        // next step follow.
        if (step > 0)
        {
            _sparkles.Play();
            Lesson.NextStep();
        }
    }

    private void Donate()
    {
        if (_amount > 0)
        {
            PrepareToSend();
            GameManager.SaveModule.Donate(_target.Id, _amount, _product.Id, HasFurtherLevel, _product.DropType);
        }
    }

    private void DonateComplete()
    {
        PrepareToSend();
        GameManager.SaveModule.CompleteDonate(_target.Id, _level.Level, _level.CurrencyHc, _level.PriceHc, HasFurtherLevel);
    }

    /// <summary>
    /// Both ways to pay call this before their request, so the garden's data is refreshed and its
    /// field bulks are sent ahead of the donation.
    /// </summary>
    private void PrepareToSend()
    {
        AwaitAnswer(showOverlay: false);
        GardenManager.Instance.RefreshGardenData();
        SubModule_Garden.Instance.SendFieldBulks();
    }

    private void HandleDonate()
    {
        StopAwaiting();
        _stock.Text = CurrencyHelper.GetAmountFormated(Stock.Held.Amount);
        // Keeps the player from giving again during the count-up, while _level is still the old
        // one; ShowLevel frees the controls.
        _dialog.Body.Interactable = DonateButton.Interactable = DonateCompleteButton.Interactable = false;
        AmountButtons.GreyScale = true;
        StartRoutine(DonateAnimation());
    }

    private IEnumerator<Wait> DonateAnimation()
    {
        // A level that is done carries only its rest over; the bar shows it filling up, not running back to that.
        var from = _oldScore;
        // With 100 needed, 80 collected and 30 given, the level changes, so the bar runs from 80
        // to 100 and not to the 10 carried over.
        var to = DonationManager.NextLevelOf(_target) == _level ? Collected : _level.NeededScore;
        _sparkles.Play();
        yield return Wait.Seconds(BeforeCountingSeconds);
        for (var elapsed = 0f; elapsed < CountingSeconds + AfterCountingSeconds; elapsed += Time.Delta)
        {
            // The share stops at 1 after CountingSeconds, so the final figure stands still for
            // AfterCountingSeconds. Halfway from 80 to 100 it shows 90.
            ShowCollected((long)double.Lerp(from, to, Math.Min(elapsed / CountingSeconds, 1)));
            yield return Wait.Frame;
        }

        ShowLevel();
    }

    /// <summary>
    /// Leaves DonateButton out, since its state follows the amount.
    /// </summary>
    private void Allow(bool product, bool amounts, bool rest)
    {
        ProductButton.Enabled = PremiumPlantButton.Enabled = product;
        AmountButtons.Interactable = amounts;
        PrevButton.Enabled = NextButton.Enabled = DonateCompleteButton.Interactable = InputField.Interactable = rest;
    }
}
