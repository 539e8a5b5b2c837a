/*
 * Fills a small dialog with one achievement group. The opener hands over the group's steps; the
 * first of them names the group whose title, text and icon head the dialog, and each step then
 * becomes a row that works out its own target and reward.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Premium.Offers;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sprites;
using Fernhollow.Model.Community.Config;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>The steps of one achievement group.</summary>
public sealed record AchievementInformationPopUpData(List<DataAchievement> Achievements) : IPopupData;

/// <summary>Lists every step of a group with its target and its reward.</summary>
public sealed class UIAchievementInformation : Screen<AchievementInformationPopUpData>
{
    private readonly Dialog _dialog = new(size: DialogSize.Small);
    private readonly Icon _icon = new(IconSize.Large);
    private readonly Label _description = new(TextStyle.Body);
    private readonly Section _rows = new() { Spacing = Gap.Small };

    protected override Node Build() => _dialog.With(new Row { _icon }, _description, _rows);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        // The list must hold at least one step, since the group is found through the first; an
        // empty list throws here.
        var group = ConfigManager.Config.AchievementGroups[Data.Achievements[0].AchievementGroup];
        _dialog.Title.Text = group.Name;
        _description.Text = group.Description;
        _icon.Sprite = group.DataIcon.IconSprite;
        // The screen can open again for another group, so the rows of the last opening go first.
        _rows.DestroyChildren();
        Data.Achievements.ForEach(step => _rows.Add(new AchievementInformationEntry(step)));
    }
}

/// <summary>One step's target and its chief reward.</summary>
public sealed class AchievementInformationEntry : ListRow
{
    public AchievementInformationEntry(DataAchievement step)
    {
        // The first match wins: a step with 50 experience and 10 of a currency shows 50, and an
        // offer beats both, shown as 1. A currency without an amount falls through to 0 and no
        // icon.
        var (value, icon) = step switch
        {
            { RewardShopOffer: { } offer } => (1, SubModule_Premium.Instance.GetOffer(offer)?.IconSprite),
            { RewardExperience: { } experience } => (experience, SpriteService.IconOf(CurrencyIds.Experience)),
            { RewardCurrency: { } currency, RewardCurrencyAmount: { } amount } => (amount, SpriteService.IconOf(currency)),
            _ => (0, null),
        };
        this.With(
            Fact("AchievementInfo_Amount", step.NeededAmount).Left().Grow(),
            Fact("AchievementInfo_Reward", value),
            new Icon(IconSize.Tiny, icon));
    }

    private static Label Fact(string key, int value) =>
        new Label(TextStyle.Strong) { Text = $"{key.Translate()} {CurrencyHelper.GetAmountFormated(value)}" }.OneLine();
}
