/*
 * Pages through the configured trophies with a fixed set of slots that every page reuses.
 * Initialize makes one tab for each page, and ShowEntries redraws the slots for a page, marking
 * the trophies found in the guild's own list. That list is loaded at each opening, and its arrival
 * redraws the current page.
 */
using Fernhollow.Game.Community.Honours;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Selection;
using Fernhollow.Model.Core;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Home;

/// <summary>Every trophy that a guild can win, in pages, with those of the player's guild marked.</summary>
public sealed class UIGuildShowcase : Screen, IMemberScreen
{
    private const int PageSize = 9;

    private readonly TrophyEntry[] _slots = [.. Enumerable.Range(0, PageSize).Select(_ => new TrophyEntry())];
    private readonly ChangeTabSystem _pages = new();

    protected override Node Build() => new Dialog("Guild_Achievements")
    {
        new Label(TextStyle.Small, "Guild_Trophies_Hint"),
        new Grid { Columns = 3, Spacing = Gap.Small }.With(_slots),
        _pages,
    }.WithRibbon(Palette.Gold);

    protected override void Initialize()
    {
        AddCloseButtonSound();
        // Twenty trophies make three pages, of 9, 9 and 2.
        var count = ConfigManager.Config.GuildTrophies.Chunk(PageSize).Count();
        foreach (var page in Enumerable.Range(0, count))
        {
            _pages.AddDotTabEntry(() => ShowEntries(page), $"{page + 1} / {count}");
        }

        Guilds.OnGetTrophies += _ => ShowEntries(_pages.TabIndex);
    }

    protected override void OnOpened()
    {
        // Draws what is known already, so the page is not empty until the answer to LoadTrophies
        // redraws it.
        ShowEntries(_pages.TabIndex);
        Guilds.LoadTrophies();
    }

    private void ShowEntries(int page)
    {
        // Zip stops at the shorter side, so a last page with 2 trophies sets only two slots;
        // without clearing, the other seven would keep the previous page's trophies.
        Array.ForEach(_slots, slot => slot.Clear());
        foreach (var (slot, trophy) in _slots.Zip(ConfigManager.Config.GuildTrophies.Values.Skip(page * PageSize)))
        {
            slot.SetTrophy($"Guild_Trophy_{trophy.Name}".Translate(), Art.Get($"{SpriteAtlasName.GuildTrophyIcon}/{trophy.Image}"));
            if (Guilds.GuildTrophies.Any(won => won.TrophyId == trophy.Id))
            {
                slot.SetWon(() => slot.Punch(0.1f));
            }
        }
    }
}
