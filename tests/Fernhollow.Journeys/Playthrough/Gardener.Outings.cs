/*
 * Visits to places in town, and the limiter that keeps visits rare. OnceALevel wraps an action so
 * that it is offered again only after the player has gained a level, and the guild, shop, contract
 * and friend moves share it and its dictionary. Sightseeing is limited that way until the lesson
 * is complete, while the balloon is limited only when its order cannot be served.
 */
using Fernhollow.Game.Community.City;
using Fernhollow.Game.Core.Player;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Balloon;
using Fernhollow.Game.Trade.Customers;

namespace Fernhollow.Journeys.Playthrough;

// The museum and the rankings, seen once, and the balloon's customer.
internal sealed partial class Gardener
{
    /// <summary>
    /// The level at which a deed was last done, by its name. Two outings with the same name would
    /// block each other.
    /// </summary>
    private readonly Dictionary<string, int> _levelOfOuting = [];

    private static Dictionary<int, int> BalloonOrder => SubModule_Customer.Instance.MajorCustomer?.RequiredProducts ?? [];

    /// <summary>
    /// The count is checked because All is true of an empty order.
    /// </summary>
    private bool CanServeBalloon => BalloonOrder.Count > 0 && BalloonOrder.All(CanSpare);

    private Move? GoSightseeing() =>
        SeeOnce(FeatureType.Showcase, TutorialStep.Museum) ?? SeeOnce(FeatureType.Highscores, TutorialStep.Highscores);

    /// <summary>
    /// A deed not done yet counts as level 0. One done at level 7 gives null until level 8.
    /// </summary>
    private Move? OnceALevel(string deed, Action outing) => _levelOfOuting.GetValueOrDefault(deed) >= game.User.Level ? null
        : new(deed, () =>
        {
            // Noted before the outing, so one that fails is not tried again at the same level.
            _levelOfOuting[deed] = game.User.Level;
            outing();
        });

    private Move? SeeOnce(FeatureType building, TutorialStep lesson) =>
        FeatureManager.IsUnlocked(building) && !TutorialManager.IsComplete(lesson)
            ? OnceALevel($"{lesson}", () =>
            {
                game.Visit(building);
                // The visit is over when the lesson begins to speak; AnswerScreen reads it from
                // there.
                game.WaitUntil(() => Speech is not null);
            })
            : null;

    private Move? MeetBalloon() => !FeatureManager.IsUnlocked(FeatureType.BalloonHouse) ? null
        : CanServeBalloon ? new("balloon", VisitBalloon)
        : OnceALevel("balloon", VisitBalloon);

    private void VisitBalloon()
    {
        game.EnterTown();
        game.Settle();
        Pass(Glance + Glance);
        // Asked again on arrival, since the move may have been made just to look, and a screen in
        // front of the town would be in the way.
        if (CanServeBalloon && FrontScreen is UICity)
        {
            game.Click(game.Visit<UIMajorCustomer>(FeatureType.BalloonHouse).SellButton);
            game.Settle();
        }
    }
}
