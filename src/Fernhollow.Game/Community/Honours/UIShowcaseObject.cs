/*
 * Shows one placed trophy up close. Its id leads to the name, picture and text in the config,
 * while the placed object itself gives the date or the givers. Without a gift list the screen
 * shows the description and a date; with one it shows a row for each gift instead.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Community;

namespace Fernhollow.Game.Community.Honours;

/// <summary>The trophy that is looked at.</summary>
public sealed record ShowcasePopupData(ShowcaseObject ShowcaseObject) : IPopupData;

/// <summary>One trophy up close: when and for what it was won, or who gave it.</summary>
public sealed class UIShowcaseObject : Screen<ShowcasePopupData>
{
    private readonly Icon _picture = new(IconSize.Huge);
    private readonly Label _name = new(TextStyle.Heading), _heading = new(TextStyle.Hint), _description = new(TextStyle.Body);
    private readonly Section _gifts = new() { Spacing = Gap.Tiny };

    protected override Node Build() => new Dialog("header_trophy")
    {
        new Split { new Spotlight(560) { new Sunbeams(), _picture }, new Section { _name, _heading, _description, _gifts } },
    }.WithRibbon(Palette.Gold);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        var placed = Data.ShowcaseObject;
        var trophy = ConfigManager.Config.PlayerTrophies[Data.ShowcaseObject.TrophyId];
        _name.Text = trophy.TranslatedName;
        _picture.Sprite = trophy.IconSprite;
        _description.Text = trophy.Description;
        (_description.Active, _gifts.Active) = (placed.GiftList is null, placed.GiftList is not null);
        // Only null means that the trophy was won. An empty gift list still gets the gift heading,
        // with no rows below.
        _heading.Text = placed.GiftList is null
            ? $"{"showcase_descriptionHeaderTrophy".Translate()} {TimeHelper.GetLocalText(placed.Created, "G")}"
            : "showcase_descriptionHeaderGift".Translate();
        // Runs for won trophies as well, so that givers from an earlier opening do not linger.
        _gifts.DestroyChildren();
        foreach (var gift in placed.GiftList ?? [])
        {
            _gifts.Add(new Row
            {
                new Label(TextStyle.Small) { Text = gift.UserName }.Literal().OneLine().Left().Grow(),
                new Label(TextStyle.Small) { Text = TimeHelper.GetLocalText(gift.Created, "G") }.OneLine(),
            });
        }
    }
}
