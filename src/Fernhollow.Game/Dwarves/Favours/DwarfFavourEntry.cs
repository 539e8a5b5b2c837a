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
        Favour = favour;
        Active = favour is not null;
        if (favour is null)
        {
            return;
        }

        var isCurrent = running?.CurrentId == favour.Id;
        _done.Active = running?.CurrentId > favour.Id;
        _arrow.Active = Config.FavourAfter(favour) is not null;
        _card.Plate = _done.Active ? s_done : s_open;

        var (need, reward) = (favour.Need(), favour.Reward());
        var ask = need is { } asked ? AskFor(favour, asked, isCurrent ? running!.Cooldown : null) : new Ask("", () => Offer("free", Collect));
        _text.Text = reward is { } given ? $"<b>{Describe(given)}</b>{(need is null ? "" : "<br>")}{ask.Text}" : ask.Text;
        _picture.Sprite = ask.Picture
            ?? (reward is { } gift ? RewardData.Of(gift).RewardSprite : need is { } only ? NeededData.Of(only).NeededSprite : null);

        CollectButton.Active = isCurrent;
        if (isCurrent)
        {
            ask.ShowButton();
        }
    }

    public void CollectAnimation()
    {
        // The row itself has no room to grow in its list.
        _picture.Punch(0.25f, 0.5f);
        _sparkles.Play();
        SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
    }

    private static string Goods(int id, int amount) => $"{CurrencyHelper.GetAmountFormated(amount)} {CurrencyHelper.SpriteTag(id)}";

    private static string Describe(RewardItem reward) => $"dwarffavour_get_{reward.Type}".Translate()
        .Replace(Amount, reward.Type is RewardType.Currency or RewardType.Product ? Goods(reward.Id, reward.Amount) : $"{reward.Amount}")
        .Replace("{NAME}", reward.Type switch
        {
            RewardType.Dwarf => Config.Dwarfs[reward.Id].TranslatedName,
            RewardType.Snail => Config.Snails[reward.Id].TranslatedName,
            RewardType.Bee => Config.Bees[reward.Id].TranslatedName,
            _ => "",
        });

    /// <param name="waitEnd">When the wait is over, if this is the favour to do now.</param>
    private Ask AskFor(DataDwarvenFavour favour, NeedItem need, DateTime? waitEnd)
    {
        var isSwap = favour.Reward() is not null;
        var isMet = Owners.All.Held(need) >= Math.Max(need.Amount, 1);
        var text = $"dwarffavour_{(isSwap ? "swap" : "give")}_{need.Type}".Translate();
        return need.Type switch
        {
            NeededType.Product => new(text.Replace(Amount, Goods(need.Id, need.Amount)), () => Submit(isSwap ? "submit" : "okay")),
            NeededType.Currency =>
                new(text.Replace(Amount, Goods(need.Id, need.Amount)), () => CollectButton.SetButton(Collect, need.Id, need.Amount)),
            NeededType.Level => new($"{text} {need.Amount}", () => Submit()),
            NeededType.WaitTime when waitEnd is null => new(text.Replace(Amount, $"{need.Amount}{"short_hours".Translate()}"), () => Submit()),
            NeededType.WaitTime when UIDwarvenFavourHouse.SecondsUntil(waitEnd) is > 0 and var seconds =>
                new(text.Replace(Amount, TimeHelper.GetTimeString(TimeType.DHMS, seconds)), () => Submit()),
            NeededType.WaitTime => new("research_complete_finished".Translate(), () => Submit()),
            NeededType.VideoAd => new(text, () => Offer("watch", WatchVideo), NeededData.Of(need).NeededSprite),
            NeededType.PremiumPlantLicense => new(
                $"{text} {CurrencyHelper.SpriteTag(need.Id)}",
                isMet ? () => Submit() : () => Offer("button_goto_store", GoToStore),
                NeededData.Of(need).NeededSprite),
            NeededType.Offer when SubModule_Premium.Instance.GetOffer(favour.NeededOffer) is { } offer =>
                new($"{text}: {offer.TranslatedName}", isMet ? () => Submit() : () => Sell(offer), offer.IconSprite),
            _ => new(text, () => Submit()),
        };

        void Submit(string caption = "okay")
        {
            Offer(caption, Collect);
            CollectButton.Active = isMet;
        }
    }

    private void Offer(string caption, Action action)
    {
        CollectButton.Text = caption.Translate();
        CollectButton.CurrencyIcon.Active = false;
        CollectButton.SetButton(ButtonStyle.Green, action);
    }

    private void Sell(PremiumOffer offer)
    {
        var price = offer.PriceOf(offer.FirstTier);
        CollectButton.SetButton(Buy, price.Currency, price.Due);

        void Buy()
        {
            // Until the overview has told of the purchase, the button still offers it.
            if (!SubModule_Premium.Instance.IsBuying && !GameManager.SaveModule.IsPending(ApiCalls_DwarvenFavour.GetOverview))
            {
                PaymentManager.Instance.BuyPremiumOffer(offer.Id, price.Currency, offer.FirstTier);
            }
        }
    }

    private void Collect() => _collect(Favour!);

    private void GoToStore()
    {
        _closeHouse();
        UIStore.Open();
    }

    private void WatchVideo()
    {
        var favour = Favour!;
        Interactable = false;
        Action unlock = () => Interactable = true;
        AdManager.Instance.AdButtonClicked(unlock + (() => _collect(favour)), unlock, new VideoAdData(VideoAdType.dwarvenFavour));
    }

    /// <summary>What a row tells of a need.</summary>
    /// <param name="ShowButton">Shows the button that meets it.</param>
    /// <param name="Picture">Stands in place of the reward's, which the text names.</param>
    private sealed record Ask(string Text, Action ShowButton, Sprite? Picture = null);
}
