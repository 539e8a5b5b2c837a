using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Game.Trade.Customers;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.City;

// The balloon stands at its house while a major customer is there.
public sealed partial class UICity
{
    public bool BalloonIsLanded { get; private set; }

    public void StartBalloon()
    {
        if (BalloonIsLanded)
        {
            LookAtBalloon();
            Fly();
        }
    }

    public void LandBalloon()
    {
        if (!BalloonIsLanded)
        {
            LookAtBalloon();
            Fly();
        }
    }

    private void PlaceBalloon()
    {
        SubModule_Customer.Instance.RefreshMajorCustomer();
        BalloonIsLanded &= SubModule_Customer.Instance.MajorCustomer is not null;
        Balloon.SetPosition(BalloonIsLanded);
        CheckBalloon();
    }

    // It comes and goes by itself without taking the player's view along.
    private void CheckBalloon()
    {
        if (ActiveInScene && BalloonIsLanded != (SubModule_Customer.Instance.MajorCustomer is not null))
        {
            Fly();
        }
    }

    private void LookAtBalloon()
    {
        // The lesson's finger is on another building, which must stay in view.
        if (!TutorialManager.IsUnderWay(TutorialStep.Park))
        {
            Map.CenterOn(Building(FeatureType.BalloonHouse));
        }
    }

    private void Fly()
    {
        Balloon.StartAnim(BalloonIsLanded);
        BalloonIsLanded = !BalloonIsLanded;
    }
}
