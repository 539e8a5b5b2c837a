/*
 * Draws one row of the favour chain and can be refilled for another favour at any time. SetEntry
 * compares the favour with the running chain to tell whether it is done, current or still to come,
 * and AskOf turns its need into an Ask: a text, a picture and an action that sets up the button.
 * Only the current row runs that action. A click then ends in the collect callback, directly or
 * after a video, or leads to a purchase or the store; the row itself books nothing.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Premium.Payment;
using Fernhollow.Game.Services.Adverts;
using Fernhollow.Game.Trade.Store;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Dwarves;
using Fernhollow.Model.Dwarves.Config;
using Fernhollow.Model.Premium;
using Fernhollow.Model.Services;

namespace Fernhollow.Game.Dwarves.Favours;

/// <summary>One favour of the chain: what it gives, what it asks, and on the current one the button that does it.</summary>
public sealed class DwarfFavourEntry : Column
{
    /// <summary>
    /// Stands in the translated texts where the amount, or the time of a wait, is filled in.
    /// </summary>
    private const string Amount = "%%AMOUNT%%";

    private static readonly Plate s_open = Plate.Of(new PlateLook(Color.Rgb(0xdff895), 36) { Edge = Palette.Green.Bottom, EdgeWidth = 5 });
    private static readonly Plate s_done = Plate.Of(new PlateLook(Color.Rgb(0xcfb17f), 36) { Edge = Palette.Wood.Top, EdgeWidth = 5 });

    private readonly Label _text = new Label(GameSettings.Current.Landscape ? TextStyle.Body : TextStyle.Small).Left();
    private readonly Icon _picture = new(IconSize.Medium), _done = new(IconSize.Small, KitArt.Done);
    private readonly Icon _arrow = new(IconSize.Tiny, KitArt.Down);
    private readonly Particles _sparkles = new(Sparkles.Burst);
    private readonly ListRow _card = new();
    private readonly Action<DataDwarvenFavour> _collect;
    private readonly Action _closeHouse;

    /// <summary>
    /// Both callbacks belong to the owner of the row: collect receives the favour to be redeemed,
    /// and closeHouse runs before the store opens.
    /// </summary>
    public DwarfFavourEntry(Action<DataDwarvenFavour> collect, Action closeHouse)
    {
        _collect = collect;
        _closeHouse = closeHouse;
        StretchesAcross = true;
        this.With(_card.AtLeast(height: 200).With(_picture, _text.Grow(), CollectButton, _done, _sparkles.IgnoreLayout()), _arrow);
    }

    public DataDwarvenFavour? Favour { get; private set; }
    public CurrencyButton CollectButton { get; } = new CurrencyButton().Compact();

    private static FernConfigData Config => ConfigManager.Config;

    /// <param name="favour">Null hides the row.</param>
    /// <param name="running">Null while no chain runs.</param>
    public void SetEntry(DataDwarvenFavour? favour, DwarvenFavourResponseData? running)
    {
        // Kept for the button, whose handlers read it only when clicked.
        Favour = favour;
        Active = favour is not null;
        if (favour is null)
        {
            return;
        }

        var reward = favour.Reward();
        // Without a running chain the comparison with null is false, here and for the done mark,
        // so the row is neither current nor done.
        var isCurrent = running?.CurrentId == favour.Id;
        // Only the current favour gets the cooldown; a later one that asks for a wait shows its
        // full hours instead.
        var ask = favour.Need() is { } need ? AskOf(favour, need, isCurrent ? running?.Cooldown : null) : null;
        // Relies on ids that rise along the chain: with 5 as the current id, 4 is done, 5 has the
        // button and 6 is still to come.
        _done.Active = running?.CurrentId > favour.Id;
        _arrow.Active = Config.FavourAfter(favour) is not null;
        _card.Plate = _done.Active ? s_done : s_open;
        // The reward's picture goes first, unless the need hides it; a favour without a reward
        // shows what it asks for.
        _picture.Sprite = reward is { } given && ask is not { HidesReward: true } ? RewardData.Of(given).RewardSprite : ask?.Picture;
        // A missing reward or need leaves a null, which OfType drops, so no stray line break is
        // written.
        string?[] lines = [reward is { } gift ? $"<b>{Describe(gift)}</b>" : null, ask?.Text];
        _text.Text = string.Join("<br>", lines.OfType<string>());
        // Must come before ShowButton, which may hide the button again while the need is not met.
        CollectButton.Active = isCurrent;
        if (isCurrent && ask is not null)
        {
            ask.ShowButton();
        }
        else if (isCurrent)
        {
            Caption("free", Collect);
        }
    }

    public void CollectAnimation()
    {
        // The row itself has no room to grow in its list.
        _picture.Punch(0.25f, 0.5f);
        _sparkles.Play();
        SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
    }

    /// <summary>
    /// Null when no such offer is found; the need then keeps its plain text and picture, as AskOf
    /// matches the offer case only with an offer at hand.
    /// </summary>
    private static PremiumOffer? OfferOf(DataDwarvenFavour favour) => SubModule_Premium.Instance.GetOffer(favour.NeededOffer);

    private static string Goods(int id, int amount) => $"{CurrencyHelper.GetAmountFormated(amount)} {CurrencyHelper.SpriteTag(id)}";

    /// <summary>
    /// Currencies and products are written as a formatted amount with their icon, other rewards as
    /// the bare number.
    /// </summary>
    private static string Describe(RewardItem reward) => $"dwarffavour_get_{reward.Type}".Translate()
        .Replace(Amount, reward.Type is RewardType.Currency or RewardType.Product ? Goods(reward.Id, reward.Amount) : $"{reward.Amount}")
        .Replace("{NAME}", Owners.All.LookOf(reward.Type).Name(reward.Id));

    /// <summary>
    /// Has three states: a wait not yet begun shows its full hours, a running one the time left,
    /// and one whose end has passed the finished text.
    /// </summary>
    private static string TextOfWait(string text, int hours, DateTime? end) =>
        end is null ? text.Replace(Amount, $"{hours}{"short_hours".Translate()}")
        : UIDwarvenFavourHouse.SecondsUntil(end) is > 0 and var seconds
            ? text.Replace(Amount, TimeHelper.GetTimeString(TimeType.DHMS, seconds))
        : "research_complete_finished".Translate();

    /// <param name="favour">The favour.</param>
    /// <param name="need">What it asks for.</param>
    /// <param name="waitEnds">When the wait that is asked for ends, if it has begun.</param>
    private Ask AskOf(DataDwarvenFavour favour, NeedItem need, DateTime? waitEnds)
    {
        // A favour that gives something is worded as a swap, one that only asks as a gift.
        var isSwap = favour.Reward() is not null;
        var text = $"{(isSwap ? "dwarffavour_swap" : "dwarffavour_give")}_{need.Type}".Translate();
        // At least one must be held even where the amount is 0, or such a need would count as met
        // by a player who has nothing.
        var isMet = Owners.All.Held(need) >= Math.Max(need.Amount, 1);
        // The default that the cases below copy and change: the button shows only once the need is
        // met. The answer is fixed here, so the row needs SetEntry again when the player's
        // holdings change.
        var ask = new Ask(text, NeededData.Of(need).NeededSprite, () => CollectIf(isMet, "okay"));
        // The button actions are only stored here, not run, because rows that are not current also
        // come through for their text and picture. A currency shows its price and a video its
        // button whether or not the need is met.
        return need.Type switch
        {
            NeededType.Currency => ask with
            {
                Text = text.Replace(Amount, Goods(need.Id, need.Amount)),
                ShowButton = () => CollectButton.SetButton(Collect, need.Id, need.Amount),
            },
            NeededType.Product => ask with
            {
                Text = text.Replace(Amount, Goods(need.Id, need.Amount)),
                ShowButton = () => CollectIf(isMet, isSwap ? "submit" : "okay"),
            },
            NeededType.PremiumPlantLicense => ask with
            {
                Text = $"{text} {CurrencyHelper.SpriteTag(need.Id)}",
                HidesReward = true,
                ShowButton = isMet ? ask.ShowButton : () => Caption("button_goto_store", GoToStore),
            },
            NeededType.Offer when OfferOf(favour) is { } offer => ask with
            {
                Text = $"{text}: {offer.TranslatedName}",
                Picture = offer.IconSprite,
                HidesReward = true,
                ShowButton = isMet ? ask.ShowButton : () => Sell(offer),
            },
            NeededType.VideoAd => ask with { HidesReward = true, ShowButton = () => Caption("watch", WatchVideo) },
            NeededType.Level => ask with { Text = $"{text} {need.Amount}" },
            NeededType.WaitTime => ask with { Text = TextOfWait(text, need.Amount, waitEnds) },
            _ => ask,
        };
    }

    private void Collect() => _collect(Favour!);

    /// <summary>
    /// While the need is not met the button is hidden, not greyed out.
    /// </summary>
    private void CollectIf(bool isMet, string key)
    {
        Caption(key, Collect);
        CollectButton.Active = isMet;
    }

    /// <summary>
    /// The price shown and the purchase in Buy must name the same tier, here the first one.
    /// </summary>
    private void Sell(PremiumOffer offer)
    {
        var price = offer.PriceOf(offer.FirstTier);
        CollectButton.SetButton(() => Buy(offer, price.Currency), price.Currency, price.Due);
    }

    private void Caption(string key, Action action)
    {
        // The one button serves every favour that the row shows, so the icon left by an earlier
        // price has to be hidden.
        CollectButton.Text = key.Translate();
        CollectButton.CurrencyIcon.Active = false;
        CollectButton.SetButton(ButtonStyle.Green, action);
    }

    /// <summary>
    /// A click is dropped silently while a purchase runs or the overview is still pending.
    /// </summary>
    private static void Buy(PremiumOffer offer, int currency)
    {
        // Until the overview has told of the purchase, the button still offers it.
        if (!SubModule_Premium.Instance.IsBuying && !GameManager.SaveModule.IsPending(ApiCalls_DwarvenFavour.GetOverview))
        {
            PaymentManager.Instance.BuyPremiumOffer(offer.Id, currency, offer.FirstTier);
        }
    }

    private void GoToStore()
    {
        _closeHouse();
        UIStore.Open();
    }

    private void WatchVideo()
    {
        // The row may show another favour by the end of the video.
        var favour = Favour!;
        // Locks the row for the length of the video; it stays locked until one of the two
        // callbacks runs.
        Interactable = false;
        Action unlock = () => Interactable = true;
        // The first callback unlocks the row and then collects, in that order; the second only
        // unlocks it, so the favour stays open.
        AdManager.Instance.AdButtonClicked(unlock + (() => _collect(favour)), unlock, new VideoAdData(VideoAdType.dwarvenFavour));
    }

    /// <summary>What the row tells of a need, and how it sets up the button.</summary>
    /// <param name="HidesReward">Whether the need's picture takes the place of the reward's, which the text names.</param>
    private sealed record Ask(string Text, Sprite? Picture, Action ShowButton, bool HidesReward = false);
}
