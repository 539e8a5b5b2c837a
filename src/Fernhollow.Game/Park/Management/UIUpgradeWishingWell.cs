/*
 * Sets the well's present level beside the next and sells the step between them. OnOpened reads
 * both levels and binds the price; Upgrade starts the wait and sends the request, after which
 * EventUpgrade closes the screen and EventUpgradeFail ends the wait.
 */
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park.Config;

namespace Fernhollow.Game.Park.Management;

/// <summary>Sells the next level of the wishing well.</summary>
public sealed class UIUpgradeWishingWell : Screen
{
    private readonly CurrencyInfoPart _balances = new();
    private readonly LevelCard _now = new("StorageUpgrade_Now", Plate.Card), _next = new("StorageUpgrade_Next", Plate.CardSelected);

    public CurrencyButton UpgradeButton { get; } = new();

    protected override Node Build() => new Dialog("Header_Upgrade_WishingWell", DialogSize.Small)
    {
        _balances,
        new Row { Spacing = Gap.Small, Children = [_now, new Icon(IconSize.Small, KitArt.Right), _next] },
        new ButtonRow { UpgradeButton },
    };

    protected override void Initialize()
    {
        AddCloseButtonSound();
        _balances.AddCoinsAndGems();
        SubModule_Park.Instance.EventUpgrade += CloseOnAnswer;
        SubModule_Park.Instance.EventUpgradeFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        var levels = ConfigManager.Config.ParkWishingWellStorage;
        // A missing well counts as level 1, so the dialog then offers level 2.
        var level = SubModule_Park.Instance.WishingWell?.Level ?? 1;
        // Throws if no such level is configured, so the dialog must not be opened at the highest
        // one; UIParkSelection disables its button there.
        var next = levels[level + 1];
        _now.Show(levels[level]);
        _next.Show(next);
        UpgradeButton.SetButton(() => Upgrade(next), next.Currency, next.Amount, ButtonStyle.Gold);
    }

    private void Upgrade(DataParkWishingWellStorage next)
    {
        AwaitAnswer(showOverlay: false);
        // Only currency and amount are passed on, not the level shown.
        SubModule_Park.Instance.Upgrade(next.Currency, next.Amount);
    }

    /// <summary>
    /// One side of the comparison: a caption fixed at creation, and a picture and capacity that
    /// Show replaces on each opening.
    /// </summary>
    private sealed class LevelCard : Panel
    {
        private readonly Image _picture = new Image().Sized(320);
        private readonly IconAmount _storage = new(CurrencyIds.Money, size: IconSize.Tiny);

        public LevelCard(string key, Plate plate) : base(plate) => this.With(new Label(TextStyle.Hint, key), _picture, _storage);

        public void Show(DataParkWishingWellStorage level) =>
            (_picture.Sprite, _storage.Label.Text) = (level.Picture, CurrencyHelper.GetAmountFormated(level.Storage));
    }
}
