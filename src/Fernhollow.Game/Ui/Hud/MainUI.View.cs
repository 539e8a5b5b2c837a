/*
 * Creates the display's widgets and places them in one of two layouts. The initialisers make the
 * buttons, counters and badges; then the constructor calls Build, which hangs the extra badges on
 * their buttons and leaves the rest to Wide or Tall. Both of those fill the top row as they go and
 * return the nodes for the lower part of the screen. Sizes and layout follow the same Landscape
 * setting, so a button's size has to suit the row that each layout puts it in.
 */
using Fernhollow.Game.Core;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Ui.Hud;

// Everything keeps to the edges: the middle is the bed's and the customers'.
public sealed partial class MainUI
{
    private readonly Row _top = new("Top");
    private readonly CurrencyCounter _coins = new(CurrencyIds.Money, "Bank"), _gems = new(CurrencyIds.Premium, "Gem shop");
    private readonly StorageNote _storageNote = new();
    public IconButton BoostFieldsButton { get; } =
        new IconButton(Art.Get("MainElementsAtlas/Superduenger"), ButtonStyle.Green, Minor).Hidden();

    public LevelBar LevelPreviewButton { get; } = new(Landscape ? 820 : 556);
    /// <summary>
    /// Sized for the row it joins: the balances in Wide, the small corner buttons in Tall.
    /// </summary>
    public IconButton SettingsButton { get; } = new(Art.Get("MainElementsAtlas/Settings"), ButtonStyle.Normal, Landscape ? 150 : Minor);
    public HudButton QuestButton { get; } = new("Quest", "Hud_Quests", Major);
    public HudButton SummerRainButton { get; } = new("Summerrain", "Hud_Rain", Major);
    public HudButton ChangeGardenButton { get; } = new("GardenSelection", "Hud_Gardens", Major);
    /// <summary>
    /// Small in landscape, where it stands beside the community and city buttons, but large in
    /// portrait, where it joins the main row at the bottom.
    /// </summary>
    public HudButton PremiumButton { get; } = new("PremiumShop", "Hud_Shop", Landscape ? Minor : Major);
    public HudButton CommunityButton { get; } = new("Relationships", "Hud_Friends", Minor);
    public HudButton CityButton { get; } = new("City", "Main_Button_TravelText", Minor) { Style = ButtonStyle.Normal };
    public StorageButton StorageButton { get; } = new(Major);
    public QuestBubble QuestBubble { get; } = new(Landscape);

    /// <summary>The middle of the window, for texts to fly from.</summary>
    public Node MiddleRect { get; } = new("Middle");

    public StyledButton BankButton => _coins.Button;
    public StyledButton PremiumButtonTop => _gems.Button;

    // Where earnings fly to.
    public Label LevelText => LevelPreviewButton.LevelText;
    public Label MoneyText => _coins.Amount;
    public Label PremiumText => _gems.Amount;

    /// <summary>
    /// Separate from DailyQuestMarker on the same button, so that a quest to hand in and an unseen
    /// daily quest can be marked at once.
    /// </summary>
    public Badge QuestMarker => QuestButton.Marker;
    public Badge StorageNotificationMarker => StorageButton.Marker;
    public Badge NormalNotificationMarker => ChangeGardenButton.Marker;
    public Badge CommunityNotificationMarker => CommunityButton.Marker;
    public Badge CityNotificationMarker => CityButton.Marker;
    public Badge PremiumNotificationMarker => PremiumButton.Marker;
    public Badge DailyQuestMarker { get; } = SecondMarker(Palette.Gold);
    public Badge PremiumNormalNotificationMarker { get; } = SecondMarker(Palette.Blue);
    public Badge PuzzleNotificationMarker { get; } = SecondMarker(Palette.Blue);

    /// <summary>Makes the summer-rain button bounce.</summary>
    public ClipPlayer SummerRainAnimation => SummerRainButton.Animation;

    public ClipPlayer StorageAnimation => StorageButton.Animation;

    /// <summary>
    /// StartQuestAnimation and StopQuestAnimation ask this player whether it is running before they
    /// touch the looped sound, so a clip played on it from elsewhere would keep the sound from
    /// starting.
    /// </summary>
    public ClipPlayer QuestAnimation => QuestButton.Animation;

    public Particles StorageParticleSystem => StorageButton.IconSparkles;

    /// <summary>Plays whenever units enter or leave the storage.</summary>
    public Particles StorageFillbarParticleSystem => StorageButton.BarSparkles;

