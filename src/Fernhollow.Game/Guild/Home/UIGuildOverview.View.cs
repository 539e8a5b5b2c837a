/*
 * Holds the controls of the guild's home screen and lays them out; the other half of the class
 * wires their clicks and fills them. The controls are made once with the screen, and Build only
 * arranges them: card, description, quest and contest on one side, the tiles on the other.
 * Landscape decides sizes and columns throughout.
 */
using Fernhollow.Game.Guild.Parts;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Home;

public sealed partial class UIGuildOverview
{
    private readonly GuildButton _card = new();
    private readonly TypedTextCard _description = new(Landscape ? 400 : 150);
    private readonly IconButton _editDescription = new(KitArt.Edit, side: 110) { Name = "Description" };
    private readonly GuildQuestPanel _quest = new();
    private readonly GuildContestPanel _contest = new();

    private readonly Tile _members = new("Guild_Member_Management", GuildArt("Members"));
    private readonly Tile _chat = new("Guild_Chat", GuildArt("Chat"));
    private readonly Tile _news = new("Guild_News", GuildArt("Megaphone"));
    private readonly Tile _applications = new("Guild_Applications", GuildArt("Letter"));
    private readonly Tile _bank = new("Guild_Bank", GuildArt("Bank"));
    private readonly Tile _achievements = new("Guild_Achievements", GuildArt("Trophies"));
    private readonly Tile _management = new("Guild_Management", GuildArt("Management"));
    private readonly Tile _leave = new("Guild_Leave", GuildArt("Door"));

    /// <summary>
    /// Eight tiles make rows of 3, 3 and 2 in landscape, and two full rows of 4 otherwise.
    /// </summary>
    protected override Node Build() => new Dialog("Your_Guild", DialogSize.Large)
    {
        new Split
        {
            new Section { _card, _description.With(_editDescription), _quest, _contest },
            new Section
            {
                new Grid { Columns = Landscape ? 3 : 4, Spacing = Landscape ? Gap.Medium : Gap.Tiny, AlignLastRow = true }
                    .With(_members, _chat, _news, _applications, _bank, _achievements, _management, _leave),
            },
        },
    };

    /// <summary>The way into one of the guild's rooms, with a mark for what is new there.</summary>
    private sealed class Tile : CardButton
    {
        /// <summary>
        /// The key serves both as the node's name and as the text to translate, so changing it
        /// changes both.
        /// </summary>
        public Tile(string key, Sprite? picture)
        {
            Name = key;
            Content.Padding = new Insets(Gap.Tiny, Gap.Small);
            Caption = new Label(Landscape ? TextStyle.Strong : TextStyle.Small, key).OneLine();
            this.Sized(Landscape ? 380 : 226, Landscape ? 350 : 220).With(new Image(picture).Sized(Landscape ? 240 : 130), Caption, Mark);
        }

        /// <summary>
        /// Open to the screen because the last tile reads differently for a leader than for other
        /// members.
        /// </summary>
        public Label Caption { get; }
        /// <summary>
        /// Hidden until an event reports something new.
        /// </summary>
        public Badge Mark { get; } = new Badge().Hidden();

        /// <summary>
        /// A click is what clears the marks of news and chat; opening the screen again resets only
        /// the one for applications.
        /// </summary>
        protected override void OnClicked() => Mark.Active = false;
    }
}
