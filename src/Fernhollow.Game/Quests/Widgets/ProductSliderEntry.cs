/*
 * Renders one quest target as a clickable row. SetEntry fills it from the need, the amount held
 * and the quest's state: it takes the look of the need's type, lets ShowPicture choose between the
 * icon and the premium plant, and sets the bar, the hint and the click's destination. FitAmong
 * then sizes the parts by how many targets share the list. It has to run after SetEntry, since its
 * spacing depends on whether the hint is active.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Pages;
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
    private readonly WantedHint _wanted = new();
    private readonly Section _facts = new();

    public ProductSliderEntry() : base(Axis.Horizontal) => this.With(
        _icon.With(_dropType),
        _premiumPlant,
        _facts.With(new Row { Spacing = Gap.Small, Children = [_name.Grow(), _marker] }, _bar, _wanted));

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
        (_facts.Spacing, _bar.Height) = targets == 1 ? (Gap.Medium, 1.4f * BarHeight) : (_wanted.Active ? 0 : Gap.Tiny, BarHeight);
    }

    public void SetEntry(NeedItem need, long held, QuestState state)
    {
        var look = Owners.All.LookOf(need.Type);
        ShowPicture(need, look);
        _name.Text = look.Name(need.Id);
        _name.Active = _name.Text.Length > 0;
        _marker.Active = look.IsStored;
        _marker.Text = $"{"Quest_SliderMarker".Translate()}: {CurrencyHelper.GetAmountFormated(held)}";

        // A finished quest counts as full whatever is held now; otherwise the amount is capped at
        // the need, so 15 held of 10 reads as 10 of 10.
        var amount = state == QuestState.Finished ? need.Amount : Math.Min(held, need.Amount);
        _bar.Show(amount, need.Amount);
        // Any progress is lifted to at least a tenth of the bar, so 1 of 500 can still be seen,
        // while 0 stays empty.
        _bar.Value = amount == 0 ? 0 : Math.Max(_bar.Value, LeastFill);
        _bar.Label.Text = CurrencyHelper.OutOf(amount, need.Amount);
        // The hint needs an active quest with this target met, and open quests that together want
        // more than is held: 12 held, 10 needed here and 20 wanted in all shows 20. Otherwise the
        // 0 hides it.
        _wanted.Show(state == QuestState.Active && held >= need.Amount && OpenQuests.AmountWanted(need) is var all && all > held ? all : 0);
        Clicked.Set(look.Way(need));
    }

    // What comes from a product is the badge on that product's picture.
    private void ShowPicture(NeedItem need, NeedLook look)
    {
        var (picture, source) = (look.Picture(need), look.Source?.Invoke(need));
        // Only a target without a source can show the premium plant, as the badge belongs to the
        // icon.
        var premium = source is null && look.Plant(need) is { IsPremium: true } plant ? plant : null;
        _icon.Active = premium is null;
        _premiumPlant.Active = premium is not null;
        if (premium is not null)
        {
            _premiumPlant.Tile.SetEntry(premium, buttonAction: null);
            return;
        }

        _icon.Sprite = source ?? picture ?? SpriteService.DefaultSprite;
        _dropType.Sprite = source is null ? null : picture;
        _dropType.Active = _dropType.Sprite is not null;
    }
}
