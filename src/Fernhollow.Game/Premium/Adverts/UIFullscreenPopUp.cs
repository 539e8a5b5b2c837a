/*
 * Advertises a sale over the whole window, with a countdown if the data says that the sale is
 * ending. Build arranges the parts for the window's shape, OnOpened fills them from Data, and a
 * ticker then repeats Refresh, which updates the countdown and closes the screen when the time is
 * up. The close button, the shop button and the countdown all leave through OnClickClose.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Premium.Shop;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Premium.Adverts;

/// <summary>A sale, its picture if that could be fetched, and whether it is in its last days.</summary>
public sealed record FullscreenPopUpData(DateTime Start, DateTime End, string Color, Texture? Texture, bool IsEnd) : IPopupData;

/// <summary>Fills the window with the picture of the running sale, and leads to the shop.</summary>
public sealed class UIFullscreenPopUp : Screen<FullscreenPopUpData>
{
    private readonly ColorFill _background = new(Palette.Blue.Bottom) { HitTarget = true };
    private readonly Image _picture = new(null);
    private readonly Label _title = new(TextStyle.Hero, "Fullscreen_title");
    private readonly Label _timer = new(TextStyle.Title);
    private readonly TextButton _shopButton = new("Fullscreen_shop");
    private readonly IconButton _closeButton = new(KitArt.Close, ButtonStyle.Red, side: 150) { Name = "Close" };

    protected override bool Dims => false;

    protected override bool AllowsInputOnClose => false;

    protected override Node Build() => new Node().Fill().With(
        _background.Fill(),
        new LinearGroup(Landscape ? Axis.Horizontal : Axis.Vertical)
        {
            Spacing = Gap.Medium,
            Children =
            [
                _picture.Sized(Landscape ? 1700 : 1000),
                new Column { Spacing = Gap.Large, Children = [_title, _timer, _shopButton] }.Wide(1000),
            ],
        }.Fill(),
        _closeButton.At(Anchor.TopRight, -Gap.Large, -Gap.Large));

    protected override void Initialize()
    {
        // It comes and goes at once: a picture of the window's size has no edge to spring from.
        Animation.Add(new Clip(OpenClip, 0, _ => { }));
        Animation.Add(new Clip(CloseClip, 0, _ => { }));
        Add(new SecondTicker(Refresh));
        _closeButton.Sounds(SoundName.ButtonClose).Clicked.Add(OnClickClose);
        _shopButton.Clicked.Add(() =>
        {
            GameManager.OpenPopup<UIPremiumShop>(new TabSystemPopupData { TabIndex = UIPremiumShop.PaymentTab }, closeOthers: true);
            OnClickClose();
        });
    }

    protected override void OnOpened()
    {
        _picture.Sprite = Data.Texture;
        _picture.Active = Data.Texture is not null;
        _timer.Active = Data.IsEnd;
        // The picture's corner pixel colours the rest of the window, so that a picture with a
        // plain border runs into it without a visible edge; with no picture it falls back to blue.
        _background.Color = Data.Texture?.GetPixel(0, 0) ?? Palette.Blue.Bottom;
        // A colour text that does not parse gives white.
        _timer.Color = Color.TryParse(Data.Color, out var color) ? color : Color.White;
        // Sets the countdown at once, which would otherwise wait for the ticker.
        Refresh();
    }

    private void Refresh()
    {
        var left = Data.End - FernDateTime.UtcNow;
        // Without IsEnd neither branch runs, so the screen stays open whatever the time. With 90.7
        // seconds left the text is made from 90, and at exactly zero it is still made, from 0.
        if (Data.IsEnd && left < TimeSpan.Zero)
        {
            OnClickClose();
        }
        else if (Data.IsEnd)
        {
            _timer.Text = $"{"Fullscreen_timer".Translate()}<br>{TimeHelper.GetTimeString(TimeType.DHMS, (int)left.TotalSeconds)}";
        }
    }
}
