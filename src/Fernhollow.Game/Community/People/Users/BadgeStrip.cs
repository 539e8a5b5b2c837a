using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Users;

/// <summary>A player's badges side by side, each with its level.</summary>
public sealed class BadgeStrip : Row
{
    private readonly Dictionary<BadgeType, (Node Badge, Label Level)> _badges = [];

    public BadgeStrip() => (Spacing, Alignment) = (Gap.Small, Anchor.Left);

    public static void OnBadgeInfoClicked(string userName, Dictionary<BadgeType, int> scores) =>
        GameManager.OpenPopup<UIBadgeInfo>(new BadgeInfoPopUpData(userName, scores));

    public void Show(IReadOnlyDictionary<BadgeType, int> scores)
    {
        Active = scores.Count > 0;
        foreach (var kind in scores.Keys.Order())
        {
            if (_badges.ContainsKey(kind))
            {
                continue;
            }

            var level = new Label(TextStyle.Small).OneLine();
            _badges[kind] = (Add(new Row { Spacing = 0, Children = [new Icon(IconSize.Tiny, BadgeArt.Of(kind)), level] }), level);
        }

        foreach (var (kind, (badge, level)) in _badges)
        {
            badge.Active = scores.TryGetValue(kind, out var score);
            level.Text = $"{ConfigManager.Instance.GetBadgeLevel(kind, score)}";
        }
    }
}
