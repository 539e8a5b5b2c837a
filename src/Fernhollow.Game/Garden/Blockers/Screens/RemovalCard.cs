/*
 * Shows one way of removal as a picture, a duration and a button. Show sets only the first two;
 * price, look and click of the button are set by the owning screen through Button, because they
 * depend on how the removal is paid for.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Garden.Rules;

namespace Fernhollow.Game.Garden.Blockers.Screens;

/// <summary>One way of removing a blocker: the helper's picture, how long he takes, and the button.</summary>
internal sealed class RemovalCard : Panel
{
    private readonly Image _picture = new();
    private readonly Label _time = new Label(TextStyle.Strong).OneLine();

    public RemovalCard(string buttonName, Sprite plate) : base(plate)
    {
        Button = new CurrencyButton().Named(buttonName);
        var timer = new Pill { new Icon(IconSize.Tiny, KitArt.Clock), _time };
        this.With(_picture.High(GameSettings.Current.Landscape ? 440 : 340).Stretch(), timer, Button).Wide(0).Grow();
    }

    public CurrencyButton Button { get; }

    public void Show(string picture, int seconds)
    {
        _picture.Sprite = SpriteService.GetSprite(SpriteAtlasName.GardenHelperAtlas, picture);
        // The limit itself still counts as instant; only longer durations are written out as a
        // time.
        _time.Text = seconds <= BlockerRules.InstantSeconds
            ? "GardenHelper_Remove_Instant".Translate()
            : TimeHelper.GetOneTimeString(seconds);
    }
}
