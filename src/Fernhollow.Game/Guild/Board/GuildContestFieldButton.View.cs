/*
 * Draws one contest field from its configuration and latest data. SetView derives the state anew,
 * remembers it in _shown, and from it sets the plate, the visible parts, the texts and the arrows.
 * Product, money and drop fields show a need with a fill bar, while booster fields show a helper
 * or its silhouette. It runs on new data, after each booked move, and every tick of a cooldown, so
 * it must set every part both ways rather than only switch things on.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Rewards;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Board;

public sealed partial class GuildContestFieldButton
{
    /// <summary>
    /// LeastShown is the smallest fill the bar displays, as a fraction of its length.
    /// </summary>
    private const float LeastShown = 0.13f, PictureSide = 150;

    private readonly NeedPicture _need = new(PictureSide);
    private readonly Image _figure = new Image(null).Sized(PictureSide);
    private readonly Icon _plus = new Icon(IconSize.Tiny, KitArt.Plus).At(Anchor.BottomRight, Anchor.Center, y: Gap.Small);
    private readonly Icon _lock = new Icon(IconSize.Small, KitArt.Lock);
    private readonly IconAmount _cost = new(CurrencyIds.Premium, TextStyle.Strong, IconSize.Tiny);
    private readonly ProgressBar _fillbar = new(52);
    private readonly Label _headline = new Label(TextStyle.Strong).OneLine(), _note = new Label(TextStyle.Small).OneLine().Literal();

    private void Build(Vector2 size)
    {
        (Content.Padding, Content.Spacing) = (new Insets(Gap.Tiny, Gap.Small), 0);
        _fillbar.Label.Fill(new Insets(Gap.Tiny, 0));
        this.Sized(size.X, size.Y).With(_need, _figure.With(_plus), _lock, _cost, _fillbar, _headline, _note);
    }

    /// <summary>
    /// A booster's headline gives the gain over the normal value: a BoostValue of 1.25 becomes 125
    /// - 100, shown as 25%. Headline and note are hidden when empty, so that they take no room.
    /// </summary>
    private void SetView()
    {
        // CountDown reads _shown to decide whether to redraw, so it has to match what is drawn
        // here.
        _shown = FieldState;
        var isBooster = _config.IsBooster();
        var booster = _data.Booster;
        var isShut = _shown is ContestFieldState.Locked or ContestFieldState.HCLocked;
        // Shut and cooling fields share the locked plate whatever their type; only the others are
        // told apart by type.
        Plate = isShut || _shown == ContestFieldState.Cooldown ? Ui.Kit.Plate.CardLocked : _config.FieldType switch
        {
            GuildContestFieldType.Product => Ui.Kit.Plate.CardSelected,
            GuildContestFieldType.Money => Ui.Kit.Plate.CardSpecial,
            GuildContestFieldType.Drops => Ui.Kit.Plate.Card,
            _ => Ui.Kit.Plate.CardPremium,
        };
        // HCLocked stays clickable although it looks locked, since the click offers to buy the
        // field.
        Interactable = _shown is not (ContestFieldState.Locked or ContestFieldState.Cooldown);
        _need.Active = !isBooster;
        _need.Alpha = isShut ? 0.45f : 1;
        _figure.Active = isBooster;
        (_lock.Active, _cost.Active) = (_shown == ContestFieldState.Locked, _shown == ContestFieldState.HCLocked);
        (_plus.Active, _fillbar.Active) = (_shown == ContestFieldState.FreeBooster, _shown == ContestFieldState.Free);
        _cost.Label.Text = $"{_price}";
        _fillbar.Label.Text = $"{CurrencyHelper.GetAmountFormated(_data.Progress)}/{CurrencyHelper.GetAmountFormated(_config.MaxAmount)}";
        if (isBooster)
        {
            // The helper's own outfit is shown once one stands here, otherwise the silhouette of
            // the kind that fits.
            _figure.Sprite = booster is null ? Helpers.Silhouette : Helpers.OutfitOf(booster.ContentId).Portrait;
        }
        else
        {
            _need.Show(NeededData.Of(_config.Need(_config.MaxAmount)), onTile: false);
            // The cast keeps the division from dropping its fraction. With a MaxAmount of 200, a
            // progress of 100 gives 0.5, while 10 gives 0.05 and is raised to 0.13.
            _fillbar.Value = Math.Max((float)_data.Progress / _config.MaxAmount, LeastShown);
        }

        (_headline.Text, _note.Text) = _shown switch
        {
            ContestFieldState.Free => ("", $"{_config.Points} {"guildcontest_field_points".Translate()}"),
            ContestFieldState.Cooldown => (TimeHelper.GetTimeString(TimeType.OnlyTwo, _data.Cooldown ?? default), ""),
            _ when booster is not null =>
                ($"{MathF.Round(booster.BoostValue * 100 - 100, 2).ToString(GameManager.CurrentCulture)}%", booster.Username),
            _ => ("", ""),
        };
        (_headline.Active, _note.Active) = (_headline.Text != "", _note.Text != "");
        DrawArrows();
    }

    private void DrawArrows()
    {
        // SetPath and SetBoost add images, so without the reset each redraw would stack another
        // set of arrows.
        ArrowField.Reset();
        _paths.ForEach(ArrowField.SetPath);
        if (_config.IsBooster())
        {
            // A booster's arrow stays visible during the cooldown but turns grey.
            ArrowField.SetBoost(_config.Direction, greyedOut: _shown == ContestFieldState.Cooldown);
        }
    }
}
