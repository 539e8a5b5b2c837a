namespace Fernhollow.Foundation.Ui.UiLists;

/// <summary>Supplies a scroll list with the nodes for the stretch of it that is in view.</summary>
public interface IListElementProvider
{
    /// <summary>An element was made ready to be shown.</summary>
    event Action<Node>? EventComponentInitialized;

    int Count { get; }

    /// <summary>Shows the elements of a stretch and no others. The result holds until the next call.</summary>
    IReadOnlyList<Node> GetElementsInternal(int index, int amount, bool reInitAll);
}
