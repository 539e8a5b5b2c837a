/*
 * Gives walkers a button and a reaction to it. The base class handles the click: it switches the
 * button off, plays the gesture, then calls OnButtonClick, where each kind pays coins, opens its
 * offer or shows its contest. Coin dwarfs also keep the day's count in SubModule_Garden, raising
 * it in Spawn and lowering it in DestroyMe if nobody clicked them.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Backend;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Premium.Triggers;
using Fernhollow.Game.Services.Tracking;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Park.Config;
using Fernhollow.Model.Premium;

namespace Fernhollow.Game.Dwarves.Wanderers;

/// <summary>A walker who answers one click: he stops, waves, and hurries on.</summary>
public abstract class WanderingDwarf : CharacterAnimation
{
    /// <summary>
    /// Popups open 0.933 seconds after the click, which is 0.2 seconds after the gesture has ended.
    /// </summary>
    protected const float ActionSeconds = 0.733f, PopupSeconds = ActionSeconds + 0.2f;

    private const int AnimationRow = 1006;
    private const float Stature = 1.3f;

    /// <summary>
    /// Button already exists here, because C# runs property initializers before any constructor
    /// body.
    /// </summary>
    protected WanderingDwarf() : base("Wanderer", WalkerScale.Usual, Stature) => Add(Button.Fill()).Clicked.Add(() =>
    {
        var looks = Config.Animations[AnimationRow];
        // Switched off before the reaction, so that a second click cannot pay or open anything
        // again.
        Button.Active = false;
        Pause(looks.Use, ActionSeconds, looks.WalkPremium);
        OnButtonClick();
    });

    public Button Button { get; } = new Button().Named("Wanderer");

    protected static FernConfigData Config => ConfigManager.Config;

    protected abstract void OnButtonClick();
}

/// <summary>Brings a few coins. He counts towards the day's limit from when he sets out, unless he leaves uncollected.</summary>
public sealed class RandomDwarf : WanderingDwarf
{
    private const float TextSeconds = 0.433f;
    private const int TextSize = 80;

    /// <summary>
    /// Set by the click and read in DestroyMe, where it decides whether the place in the day's
    /// count is kept.
    /// </summary>
    private bool _collected;

    public override void Spawn(float spawnPosition, float targetPosition, string skinName, string walkAnimationName)
    {
        // Counted at the start rather than at the click, so the manager's limit check already sees
        // him when it considers the next dwarf.
        SubModule_Garden.Instance.IncreaseMinigameCollected();
        base.Spawn(spawnPosition, targetPosition, skinName, walkAnimationName);
    }

    public override void DestroyMe()
    {
        // With a count of 3, a clicked dwarf leaves it at 3; one who walks off unclicked brings it
        // to 2, which makes room for another.
        if (!_collected)
        {
            SubModule_Garden.Instance.DecreaseMinigameCollected();
        }

        base.DestroyMe();
    }

    protected override void OnButtonClick()
    {
        _collected = true;
        var currency = Config.MiniGameCurrency;
        var amount = Config.MiniGameCurrencyAmount;
        // The coins are booked at once, without waiting for the server. MinigameCollect only
        // reports the catch, and a failure there raises a critical error instead of taking the
        // coins back.
        GameManager.SaveModule.SubModulePlayer.AddCurrency(currency, amount);
        SubModule_Garden.Instance.MinigameCollect();
        SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
        After(TextSeconds, () =>
            FlyingTextService.Instance.SpawnFlyingText(
                $"+ {CurrencyHelper.GetAmountFormated(amount)}", this, TextSize, Config.Currencies[currency].CurrencySprite));
    }
}

/// <summary>Carries the sign of a discount, and opens its offer.</summary>
public sealed class RandomPremiumDwarf(PremiumOffer offer) : WanderingDwarf
{
    /// <summary>The discounts that have a sign of their own.</summary>
    public static IReadOnlyList<int> Signs { get; } = [10, 15, 20, 25, 50];

    /// <summary>
    /// The offer's own discount wins unless it is null or 0; then only the first value of the first
    /// entry in Discounts counts. A Discount of 0 with a first entry of 20 gives 20, and no entry
    /// gives 0, for which the manager sends no dwarf.
    /// </summary>
    public static int DiscountOf(PremiumOffer offer) =>
        offer.Discount is { } discount and not 0 ? discount : offer.Discounts.Values.FirstOrDefault()?.Values.FirstOrDefault() ?? 0;

    public override void Spawn(float spawnPosition, float targetPosition, string skinName, string walkAnimationName)
    {
        var discount = DiscountOf(offer);
        // A discount of 15 gives the skin "_SpecialOffer-15"; 30 is not in Signs, so he keeps the
        // skin he was given.
        base.Spawn(spawnPosition, targetPosition, Signs.Contains(discount) ? $"_SpecialOffer-{discount}" : skinName, walkAnimationName);
        Note("Show");
    }

    protected override void OnButtonClick()
    {
        Note("Open");
        After(PopupSeconds, () => GameManager.OpenPopup<UIDwarfPremiumOfferTrigger>(new DwarfOfferPopupData(offer)));
    }

    private void Note(string step) =>
        GameManager.GameStats.LoggingHandler.Log(1, 0, 0, LogAction.PremiumDwarf, step, $"{DiscountOf(offer)}");
}

/// <summary>Tells of the running cashback contest.</summary>
public sealed class RandomCashbackDwarf(DataParkContest contest) : WanderingDwarf
{
    /// <summary>
    /// Shows the contest that was active when the dwarf was made; it is not looked up again at the
    /// click.
    /// </summary>
    protected override void OnButtonClick() =>
        After(PopupSeconds, () => GameManager.OpenPopup<UIContestNews>(new ContestNewsPopUpData { Contest = contest }));
}
