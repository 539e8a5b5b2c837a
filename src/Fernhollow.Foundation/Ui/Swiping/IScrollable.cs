namespace Fernhollow.Foundation.Ui.Swiping;

/// <summary>A list that its items can pass a press on to, so that a swipe may start on them.</summary>
public interface IScrollable : IPointerDownHandler, IPointerUpHandler, IDragHandler;
