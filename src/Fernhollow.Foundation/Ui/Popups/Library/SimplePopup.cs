/*
 * Copies the header and description of its data into whichever text nodes the view has, writing
 * empty text where a value is null.
 */
namespace Fernhollow.Foundation.Ui.Popups.Library;

/// <summary>The library's ready-made message.</summary>
public sealed class SimplePopup : BasePopup<SimplePopupData>
{
    private const float TallestDescription = 1050;

    public SimplePopup(PopupView view) : base(view) => view.TxtDescription?.MaxHeight = TallestDescription;

    protected override void Refresh()
    {
        View.TxtHeader?.Text = Data?.Header ?? "";
        View.TxtDescription?.Text = Data?.Description ?? "";
    }
}