    /// <summary>Bees that buzz about the gardens' button while a honey is being made.</summary>
    public Particles BeeParticlesParent { get; } = new Particles(
        new(Art.Get("MainElementsAtlas/bee")) { PerSecond = 0.8f, Life = (2, 3), Speed = (30, 60), Direction = (20, 100) })
    { PlayOnEnable = true }.IgnoreLayout().Fill().Hidden();

    private static bool Landscape => GameSettings.Current.Landscape;

    // The sides of the buttons.
    private static float Major => Landscape ? 264 : 188;
    private static float Minor => Landscape ? 168 : 132;

    /// <summary>
    /// Takes the top left corner of the button it is added to, and stays hidden until its news sets
    /// Active, as CheckForDailyQuest does.
    /// </summary>
    private static Badge SecondMarker(Shade shade) =>
        new Badge(shade: shade).At(Anchor.TopLeft, Anchor.Center, Gap.Small, -Gap.Small).Hidden();

    private static Row Buttons(float spacing, params Node[] buttons) => new Row { Spacing = spacing }.With(buttons);

    /// <summary>
    /// The constructor calls this after the initialisers have made each widget used here.
    /// </summary>
    private void Build()
    {
        QuestButton.Add(DailyQuestMarker);
        ChangeGardenButton.Add(BeeParticlesParent);
        PremiumButton.Add(PremiumNormalNotificationMarker);
        CityButton.Add(PuzzleNotificationMarker);
        _top.Fill(Landscape ? new Insets(Gap.Large, Gap.Medium) : new Insets(Gap.Small, Gap.Medium));
        this.Fill().With(MiddleRect, _top).With(Landscape ? Wide() : Tall());
        _top.Alignment = Anchor.Top;
    }

    /// <summary>
    /// Returns the lower nodes for Build to add, and fills the top row on the way. At the lower
    /// right, three small buttons of 168 take 504 and two large ones of 264 take 528, before
    /// spacing, so the two rows end up close in width.
    /// </summary>
    private Node[] Wide()
    {
        var balances = Buttons(Gap.Large, _coins.Wide(640), _gems.Wide(520), SettingsButton);
        // The spacer takes the free width and so pushes the level to the left and the balances to
        // the right.
        _top.With(LevelPreviewButton, new Spacer(), balances.High(LevelPreviewButton.Height));
        // The bubble's height above the edge is the gap under the quest button, the button's own
        // 264 and one more gap, so it clears the button when Major changes.
        return
        [
            Buttons(Gap.Large - Gap.Tiny, QuestButton, SummerRainButton).At(Anchor.BottomLeft, Gap.Large, Gap.Large),
            QuestBubble.At(Anchor.BottomLeft, Gap.Large, Major + 2 * Gap.Large),
            new Column
            {
                Spacing = Gap.Large,
                Alignment = Anchor.Right,
                Children =
                [
                    BoostFieldsButton,
                    Buttons(Gap.Medium + Gap.Tiny / 2, CommunityButton, CityButton, PremiumButton),
                    Buttons(Gap.Large - Gap.Tiny, ChangeGardenButton, StorageButton),
                ],
            }.At(Anchor.BottomRight, -Gap.Large, Gap.Large),

            // Beside the bed, where no button, bubble or toast ever is.
            _storageNote.At(Anchor.BottomLeft, Gap.Medium, 1000),
        ];
    }

    private Node[] Tall()
    {
        var corner = Buttons(Gap.Medium, CommunityButton, CityButton, SettingsButton);
        // The balances are 606 + 414 = 1020 wide before spacing, so they get a line of their own
        // under the level and the corner buttons.
        _top.Add(new Column
        {
            Buttons(Gap.Small, LevelPreviewButton, new Spacer(), corner).Stretch(),
            new Spacer(Gap.Medium),
            Buttons(Gap.Medium, _coins.Wide(606), _gems.Wide(414)),
        }.Grow());
        // Five large buttons of 188 take 940 before spacing. Whatever stands above them is raised
        // by Major plus a gap, and so moves along with their size.
        return
        [
            Buttons(Gap.Medium - Gap.Tiny / 2, QuestButton, SummerRainButton, PremiumButton, ChangeGardenButton, StorageButton)
                .At(Anchor.Bottom, y: Gap.Medium),
            BoostFieldsButton.At(Anchor.BottomRight, -Gap.Medium, Major + Gap.Huge),
            QuestBubble.At(Anchor.BottomLeft, Gap.Medium, Major + Gap.Large),
            _storageNote.At(Anchor.BottomRight, -Gap.Medium, Major + Gap.Huge),
        ];
    }
}
