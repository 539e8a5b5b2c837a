using Fernhollow.Model.Park;

namespace Fernhollow.Game.Park.Hud;

/// <summary>Holds the display of the player's own park and that of a visit, and shows the one that is due.</summary>
public sealed class ParkMainUi : Node
{
    public ParkMainUi() => this.Fill().With(UserUi.Hidden(), VisitUi.Hidden());

    public ParkUserUI UserUi { get; } = new();

    public ParkVisitUI VisitUi { get; } = new();

    public void Initialize()
    {
        UserUi.Initialize();
        VisitUi.Initialize();
    }

    public void OnParkLoad()
    {
        (VisitUi.Active, UserUi.Active) = (false, true);
        UserUi.Open();
        TutorialPartPark.Report(ParkLessonCue.ParkLoaded);
    }

    public void OnVisit(ParkVisitResponseData visit)
    {
        (UserUi.Active, VisitUi.Active) = (false, true);
        VisitUi.Open(visit);
    }
}
