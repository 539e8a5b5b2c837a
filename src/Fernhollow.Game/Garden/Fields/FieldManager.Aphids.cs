using Fernhollow.Game.Core;
using Fernhollow.Game.Garden.Kinds;

namespace Fernhollow.Game.Garden.Fields;

// One step of the aphids' spreading.
public sealed partial class FieldManager
{
    /// <summary>After so many tries that found no neighbour, the aphids fly to any crop.</summary>
    private const int MostSpreadTries = 16;

    private int _noAphidSpreadCounter;

    /// <summary>Infests a crop next to some aphids; if those have no such neighbour, tries again a second later.</summary>
    public static void SpreadAphids()
    {
        if (GardenManager.Instance is not { AreFieldsInPlay: true, ActiveKind: TendedKind }
            || GetAphidFieldIds().Count == 0
            || GetUnreachedAphidFields() is not [var anyCrop, ..])
        {
            return;
        }

        if ((GetPossibleSpreadingFields().FirstOrDefault() ?? (Instance._noAphidSpreadCounter >= MostSpreadTries ? anyCrop : null))
            is { } target)
        {
            Instance._noAphidSpreadCounter = 0;
            target.SpreadAphids();
        }
        else
        {
            Instance._noAphidSpreadCounter++;
            GameManager.SaveModule.AddTimeCheck(SpreadAphids, 1, repeat: false);
        }
    }

    /// <summary>Forgets the tries that are still to come.</summary>
    public static void CancelSpreading() => GameManager.SaveModule.RemoveTimeCheck(SpreadAphids);
}
