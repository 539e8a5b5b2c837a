using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>A cell of the product picker. It is reused as the list scrolls, so each filling sets its whole look.</summary>
public abstract class ProductCell : Stack
{
    public ProductInformation? Entry { get; private set; }

    protected ProductSelectionType Mode { get; private set; }

    public void ConfigureCell(ProductInformation product, UIProductSelection picker)
    {
        (Entry, Mode) = (product, picker.ActualProductType);
        UpdateCell();
    }

    public void UpdateCell()
    {
        if (Entry is not null)
        {
            Interactable = true;
            Show(EntryFacts.Of(Entry));
        }
    }

    /// <summary>Locks the cell's buttons until it is filled again.</summary>
    public void DisableEntry() => Interactable = false;

    protected void Choose() => Entry?.ButtonAction?.Invoke();

    private protected abstract void Show(EntryFacts facts);
}
