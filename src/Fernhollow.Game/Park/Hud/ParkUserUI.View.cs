/*
 * Creates the controls shown over the player's own park and arranges them for a wide or a tall
 * screen. Build completes the popularity heart and the ranger badge, then takes the nodes from
 * either Wide or Tall, which place the same controls in different groups. Landscape, Major and
 * Minor give the sizes. The controls read them once, when they are created.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Park.Contests;
using Fernhollow.Game.Ui.Hud;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Park.Hud;

// Laid out like the garden's display, so that what both have stays in its place.
public sealed partial class ParkUserUI
{
    private readonly CurrencyCounter _coins = new(CurrencyIds.Money, "Bank"), _gems = new(CurrencyIds.Premium, "Gem shop");
    /// <summary>
    /// Build hangs these particles on the heart of the popularity bar, so the burst of four grey
    /// hearts starts there.
    /// </summary>
    private readonly Particles _loss = new(new ParticleEffect(ParkArt.Heart)
    {
        Burst = 4,
        Scale = (0.3f, 0.5f),
        Direction = (200, 340),
        Gravity = new Vector2(0, -600),
        Color = Color.Gray,
    });

    private readonly Label _rangerLevel = new Label(TextStyle.Strong).OneLine();
    private readonly Pill _rangerBadge = new();
    private readonly ContestCountdown _contestTimer = new();

    public PopularityBar Popularity { get; } = Landscape ? new(820, 200) : new(530, 150);

    /// <summary>
    /// In portrait it shares a line with the friends and city buttons and takes their size; in
    /// landscape it stands beside the currency counters at 150.
    /// </summary>
    public IconButton SettingsButton { get; } = new(Art.Get("MainElementsAtlas/Settings"), ButtonStyle.Normal, Landscape ? 150 : Minor);

    public IconButton LockButton { get; } = new(KitArt.Lock, ButtonStyle.Normal, Minor) { Name = "Park lock" };

    public HudButton QuestButton { get; } = new("Quest", "Hud_Quests", Major) { Style = ButtonStyle.Blue };

    /// <summary>
    /// Its size follows its neighbours: in landscape it stands among the small buttons, in portrait
    /// in the bottom row of large ones.
    /// </summary>
    public HudButton PremiumShopButton { get; } = new("PremiumShop", "Hud_Shop", Landscape ? Minor : Major) { Style = ButtonStyle.Gold };

    public HudButton CommunityButton { get; } = new("Relationships", "Hud_Friends", Minor);

    public HudButton CityButton { get; } = new("City", "Main_Button_TravelText", Minor) { Style = ButtonStyle.Normal };

    public HudButton ManagementButton { get; } = Pictured("ParkHud_Parks", Art.Get("MainElementsAtlas/WishingWell_3"), ButtonStyle.Blue);

    public HudButton ShopButton { get; } = Pictured("ParkHud_Shop", Art.Get("Decoration/IceCreamStall"), ButtonStyle.Orange);

    public HudButton InventoryButton { get; } = Pictured("ParkHud_Inventory", ParkArt.Store, ButtonStyle.Green);

    /// <summary>
    /// Looked up at each reading, but sizes already given to controls do not follow a later change.
    /// </summary>
    private static bool Landscape => GameSettings.Current.Landscape;

    // The sides of the buttons.
    private static float Major => Landscape ? 264 : 188;

    private static float Minor => Landscape ? 168 : 132;

    /// <summary>
    /// The button is created without a picture name, and the sprite is set directly afterwards.
    /// </summary>
    private static HudButton Pictured(string captionKey, Sprite? picture, ButtonStyle style)
    {
        var button = new HudButton(null, captionKey, Major) { Style = style };
        button.Icon.Sprite = picture;
        return button;
    }

    private static Row Line(float spacing, params Node[] items) => new Row { Spacing = spacing }.With(items);

    private void Build()
    {
        Popularity.Heart.Add(_loss);

        // A click on one of these is not meant for the land behind it.
        Popularity.HitTarget = _coins.HitTarget = _gems.HitTarget = _rangerBadge.HitTarget = _contestTimer.HitTarget = true;
        // The figure comes first, so the level stands behind it in the badge.
        _rangerBadge.With(new Figure("ParkRanger", "ranger").Sized((float)IconSize.Small), _rangerLevel);
        // Only the chosen method runs, so each control is placed just once.
        this.Fill().With(Landscape ? Wide() : Tall());
    }

    /// <summary>
    /// Offsets count from the anchor, with x growing to the right and y upwards. That is why
    /// distances from the top and right edges are negative, and those from the left and bottom
    /// positive.
    /// </summary>
    private Node[] Wide() =>
    [
        Popularity.At(Anchor.TopLeft, Gap.Large, -Gap.Large),
        Line(Gap.Large, _coins.Wide(640), _gems.Wide(520), SettingsButton).High(220).At(Anchor.TopRight, -Gap.Large, -Gap.Medium),
        Line(Gap.Medium, _rangerBadge, _contestTimer).At(Anchor.TopLeft, Gap.Large, -Major),
        QuestButton.At(Anchor.BottomLeft, Gap.Large, Gap.Large),
        new Column
        {
            Spacing = Gap.Large,
            Alignment = Anchor.Right,
            Children =
            [
                Line(Gap.Large, LockButton, CommunityButton, CityButton, PremiumShopButton),
                Line(Gap.Large - Gap.Tiny, ManagementButton, ShopButton, InventoryButton),
            ],
        }.At(Anchor.BottomRight, -Gap.Large, Gap.Large),
    ];

    /// <summary>
    /// The spacer in the stretched top line pushes the three small buttons to the right edge. The
    /// lock button stands above the bottom row, hence its offset of Major plus a gap. The five
    /// large buttons in that row take 5 × 188 = 940 in width before any spacing, so a larger Major
    /// or a sixth button needs that much more room.
    /// </summary>
    private Node[] Tall() =>
    [
        new Column
        {
            Spacing = Gap.Medium,
            Alignment = Anchor.TopLeft,
            Children =
            [
                Line(Gap.Medium, Popularity, new Spacer(), CommunityButton, CityButton, SettingsButton).Stretch(),
                Line(Gap.Medium, _coins.Wide(606), _gems.Wide(414)),
                Line(Gap.Medium, _rangerBadge, _contestTimer),
            ],
        }.Fill(new Insets(Gap.Small, Gap.Medium)),
        LockButton.At(Anchor.BottomRight, -Gap.Medium, Major + Gap.Huge),
        Line(Gap.Medium - Gap.Tiny / 2, QuestButton, PremiumShopButton, ManagementButton, ShopButton, InventoryButton)
            .At(Anchor.Bottom, y: Gap.Medium),
    ];
}
