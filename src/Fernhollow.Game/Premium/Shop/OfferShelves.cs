using Fernhollow.Game.Premium.Shop.Entries;

namespace Fernhollow.Game.Premium.Shop;

/// <summary>A scrolling list of <see cref="PremiumOffer_Column"/>, which finds room for each entry that a screen sells.</summary>
public sealed class OfferShelves : ScrollArea
{
    private readonly List<PremiumOffer_Column> _columns = [];

    public bool IsEmpty => _columns.All(column => column.OfferCount == 0);

    public void ResetColumns()
    {
        foreach (var column in _columns)
        {
            column.ResetEntry();
            column.Active = false;
        }
    }

    /// <summary>The first column with room, so an ordinary entry may fill a gap above the complete rows that came before it.</summary>
    public PremiumOffer_Column GetFreeOfferEntry(bool completeRow)
    {
        var free = _columns.Find(column => column.OfferCount <= (completeRow ? 0 : 1));
        if (free is null)
        {
            free = Content.Add(new PremiumOffer_Column());
            _columns.Add(free);
        }

        free.Active = true;
        return free;
    }

    /// <summary>Scrolls to an entry once it has been laid out.</summary>
    public void Focus(OfferEntry entry) => entry.After(Wait.EndOfFrame, () => CenterOn(entry));
}
