/*
 * Shows a fixed text about the guild bank above a list of ranks, which is filled from the guild's
 * current ranks whenever the screen opens.
 */
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Bank;

/// <summary>Explains the bank, and names the ranks that may spend from it.</summary>
public sealed class UIGuildBankInformation : Screen, IMemberScreen
{
    private readonly RowList<GuildRankEntryText> _ranks = new();

    protected override Node Build() => new Dialog("header_infotext", DialogSize.Small)
    {
        new Label(TextStyle.Heading, "guild_bank"),
        new Label(TextStyle.Small, "guild_bank_information"),
        new Divider(),
        new Label(TextStyle.Strong, "guild_bank_rank"),
        _ranks.Grow(0).High(330),
    };

    /// <summary>
    /// A rank is listed if its rights contain edit_guild; there is no separate spending right in
    /// this check.
    /// </summary>
    protected override void OnOpened() => _ranks.Show(
        Guilds.GuildRanks.Where(rank => rank.MemberRights.Contains(MemberRight.edit_guild)), (row, rank) => row.SetEntry(rank));
}
