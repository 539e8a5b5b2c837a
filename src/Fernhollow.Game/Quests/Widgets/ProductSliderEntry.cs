using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Quests;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>One target of a quest: its picture and a bar of how much the player has. A click leads to where more is to be had.</summary>
public sealed class ProductSliderEntry : CardButton
{
    private const float LeastFill = 0.1f, BarHeight = 64, BadgeShare = 0.4f;

    private readonly Icon _icon = new(IconSize.Medium);
    private readonly PremiumPlantPicture _premiumPlant = new() { BlocksHits = false };
    private readonly Image _dropType = new Image().At(Anchor.BottomRight);
    private readonly Label _name = new Label(TextStyle.Strong).Left().OneLine();
    private readonly Label _marker = new Label(TextStyle.Hint).Right().OneLine();
    private readonly ProgressBar _bar = new(BarHeight);
    private readonly Section _facts = new();

    public ProductSliderEntry() : base(Axis.Horizontal) => this.With(
        _icon.With(_dropType),
        _premiumPlant,
        _facts.With(new Row { Spacing = Gap.Small, Children = [_name.Grow(), _marker] }, _bar));

    public Node Picture => _icon.Active ? _icon : _premiumPlant;

    /// <summary>The fewer targets share the list, the larger each one is.</summary>
    public void FitAmong(int targets)
    {
        var side = (targets, GameSettings.Current.Landscape) switch
        {
            (1, true) => 440,
            (1, false) or (2, true) => 236,
            _ => (float)IconSize.Medium,
        };
        _icon.Sized(side);
        _dropType.Sized(BadgeShare * side);
        _premiumPlant.Side = side;
        (_facts.Spacing, _bar.Height) = targets == 1 ? (Gap.Medium, 1.4f * BarHeight) : (Gap.Tiny, BarHeight);
    }

    public void SetEntry(NeedItem need, long held, QuestState state)
    {
        ShowPicture(need);
        _name.Text = NameOf(need);
        _name.Active = _name.Text.Length > 0;
        _marker.Active = need.Type is NeededType.Product or NeededType.Drops or NeededType.Herb or NeededType.Medicine;
        _marker.Text = $"{"Quest_SliderMarker".Translate()}: {CurrencyHelper.GetAmountFormated(held)}";

        var amount = state == QuestState.Finished ? need.Amount : Math.Min(held, need.Amount);
        _bar.Show(amount, need.Amount);
        _bar.Value = amount == 0 ? 0 : Math.Max(_bar.Value, LeastFill);
        _bar.Label.Text = $"{CurrencyHelper.GetAmountFormated(amount)} / {CurrencyHelper.GetAmountFormated(need.Amount)}";
        Clicked.Set(QuestShortcuts.To(need));
    }

    private void ShowPicture(NeedItem need)
    {
        var product = need.Type == NeededType.Product ? ConfigManager.Config.Products[need.Id] : null;
        _icon.Active = product is not { IsPremium: true };
        _premiumPlant.Active = product is { IsPremium: true };
        if (product is { IsPremium: true })
        {
            _premiumPlant.Tile.SetEntry(product, buttonAction: null);
            return;
        }

        _icon.Sprite = PictureOf(need) ?? SpriteService.DefaultSprite;
        _dropType.Sprite = need.DropType is { } type ? ConfigManager.Config.GetDropTypeById(type)?.IconSprite : null;
        _dropType.Active = _dropType.Sprite is not null;
    }

    // A drop shows its product, with the kind of drop as a badge.
    private static Sprite? PictureOf(NeedItem need) =>
        need.Type == NeededType.Drops ? ConfigManager.Config.Products[need.Id].ProductIcon : NeededData.Of(need).NeededSprite;

    private static string NameOf(NeedItem need) => need.Type switch
    {
        NeededType.Product or NeededType.Drops or NeededType.MonsterPlant or NeededType.Honey or NeededType.Production =>
            ConfigManager.Config.Products[need.Id].TranslatedName,
        NeededType.Currency => $"CurrencyName_{need.Id}".Translate(),
        NeededType.AnimalProduct => ConfigManager.Config.Animals[need.Id].Name.Translate(),
        NeededType.Herb => ConfigManager.Config.Herbs[need.Id].TranslatedName,
        NeededType.Medicine => ConfigManager.Config.Medicine[need.Id].TranslatedName,
        NeededType.SingingDwarf => ConfigManager.Config.Dwarfs[need.Id].TranslatedName,
        NeededType.Bee => ConfigManager.Config.Bees[need.Id].TranslatedName,
        NeededType.Snail => ConfigManager.Config.Snails[need.Id].TranslatedName,
        NeededType.RaceTrackLevel => ConfigManager.Config.RaceTracks[need.Id].TranslatedName,
        NeededType.Customer => "Quest_CustomersServed".Translate(),
        _ => "",
    };
}
