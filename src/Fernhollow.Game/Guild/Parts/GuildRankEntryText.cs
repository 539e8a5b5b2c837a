/*
 * Shows a rank's name beside an insignia, which SetEntry picks from the rank's flags.
 */
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>A rank's insignia and name.</summary>
public sealed class GuildRankEntryText : Row
{
    private readonly Icon _insignia = new(IconSize.Small);
    private readonly Label _name = new Label(TextStyle.Strong).Literal().Left();

    public GuildRankEntryText()
    {
        Spacing = Gap.Medium;
        this.Grow().With(_insignia, _name.Wide(0).Grow());
    }

    public void SetEntry(GuildRank rank)
    {
        _name.Text = rank.ShownName;
        // The first match wins, so a rank that is both default and protected gets the member's
        // insignia. A rank with neither flag gets the guild's own.
        _insignia.Sprite = rank switch
        {
            { Default: true } => GuildArt("Insignia_Member"),
            { Protected: true } => GuildArt("Insignia_CoLeader"),
            _ => GuildArt("Insignia_Own"),
        };
    }
}
