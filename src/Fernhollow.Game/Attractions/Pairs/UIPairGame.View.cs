/*
 * Lays out the pair game's screen, with the board of cards next to the description, the tries and
 * the reward button; the orientation decides columns, card size and text style.
 */
using Fernhollow.Model.Attractions;

namespace Fernhollow.Game.Attractions.Pairs;

public sealed partial class UIPairGame
{
    /// <summary>
    /// Twenty cards fill 5 columns by 4 rows in landscape and 4 by 5 in portrait.
    /// </summary>
    private readonly Grid _board = new() { Columns = Landscape ? 5 : 4, Spacing = Gap.Small };
    private readonly Label _tries = new(TextStyle.Amount) { Name = "Tries" };
    /// <summary>
    /// Shares its place with the tries: CheckForMorePopup shows one and hides the other.
    /// </summary>
    private readonly Label _finished = new(TextStyle.Heading, "quest_finished");

    /// <summary>
    /// A card's index is the number by which it is picked, sent and stored, so the order must not
    /// change.
    /// </summary>
    public PairEntry[] Cards { get; } = [.. Enumerable.Range(0, PairRules.Cards).Select(_ => new PairEntry(Landscape ? 320 : 216))];
    public TextButton RewardButton { get; } = new TextButton("quest_rewardtab", ButtonStyle.Blue).Compact();

    protected override Node Build() => new Dialog("pairgame_header", DialogSize.Large)
    {
        new Split
        {
            new Panel(Plate.Well) { Padding = new Insets(Gap.Small, Gap.Small), Children = [_board.With(Cards)] },
            new Section
            {
                new Row
                {
                    Active = Landscape,
                    Children = [new Spotlight(480) { new Icon(IconSize.Huge, Art.Get("ContestNotificationAtlas/icon_fair_pairs")) }],
                },
                new Label(Landscape ? TextStyle.Body : TextStyle.Small, "pairgame_description"),
                new LinearGroup(Landscape ? Axis.Vertical : Axis.Horizontal)
                {
                    Spacing = Gap.Medium,
                    Children = [_tries, _finished, RewardButton],
                },
            },
        },
    }.WithRibbon(Palette.Gold);
}
