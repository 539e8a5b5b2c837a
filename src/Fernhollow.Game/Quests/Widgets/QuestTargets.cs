/*
 * Lists a quest's needs by type, each group under its heading. Show first hides all the content,
 * then goes through the groups and brings back what it needs; Append moves each node behind those
 * already placed, so the order of its calls becomes the order in the list. Headings are reused by
 * type and rows by position.
 */
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Pages;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Quests.Widgets;

/// <summary>A quest's targets, grouped by kind under headings.</summary>
public sealed class QuestTargets : ScrollArea
{
    // Kept across fills, so that a lesson may point at a row while the screen redraws.
    private readonly List<ProductSliderEntry> _rows = [];
    private readonly Dictionary<NeededType, Label> _labels = [];

    public ProductSliderEntry? FirstRow => _rows.FirstOrDefault();

    public void Show(QuestPage quest)
    {
        foreach (var child in Content)
        {
            child.Active = false;
        }

        var needs = quest.Needs;
        var used = 0;
        foreach (var group in needs.GroupBy(need => need.Type))
        {
            Append(_labels.GetValueOrDefault(group.Key) ?? (_labels[group.Key] = Add(Heading(Owners.All.LookOf(group.Key).HeadingKey))));
            foreach (var need in group)
            {
                // A row is made only when the kept ones run out: after a quest with 3 targets, one
                // with 5 adds two.
                if (used == _rows.Count)
                {
                    _rows.Add(Add(new ProductSliderEntry()));
                }

                var row = Append(_rows[used++]);
                row.SetEntry(need, quest.Held(need), quest.State);
                row.FitAmong(needs.Count);
            }
        }
    }

    private static Label Heading(string key) => new Label(TextStyle.Hint, key).Left().Stretch();

    private static T Append<T>(T node) where T : Node
    {
        node.Active = true;
        node.BringToFront();
        return node;
    }
}
