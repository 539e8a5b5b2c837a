/*
 * Offers the configured guild colours as swatches and hands the picked id and price to the caller.
 * A click on a swatch checks that the price can be paid and then calls SetColor, which keeps the
 * pair in _chosen and redraws all swatches so that the mark moves. The swatches are built once, in
 * Initialize, but read the guild's prices anew at each redraw and click.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Management;

/// <summary>Who gets the chosen colour and its price.</summary>
public sealed record GuildEditColorPopupData(Action<int, int> ButtonAction) : IPopupData;

/// <summary>Chooses the colour of the guild's card. Nothing is charged until the choice is sent.</summary>
public sealed class UIGuildEditColor : Screen<GuildEditColorPopupData>, IMemberScreen
{
    private readonly Grid _swatches = new() { Columns = 2, Spacing = Gap.Medium, StretchChildren = true };
    private readonly TextButton _apply = new("Guild_Button_Apply");
    /// <summary>
    /// The price is the one read when the swatch was clicked; applying does not work it out again.
    /// </summary>
    private (int Color, int Price) _chosen;

    protected override Node Build() => new Dialog("Guild_ChangeColor", DialogSize.Small) { _swatches, new ButtonRow { _apply } };

    protected override void Initialize()
    {
        _swatches.With([.. ConfigManager.Config.GuildBackgrounds.Values.Select(color => new GuildBackgroundEntry(color, SetColor))]);
        _apply.Clicked.Add(() =>
        {
            // Closing comes first, so that the action starts its wait with this popup out of the
            // way. Data is still read after the close.
            OnClickClose();
            Data.ButtonAction(_chosen.Color, _chosen.Price);
        });
    }

    /// <summary>
    /// Starting from the present colour at price 0 means that applying without a new choice costs
    /// nothing.
    /// </summary>
    protected override void OnOpened() => SetColor(OwnGuild.BackgroundColor, 0);

    private void SetColor(int id, int price)
    {
        _chosen = (id, price);
        _swatches.Children.OfType<GuildBackgroundEntry>().ToList().ForEach(swatch => swatch.SetEntry(id));
    }
}

/// <summary>One colour, with its price unless the guild has bought it.</summary>
public sealed class GuildBackgroundEntry : CardButton
{
    private readonly DataGuildBackgrounds _color;
    private readonly IconAmount _note = new(style: TextStyle.Strong);

    public GuildBackgroundEntry(DataGuildBackgrounds color, Action<int, int> choose)
    {
        _color = color;
        Name = $"Colour {color.Id}";
        Plate = GuildButton.PlateOf(color.Color);
        this.High(190).With(_note);
        Clicked.Add(() =>
        {
            // If the guild cannot pay, choose is not called and the earlier choice stands.
            if (GuildCurrencyButton.CanPay(CurrencyIds.Premium, OwnGuild.PriceOf(color)))
            {
                choose(color.Id, OwnGuild.PriceOf(color));
            }
        });
    }

    public void SetEntry(int chosenId)
    {
        // Show must come first: it puts the currency and price back on a swatch that was marked
        // before, and the branch below then replaces them on the chosen one.
        _note.Show(CurrencyIds.Premium, $"{_color.Price}");
        // For a colour priced at 50, the note shows 50 while it is unbought, the mark while it is
        // chosen, and nothing once PriceOf gives 0 and another colour is chosen.
        _note.Active = chosenId == _color.Id || OwnGuild.PriceOf(_color) > 0;
        if (chosenId == _color.Id)
        {
            _note.Icon.Sprite = KitArt.Done;
            _note.Label.Text = "guild_actual_color".Translate();
        }
    }
}
