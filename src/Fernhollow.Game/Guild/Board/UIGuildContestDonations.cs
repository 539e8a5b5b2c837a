/*
 * Lists the running contest's donors with their scores, read from the loaded contest each time the
 * screen opens.
 */
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Guild.Board;

/// <summary>The members who have given to the running contest.</summary>
public sealed class UIGuildContestDonations : Screen, IMemberScreen
{
    private readonly DonorList _donors = new();

    protected override Node Build() => new Dialog("GuildContestDonators_Header", DialogSize.Small)
    {
        new Label(TextStyle.Strong, "GuildContestDonators_Donators"),
        _donors.Grow(0).High(860),
    };

    /// <summary>
    /// With no contest loaded the list is given an empty sequence, not null.
    /// </summary>
    protected override void OnOpened() =>
        _donors.Show(GuildViews.Guilds.GuildContest?.Donations.Select(donor => (donor.UserId, donor.DonationScore)) ?? []);
}
