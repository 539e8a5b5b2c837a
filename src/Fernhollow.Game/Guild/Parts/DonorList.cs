using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Guild.Members;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Widgets;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>Who has given how much to a quest or a contest. Those who have left the guild get no row.</summary>
public sealed class DonorList() : RowList<UserEntry>("Guild_NoDonors")
{
    public void Show(IEnumerable<(string UserId, int Given)> donors) => Show(
        from donor in donors
        join member in GuildViews.Guilds.GuildMembers on donor.UserId equals member.UserId
        select (Member: member, donor.Given),
        (row, donor) =>
        {
            row.ShowDonor(donor.Member, CurrencyHelper.GetAmountFormated(donor.Given), Art.Get("MainElementsAtlas/rarity_gold"));
            row.DisableAllButtons();
        });
}
