/*
 * Shows the promoted apps as rows, or a notice when there are none. OnOpened picks between the two
 * and rebuilds the rows from Data, and a row's button hands its app to Data.Choose. When the
 * screen is hidden it calls Data.Closed, through which PromotionPage informs the module.
 */
using Fernhollow.Foundation.CrossPromotion;
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Ui.Screens;

namespace Fernhollow.Game.Services.CrossPromotion;

/// <summary>The promoted games, what choosing one does, and who hears that the list has gone.</summary>
public sealed record CrossPromotionPopupData(List<App> Apps, Action<App> Choose, Action Closed) : IPopupData;

/// <summary>Lists the other games that the server promotes.</summary>
public sealed class UICrossPromotion : Screen<CrossPromotionPopupData>
{
    private readonly ScrollArea _list = new();
    private readonly Split _empty =
    [
        new Spotlight { new Image(Art.Get("Services/letterbox")).Fill() },
        new Section { new Label(TextStyle.Body, "CrossPromotion_Empty") },
    ];

    protected override Node Build() => new Dialog("CrossPromotion_Header") { _empty, _list };

    protected override void OnOpened()
    {
        _empty.Active = Data.Apps.Count == 0;
        _list.Active = Data.Apps.Count > 0;
        // Without this, a second opening would add its rows to those of the first.
        _list.Content.DestroyChildren();
        // True sorts above false and the sort is stable, so pinned apps lead and each group keeps
        // its order: A, B pinned, C, D pinned becomes B, D, A, C.
        _list.Content.With([.. Data.Apps.OrderByDescending(app => app.IsPinned).Select(RowOf)]);
    }

    /// <summary>
    /// Tied to hiding and not to a button, so that the list's end is reported whichever way the
    /// screen was closed.
    /// </summary>
    protected override void OnHidden() => Data.Closed();

    /// <summary>
    /// Description takes precedence over Text, but only null falls through: an empty Description
    /// stays empty even if Text is filled.
    /// </summary>
    private ListRow RowOf(App app)
    {
        var visit = new TextButton("Open_Link_Button_Text", ButtonStyle.Blue).Compact();
        visit.Clicked.Add(() => Data.Choose(app));
        var mark = new Badge("CrossPromotion_New".Translate(), Palette.Orange) { Active = app.IsNew, IgnoresLayout = false };
        return
        [
            new Section
            {
                Spacing = Gap.Tiny,
                Children =
                [
                    new Row
                    {
                        Spacing = Gap.Medium,
                        Alignment = Anchor.Left,
                        Children = [new Label(TextStyle.Heading) { Text = app.Header ?? "" }.Left().Literal(), mark],
                    },
                    new Label(TextStyle.Body) { Text = app.Description ?? app.Text ?? "" }.Left().Literal(),
                ],
            },
            visit,
        ];
    }
}
