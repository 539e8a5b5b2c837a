/*
 * Shows one player's badges in a small dialog. The opener passes the name and the scores; each
 * opening rebuilds the rows, and a row turns its score into a level through the config.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.Honours;

/// <summary>A player's name, and their score for each kind of badge.</summary>
public sealed record BadgeInfoPopUpData(string Username, Dictionary<BadgeType, int> Badge) : IPopupData;

/// <summary>Lists one player's badges with their levels.</summary>
public sealed class UIBadgeInfo : Screen<BadgeInfoPopUpData>
{
    private readonly Dialog _dialog = new(size: DialogSize.Small);
    private readonly Section _rows = new() { Spacing = Gap.Small };

    protected override Node Build() => _dialog.With(_rows);

    protected override void Initialize() => AddCloseButtonSound();

    protected override void OnOpened()
    {
        // The title is a player's name and not a text key, hence Literal.
        _dialog.Title.Literal().Text = Data.Username;
        _rows.DestroyChildren();
        foreach (var (kind, score) in Data.Badge)
        {
            _rows.Add(new BadgeEntry(kind, score));
        }
    }
}

/// <summary>One badge with its name and level.</summary>
public sealed class BadgeEntry : ListRow
{
    public BadgeEntry(BadgeType kind, int score)
    {
        // The enum member's name is part of the text key, and of the picture's name in BadgeArt,
        // so renaming a BadgeType needs both renamed too.
        var text = $"{$"BadgeInfo_{kind}".Translate()}, {"level".Translate()} {ConfigManager.Instance.GetBadgeLevel(kind, score)}";
        this.With(new Icon(IconSize.Medium, BadgeArt.Of(kind)), new Label(TextStyle.Strong) { Text = text }.Left().Grow());
    }
}

/// <summary>The badges' pictures.</summary>
public static class BadgeArt
{
    public static Sprite? Of(BadgeType kind) => Art.Get($"HonoursAtlas/Badge_{kind}");
}
