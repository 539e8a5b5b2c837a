/*
 * Tests the content check from three sides: the shipped content must pass, content damaged in one
 * place must yield the expected fault, and code that asks for more must yield exactly the
 * additional needs. Damage is done to a temporary copy, so the shipped folder stays as it is. The
 * first two tests share one scan of the real code, while the last makes its own with an extra
 * source text.
 */
namespace Fernhollow.Game.Tests.Content;

public sealed class ContentCheckTests
{
    private static readonly string Shipped = Path.Combine(TestHost.RepositoryFolder, "content");
    /// <summary>
    /// Static, so the sources are scanned once and not again for each damaged case.
    /// </summary>
    private static readonly CodeNeeds Code = new();

    [Fact]
    public void The_content_is_whole()
    {
        var faults = ContentCheck.Faults(Shipped, Code);

        // The faults are joined into the failure message, which shows the full list at once.
        Assert.True(faults is [], string.Join('\n', faults));
    }

    /// <summary>
    /// Each row names a file, the text to replace, its replacement and a part of the expected
    /// fault; a null text means that the file is deleted. One damage can have two effects, so
    /// Header_UpgradeStorage comes twice: its renaming leaves one key missing and another unused.
    /// PRODUCTNAME_1 shows that keys differing only in case collide.
    /// </summary>
    [Theory]
    [InlineData("data/quests/Quests.json", "\"NpcId\": 6", "\"NpcId\": 66", "row 3301: NPCs has no 66")]
    [InlineData("data/quests/Quests.json", "\"Id\": 3001,", "\"Id\": 3001, \"RewardOffer\": \"gone\",", "names the offer gone")]
    [InlineData("data/quests/QuestLines.json", "\"Id\": 19", "\"Id\": 20", "HerbQuests.json: row 6901: QuestLines has no 19")]
    [InlineData("data/core/FeatureUnlock.json", "\"Pharmacy\"", "\"GeneralShop\"", "nothing opens Pharmacy, with which")]
    [InlineData("data/core/FeatureUnlock.json", "\"Mine\"", "\"GeneralShop\"", "Building Mine is in neither")]
    [InlineData("data/attractions/animals/PopupLayer.json", "UIAnimalHouse", "UIAnimalHut", "Screen UIAnimalHouse has no row in PopupLayer")]
    [InlineData("data/premium/PriceList.json", "gemspot", "gemspan", "PaymentPackages.json: row 3: the price list")]
    [InlineData("data/core/Levels.json", "\"Level\": 50", "\"Level\": 51", "row 50: it is missing")]
    [InlineData("data/community/honours/Achievements.json", "GuildQuests\", \"NeededAmount\": 20", "GuildQuests\", \"NeededAmount\": 25", "more than can be done")]
    [InlineData("data/core/Icons.json", "Feature_Bank", "Feature_Tank", "Sprite IconAtlas/Feature_Tank is missing")]
    [InlineData("data/trade/CustomerSkins.json", "\"Baker\"", "\"Butcher\"", "Skin Customer/Butcher is missing")]
    [InlineData("data/trade/Customers.json", "FewestUnits", "LeastUnits", "Customers.json: the data: Could not find member")]
    [InlineData("data/monsterplants/MonsterGarden.json", null, null, "Table MonsterGarden has no rows")]
    [InlineData("text/en/garden-names.json", "productName_2\"", "PRODUCTNAME_1\"", "'PRODUCTNAME_1' in garden-names.json is already taken")]
    [InlineData("text/en/level-titles.json", "TitleLevel17", "TitleLevel71", "Text TitleLevel17 is missing")]
    [InlineData("text/en/storage.json", "Header_UpgradeStorage", "Leftover", "Text Header_UpgradeStorage is missing")]
    [InlineData("text/en/storage.json", "Header_UpgradeStorage", "Leftover", "Text Leftover is never used")]
    [InlineData("text/en/refusals.json", "name_already_taken", "taken", "Text name_already_taken is missing")]
    [InlineData("figures/Chest.json", "chest_disappear", "chest_vanish", "Animation */chest_disappear is missing")]
    [InlineData("sound/effects.json", "\"CantHarvest\"", "\"CannotHarvest\"", "Sound CantHarvest is missing")]
    [InlineData("art/Kit/clock.svg", null, null, "Sprite Kit/clock is missing")]
    [InlineData("art/Garden_Dunes/Fig_02.svg", null, null, "Sprite Garden_Dunes/Fig_02 is missing")]
    public void Damaged_content_is_found(string file, string? text, string? replacement, string fault)
    {
        // Each case gets a fresh folder with the whole content, because the check needs everything
        // else intact to reach the one fault.
        var copy = Directory.CreateTempSubdirectory("fernhollow-").FullName;
        try
        {
            CopyShipped(copy);
            var path = Path.Combine(copy, file);
            if (text is null)
            {
                File.Delete(path);
            }
            else
            {
                // Replace changes each occurrence in the file. If the text no longer occurs, the
                // copy stays whole, the expected fault does not appear and the case fails, which
                // is the sign to update the row.
                File.WriteAllText(path, File.ReadAllText(path).Replace(text, replacement));
            }

            // Only a fragment is sought in the joined list, since one change may cause further
            // faults.
            Assert.Contains(fault, string.Join('\n', ContentCheck.Faults(copy, Code)));
        }
        finally
        {
            // Runs after a failed assertion too, so no copies pile up in the temporary folder.
            Directory.Delete(copy, recursive: true);
        }
    }

    [Fact]
    public void Code_that_asks_for_more_is_found_however_the_name_travels()
    {
        // The keys take detours here: through a record's property, a conditional, an interpolated
        // string and a named argument. The scan has to follow each to the literal. The variable
        // part of $"Greenhouse_Pane{pane}" becomes a star, and btn_ok is not expected below
        // because the shipped texts already have it.
        var code = new CodeNeeds("""
            sealed record Page(string Key);
            static class Greenhouse
            {
                static string Read(Page page) => page.Key.Translate();
                static object[] Show(bool warm, int pane) =>
                [
                    Read(new(warm ? "Greenhouse_Warm" : "btn_ok")),
                    new Label(TextStyle.Body, $"Greenhouse_Pane{pane}"),
                    Art.Get("Kit/glass"),
                    new Figure("Pip", loop: "juggle"),
                ];
            }
            """);

        string[] missing = ["Animation Pip/juggle", "Sprite Kit/glass", "Text Greenhouse_Pane*", "Text Greenhouse_Warm"];
        // The whole list is compared, so a surplus fault fails the test as well. The expected
        // names must be in sorted order, as the check returns them.
        Assert.Equal(missing.Select(need => $"{need} is missing"), ContentCheck.Faults(Shipped, code));
    }

    private static void CopyShipped(string target)
    {
        foreach (var file in new DirectoryInfo(Shipped).EnumerateFiles("*", SearchOption.AllDirectories))
        {
            var copy = new FileInfo(Path.Combine(target, Path.GetRelativePath(Shipped, file.FullName)));
            // CopyTo does not create folders, so each file's folder is made first; making one that
            // exists does nothing. CopyTo also refuses to overwrite, which is why the target must
            // start empty.
            copy.Directory?.Create();
            file.CopyTo(copy.FullName);
        }
    }
}
