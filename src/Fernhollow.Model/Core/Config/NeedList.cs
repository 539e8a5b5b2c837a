namespace Fernhollow.Model.Core.Config;

/// <summary>Collects a row's needs from its flat fields, leaving out those that are absent or only half given.</summary>
internal sealed class NeedList : List<NeedItem>
{
    public NeedList With(NeededType type, int? id, int? amount, int? dropType = null, int? raceTrackLevel = null)
    {
        if (id is { } needed && amount is { } count)
        {
            Add(new NeedItem(type, needed, count) { DropType = dropType, RaceTrackLevel = raceTrackLevel });
        }

        return this;
    }

    public NeedList WithPairs(NeededType type, int[] ids, int[] amounts)
    {
        if (ids.Length == amounts.Length)
        {
            AddRange(ids.Zip(amounts, (id, amount) => new NeedItem(type, id, amount)));
        }

        return this;
    }
}
