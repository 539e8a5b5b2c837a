/*
 * Lays out the park selection in two sections, the wishing well with popularity on one side and
 * the list of parks on the other. The fields start without figures; RefreshParkView in the other
 * half of the class fills them.
 */
using Fernhollow.Game.Park.Hud;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.Management;

public sealed partial class UIParkSelection
{
    private const float InfoSide = 100;

    /// <summary>
    /// The orientation is read as the screen object is created, so the size is settled then: 400 in
    /// landscape, 280 otherwise.
    /// </summary>
    private readonly Image _well = new Image().Sized(Landscape ? 400 : 280);
    private readonly PopularityBar _popularity = new(Landscape ? 900 : 760, 130);
    private readonly Label _level = new Label(TextStyle.Heading).OneLine().Left();
    /// <summary>
    /// The first carries the hourly rate, the second the amount stored out of the well's capacity.
    /// </summary>
    private readonly IconAmount _coinsPerHour = new(CurrencyIds.Money), _coinsStored = new(CurrencyIds.Money);
    /// <summary>
    /// Emptied and filled again on each refresh, so nothing lasting can be placed in it.
    /// </summary>
    private readonly Column _parks = new() { Spacing = Gap.Small, StretchChildren = true };
    private readonly IconButton _wellInfo = new(KitArt.Info, side: InfoSide), _popularityInfo = new(KitArt.Info, side: InfoSide);

    /// <summary>
    /// Has no caption key because its text changes: the refresh writes either the next level's
    /// price or the notice that the top is reached.
    /// </summary>
    public TextButton UpgradeButton { get; } = new TextButton(style: ButtonStyle.Gold) { Name = "Upgrade well" }.Compact();

    public TextButton NewParkButton { get; } = new TextButton("ParkSelection_AddPark", ButtonStyle.Green, KitArt.Plus).Compact();

    protected override Node Build() => new Dialog("ParkSelection_Header", DialogSize.Large)
    {
        new Split
        {
            new Section
            {
                new Row { Spacing = Gap.Small, Children = [new Label(TextStyle.Heading, "ParkSelection_WishingWellHeader"), _wellInfo] },
                new Row
                {
                    _well,
                    new Column { Spacing = Gap.Small, Alignment = Anchor.Left, Children = [_level, _coinsPerHour, _coinsStored] },
                },
                new Row { Spacing = Gap.Small, Children = [_popularity, _popularityInfo] },
                new ListRow { new Label(TextStyle.Body, "ParkSelection_IncreaseLimit").Left().Grow(), UpgradeButton },
            },
            new Section
            {
                Alignment = Anchor.Top,
                Children = [new Label(TextStyle.Heading, "ParkSelection_ParkHeader").AtLeast(height: InfoSide), _parks, new Row { NewParkButton }],
            },
        },
    };
}
