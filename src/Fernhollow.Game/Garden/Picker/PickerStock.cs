using Fernhollow.Model.Core;

namespace Fernhollow.Game.Garden.Picker;

/// <summary>What a feature grows or gathers beside the products, as the picker lists it. Every implementation is found.</summary>
/// <remarks>It outlives every reload, so it reaches managers and sub-modules only when it is asked.</remarks>
internal abstract class PickerStock(ProductSelectionType mode, ProductInformationType entries, string nameKey)
{
    private static readonly List<PickerStock> s_all = Discovery.All<PickerStock>();

    /// <summary>The kinds of entry that no feature lists, one sentence each.</summary>
    public static IEnumerable<string> Forgotten =>
        from entries in Enum.GetValues<ProductInformationType>()
        where entries is not (ProductInformationType.Product or ProductInformationType.Drop) && !s_all.Exists(stock => stock.Entries == entries)
        select $"Nobody tells the picker of {entries} entries: their feature needs a {nameof(PickerStock)}.";

    /// <summary>Heads the list.</summary>
    public string NameKey => nameKey;

    public ProductInformationType Entries => entries;

    public abstract IEnumerable<int> Ids { get; }

    /// <summary>What the player uses at present, if they choose at all.</summary>
    public virtual int? Chosen => null;

    /// <summary>The stock that a mode of the picker is for; null for the modes in which products are picked.</summary>
    public static PickerStock? For(ProductSelectionType mode) => s_all.Find(stock => stock.Mode == mode);

    public static PickerStock Of(ProductInformationType entries) => s_all.First(stock => stock.Entries == entries);

    public virtual void Choose(int id)
    {
    }

    public abstract EntryFacts FactsOf(int id);

    private ProductSelectionType Mode => mode;
}
