/*
 * Builds texts for friend buttons, rankings and rule-written messages, and the sprites of the
 * first three ranks.
 */
using Fernhollow.Game.Community.People.Friends;
using Fernhollow.Model.Community.People;

namespace Fernhollow.Game.Tests.Content.Features;

/// <summary>Friends, the messages that rules write, and the rankings.</summary>
internal sealed class PeopleNeeds : DataNeeds
{
    /// <summary>
    /// These messages read differently for sender and receiver, so each key needs a _sent and a
    /// _received text. Accepted and Sold are asked for without an ending.
    /// </summary>
    private static readonly string[] SidedMessages =
        [ConversationContractAttachment.New, ConversationContractAttachment.Declined, ConversationContractAttachment.Revoked];

    protected override IEnumerable<string> Texts =>
    [
        .. Enum.GetNames<FriendsButtonType>(),
        .. Enum.GetNames<HighscoreType>().Select(type => $"highscore_type_{type}"),
        .. SidedMessages.SelectMany(key => (string[])[$"{key}_sent", $"{key}_received"]),
        Relationship.NewRequest, ConversationContractAttachment.Accepted, ConversationMarketAttachment.Sold,
    ];

    protected override IEnumerable<string> Sprites => Enumerable.Range(1, 3).Select(rank => $"MainElementsAtlas/icon_highscore_{rank}");
}
