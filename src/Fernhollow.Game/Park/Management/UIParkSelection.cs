/*
 * Fills the park selection and leads on to buying, upgrading, renaming and entering parks.
 * RefreshParkView redraws everything from the current data, on opening, after a park is added,
 * after an upgrade and after a rename. Entering another park goes through Load, whose wait ends
 * with either of the two load events.
 */
using Fernhollow.Foundation.Await;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Prompts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Core;
using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Management;

/// <summary>The wishing well's figures and the list of the player's parks, with the ways to enlarge both.</summary>
public sealed partial class UIParkSelection : Screen
{
    private static SubModule_Park Backend => SubModule_Park.Instance;

    protected override void Initialize()
    {
        AddCloseButtonSound();
        NewParkButton.Clicked.Add(() => GameManager.OpenPopup<UIBuyPark>());
        UpgradeButton.Clicked.Add(() => GameManager.OpenPopup<UIUpgradeWishingWell>());
        _wellInfo.Clicked.Add(() => GameManager.OpenPopup<UIInfoText>(new InfoTextPopupData { TranslationKey = "ParkSelection_Info" }));
        _popularityInfo.Clicked.Add(
            () => GameManager.OpenPopup<UIInfoText>(new InfoTextPopupData { TranslationKey = "ParkSelection_Info2" }));
        Backend.EventParkAdd += _ => RefreshParkView();
        Backend.EventUpgrade += RefreshParkView;
        Backend.EventParkLoad += _ => StopAwaiting();
        Backend.EventParkLoadFail += _ => StopAwaiting();
    }

    protected override void OnOpened() => RefreshParkView();

    private void RefreshParkView()
    {
        // Without a well, the figures come from a newly made one. Its level must be in the
        // configuration, as the lookup for the picture throws on a missing key.
        var well = Backend.WishingWell ?? new ParkWishingWell();
        var levels = ConfigManager.Config.ParkWishingWellStorage;
        var popularity = ParkManager.GetActualPopuplationData();
        // Null at the highest level, which the button lines below rely on.
        var next = levels.GetValueOrDefault(well.Level + 1);
        _well.Sprite = levels[well.Level].Picture;
        // This is the popularity level, although the label stands beside the well, whose own level
        // only picks the picture.
        _level.Text = $"{"Level".Translate()} {popularity.Level}";
        _coinsPerHour.Label.Text = $"{CurrencyHelper.GetAmountFormated(popularity.Amount)} / {"short_hours".Translate()}";
        _coinsStored.Label.Text = CurrencyHelper.OutOf(well.GetCurrentValue(), well.Storage);
        _popularity.Refresh();
        // At the highest level the button stays visible to carry the notice, but takes no clicks
        // and loses its currency icon. The fallback to money below only fills the icon that is
        // then hidden.
        UpgradeButton.Interactable = UpgradeButton.Icon.Active = next is not null;
        UpgradeButton.Icon.Sprite = SpriteService.IconOf(next?.Currency ?? CurrencyIds.Money);
        UpgradeButton.Text = next is null ? "WishingWell_Max_reached".Translate() : CurrencyHelper.GetAmountFormated(next.Amount);
        NewParkButton.Active = ParkManager.GetUnboughtParkData().Any();
        // The old rows go first, or each refresh would add the parks a second time.
        _parks.DestroyChildren();
        foreach (var park in Backend.ParkIds.Select(ParkManager.Instance.GetParkSaveData))
        {
            var entry = _parks.Add(new ParkEntry(park));
            // The park already on screen needs no loading, so its button only closes the list.
            entry.GoButton.Clicked.Add(entry.IsShown ? OnClickClose : () => Load(park.Id));
            entry.EditButton.Clicked.Add(() => GameManager.OpenPopup<UIParkNaming>(new ParkNamingPopupData(park, RefreshParkView)));
        }
    }

    private void Load(int parkId)
    {
        // Started before EnterPark, so that a load event raised during that call still ends the
        // wait.
        AwaitAnswer(showOverlay: false);
        ParkManager.Instance.EnterPark(parkId);
    }
}
