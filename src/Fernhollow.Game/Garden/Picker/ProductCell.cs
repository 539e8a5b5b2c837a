using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>A cell of the product picker. It is reused as the list scrolls, so each filling sets its whole look.</summary>
public abstract class ProductCell : Stack
{
    private ProductInformation? _entry;

    protected ProductSelectionType Mode { get; private set; }

    public ProductInformation? GetProductInformation() => _entry;

    public void ConfigureCell(ProductInformation product, UIProductSelection picker)
    {
        _entry = product;
        Mode = picker.ActualProductType;
        UpdateCell();
    }

    public void UpdateCell()
    {
        if (_entry is not null)
        {
            Interactable = true;
            Show(EntryFacts.Of(_entry));
        }
    }

    /// <summary>Locks the cell's buttons until it is filled again.</summary>
    public void DisableEntry() => Interactable = false;

    protected void Choose() => _entry?.ButtonAction?.Invoke();

    private protected abstract void Show(EntryFacts facts);
}
