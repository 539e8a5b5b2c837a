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

    /// <summary>The needs that are shown in place of the reward, which the text names.</summary>
    private static readonly NeededType[] s_shown = [NeededType.PremiumPlantLicense, NeededType.Offer, NeededType.VideoAd];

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

        var need = favour.Need();
        var reward = favour.Reward();
        var isCurrent = running?.CurrentId == favour.Id;
        _done.Active = running?.CurrentId > favour.Id;
        _arrow.Active = Config.FavourAfter(favour) is not null;
        _card.Plate = _done.Active ? s_done : s_open;
        _picture.Sprite = need is { } asked && (reward is null || s_shown.Contains(asked.Type)) ? PictureOf(favour, asked)
            : reward is { } given ? RewardData.Of(given).RewardSprite
            : null;
        _text.Text = (reward, need) switch
        {
            ({ } get, { } swap) => $"<b>{Describe(get)}</b><br>{Fill($"dwarffavour_swap_{swap.Type}", favour, isCurrent ? running : null)}",
            (null, { } give) => Fill($"dwarffavour_give_{give.Type}", favour, isCurrent ? running : null),
            ({ } get, null) => $"<b>{Describe(get)}</b>",
            _ => "",
        };

        CollectButton.Active = isCurrent;
        if (isCurrent)
        {
            ShowButton(favour, need);
        }
    }

    public void CollectAnimation()
    {
        // The row itself has no room to grow in its list.
        _picture.Punch(0.25f, 0.5f);
        _sparkles.Play();
        SoundManager.Instance.PlayNormalSound(SoundName.ReceiveItem);
    }

    private static PremiumOffer? OfferOf(DataDwarvenFavour favour) => SubModule_Premium.Instance.GetOffer(favour.NeededOffer);

    private static Sprite? PictureOf(DataDwarvenFavour favour, NeedItem need) =>
        OfferOf(favour)?.IconSprite ?? NeededData.Of(need).NeededSprite;

    private static string Goods(int id, int amount) => $"{CurrencyHelper.GetAmountFormated(amount)} {CurrencyHelper.SpriteTag(id)}";

    private static string Describe(RewardItem reward) => $"dwarffavour_get_{reward.Type}".Translate()
        .Replace(Amount, reward.Type is RewardType.Currency or RewardType.Product ? Goods(reward.Id, reward.Amount) : $"{reward.Amount}")
        .Replace("{NAME}", Owners.All.LookOf(reward.Type).Name(reward.Id));

    /// <param name="current">The state of the chain, if this is the favour to do now.</param>
    private static string Fill(string key, DataDwarvenFavour favour, DwarvenFavourResponseData? current) => favour.Need() switch
    {
        { Type: NeededType.Product or NeededType.Currency } need => key.Translate().Replace(Amount, Goods(need.Id, need.Amount)),
        { Type: NeededType.PremiumPlantLicense } need => $"{key.Translate()} {CurrencyHelper.SpriteTag(need.Id)}",
        { Type: NeededType.Offer } => $"{key.Translate()}: {OfferOf(favour)?.TranslatedName}",
        { Type: NeededType.Level } need => $"{key.Translate()} {need.Amount}",
        { Type: NeededType.WaitTime } when current?.Cooldown is { } end => UIDwarvenFavourHouse.SecondsUntil(end) is > 0 and var seconds
            ? key.Translate().Replace(Amount, TimeHelper.GetTimeString(TimeType.DHMS, seconds))
            : "research_complete_finished".Translate(),
        { Type: NeededType.WaitTime } need => key.Translate().Replace(Amount, $"{need.Amount}{"short_hours".Translate()}"),
        _ => key.Translate(),
    };

    private void ShowButton(DataDwarvenFavour favour, NeedItem? need)
    {
        var isMet = need is not { } asked || Owners.All.Held(asked) >= Math.Max(asked.Amount, 1);
        switch (need?.Type)
        {
            case NeededType.Currency:
                CollectButton.SetButton(Collect, need.Value.Id, need.Value.Amount);
                break;
            case NeededType.VideoAd:
                Caption("watch", () => WatchVideo(Collect));
                break;
            case NeededType.PremiumPlantLicense when !isMet:
                Caption("button_goto_store", GoToStore);
                break;
            case NeededType.Offer when !isMet && OfferOf(favour) is { } offer:
                var price = offer.PriceOf(offer.FirstTier);
                CollectButton.SetButton(() => Buy(offer, price.Currency), price.Currency, price.Due);
                break;
            default:
                var isSwap = need?.Type == NeededType.Product && favour.Reward() is not null;
                Caption(need is null ? "free" : isSwap ? "submit" : "okay", Collect);
                CollectButton.Active = isMet;
                break;
        }

        void Collect() => _collect(favour);
    }

    private void Caption(string key, Action action)
    {
        CollectButton.Text = key.Translate();
        CollectButton.CurrencyIcon.Active = false;
        CollectButton.SetButton(ButtonStyle.Green, action);
    }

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

    private void WatchVideo(Action watched)
    {
        Interactable = false;
        Action unlock = () => Interactable = true;
        AdManager.Instance.AdButtonClicked(unlock + watched, unlock, new VideoAdData(VideoAdType.dwarvenFavour));
    }
}
