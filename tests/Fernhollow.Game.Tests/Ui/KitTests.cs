/*
 * Tries out the controls of the user interface on a test host: tabs, drop-down menus, product
 * tiles, garden sprites and switches. A test adds a control, works it through clicks or direct
 * calls, and then reads its state or the texts shown. Gallery puts many controls into one large
 * dialog, which is pictured at several window sizes. The constructor sets up the shared settings,
 * sound and sprites before any control is built.
 */
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Game.Ui.Sprites;

namespace Fernhollow.Game.Tests.Ui;

public sealed class KitTests : IDisposable
{
    private readonly TestHost _host = new();

    public KitTests()
    {
        GameSettings.Current = new GameSettings { ServerUrl = "" };
        // The object is discarded because creating it is all that is needed here; unlike the
        // sprite service, it is not added to the host.
        _ = new SoundManager();
        _host.Add(new SpriteService());
    }

    public void Dispose() => _host.Dispose();

    [Theory]
    [InlineData(true, 1280, 720, "Kit")]
    [InlineData(false, 540, 960, "Kit-portrait")]
    [InlineData(true, 3840, 2160, "Kit-4k")]
    public void A_full_dialog_fits_the_window(bool landscape, int width, int height, string picture)
    {
        // The orientation is set before the window is resized and the dialog built, and the other
        // settings are carried over.
        GameSettings.Current = GameSettings.Current with { Landscape = landscape };
        _host.Resize(width, height);
        _host.Add(new ColorFill(Palette.Grass.Bottom).Fill());
        var dialog = _host.Add(Gallery());
        dialog.Title.Text = "A customer calls";
        Tooltip.Show(_host.Find<KnobSlider>(), "Drag the knob to choose <b>how many</b>.");
        _host.Wait(0.5);

        _host.Snapshot(picture);
    }

    [Fact]
    public void The_current_tab_is_locked_and_the_arrows_wrap()
    {
        var chosen = new List<int>();
        var tabs = _host.Add(new ChangeTabSystem());
        tabs.AddDotTabEntry(() => chosen.Add(0), "First");
        tabs.AddDotTabEntry(() => chosen.Add(1), "Second");

        // Clicking the second tab reports 1. From there "right" runs past the end to 0, and "left"
        // runs past the beginning back to 1, which gives 1, 0, 1.
        _host.Click(tabs.GetTabEntry(1));
        Assert.False(_host.CanClick(tabs.GetTabEntry(1)));
        _host.Click("right");
        _host.Click("left");

        Assert.Equal([1, 0, 1], chosen);
        _host.AssertShows("Second");

        tabs.ClearTabEntries();
        tabs.AddDotTabEntry(null, "Only");
        // With a single entry there is nothing to switch between, so the tab system is inactive.
        // The null callbacks show that an entry needs no action.
        Assert.False(tabs.Active);
        tabs.AddDotTabEntry(null, "Last");
        tabs.SelectTabEntry(1);
        _host.AssertShows("Last");
    }

    [Fact]
    public void A_drop_down_never_offers_its_current_choice()
    {
        var menu = _host.Add(new DropDownMenu());
        Array.ForEach(["Peas", "Corn", "Figs"], text => menu.AddDropDownEntry(null, text));
        // There are three entries, so 7 is out of range; the choice is then the first entry and
        // nothing is thrown.
        menu.Select(7);
        Assert.Equal("Peas", menu.Choice);

        _host.Click(menu.ExpandButton);
        _host.Click("Figs");
        Assert.False(menu.IsUnfolded);
        _host.Click(menu.ExpandButton);

        // The choice is now Figs, so the unfolded list offers the other two in the order in which
        // they were added.
        Assert.Equal(["Peas", "Corn"], _host.FindAll<DropDownEntry>().Select(entry => entry.Text.Text));
    }

    [Fact]
    public void A_product_tile_shows_a_new_amount_of_the_same_product()
    {
        var tile = _host.Add(new ProductEntry());
        tile.SetProduct(1, 5, null);
        // The product is the same as before and just the amount differs. A tile that skipped its
        // update for an unchanged product would still show 5.
        tile.SetProduct(1, 8, null);

        Assert.Equal(["8"], _host.ShownTexts(tile));
    }

    [Fact]
    public void Garden_sprites_fall_back_until_their_atlas_has_loaded_and_a_failed_load_is_not_remembered()
    {
        var sprites = SpriteService.Instance;
        // The second round asks for a biome that cannot be loaded while the first one's atlas is
        // in place. The default sprite must return at once, loading must still count as finished,
        // and the remembered biome must become empty instead of staying Meadow.
        foreach (var (biome, remembered) in new[] { ("Meadow", "Meadow"), ("Nowhere", "") })
        {
            sprites.LoadGardenAtlas(biome);
            Assert.Same(SpriteService.DefaultSprite, sprites.GetGardenSprite("Corn_01"));

            _host.WaitUntil(() => sprites.GardenAtlasLoaded);
            Assert.Equal(remembered, sprites.LastGardenBiome);
            Assert.Equal(remembered == "", sprites.GetGardenSprite("Corn_01") == SpriteService.DefaultSprite);
        }
    }

    [Fact]
    public void A_switch_that_is_set_up_twice_flips_once()
    {
        var calls = 0;
        var entry = _host.Add(new ToggleEntry());
        entry.SetToggle(() => calls++, "Music", null, startState: true);
        // If the second call added another click handler to the first, one click would flip the
        // switch twice and leave it on with two calls.
        entry.SetToggle(() => calls++, "Music", null, startState: true);

        _host.Click(entry.Button);

        Assert.Equal((false, 1), (entry.IsOn, calls));
    }

    private static Dialog Gallery()
    {
        var tabs = new ChangeTabSystem();
        Array.ForEach(["General", "Boosters", "Super passes"], caption => tabs.AddTabEntry(null, "", caption));
        tabs.SelectTabEntry(0);
        tabs.TabButtonNotification(1, 12);
        var music = new ToggleEntry();
        music.SetToggle(null, "Music", KitArt.Video, startState: true);
        // The rows hold 0 to 8 of the 3 that are needed, so the picture shows bars that are empty,
        // partly filled, just full and overfull.
        var list = new ScrollArea { Children = [.. Enumerable.Range(0, 9).Select(NeedRow)] };
        return new Dialog(size: DialogSize.Large)
        {
            tabs,
            new Split
            {
                new Section
                {
                    new Row
                    {
                        new Spotlight(260) { new Sunbeams(), new Icon(IconSize.Medium, KitArt.Sprout) },
                        new SpeechBubble(Anchor.Left) { Text(TextStyle.Body, "Guests tonight, and an empty pantry. Can you help?") },
                    },
                    new Row { Spacing = Gap.Medium }
                        .With(new TextField { Text = "<b>Ada</b>" }.Grow(), new CheckBox { IsOn = true }, music),
                    new KnobSlider { Value = 0.4f },
                },
                new Section { list },
            },
            new ButtonRow
            {
                new TextButton(style: ButtonStyle.Red) { Text = "Send away" },
                new TextButton(icon: KitArt.Lock) { Text = "Sell", Interactable = false },
            },
        };
    }

    private static ListRow NeedRow(int have)
    {
        var bar = new ProgressBar();
        bar.Show(have, 3);
        return [new Icon(IconSize.Medium, KitArt.Clock), new Section { Text(TextStyle.Body, "Carrots").Left(), bar },
            new TextButton { Text = "Use" }.Compact()];
    }

    private static Label Text(TextStyle style, string text) => new(style) { Text = text };
}
