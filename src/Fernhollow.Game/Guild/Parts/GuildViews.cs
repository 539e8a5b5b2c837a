using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;

namespace Fernhollow.Game.Guild.Parts;

/// <summary>A screen that shows the player's guild. It is closed when they no longer have one.</summary>
public interface IMemberScreen;

/// <summary>What the guild's screens and rows have in common.</summary>
public static class GuildViews
{
    private const int RefusalSize = 55;

    public static SubModule_Guild Guilds => SubModule_Guild.Instance;

    public static GuildRecord OwnGuild => Guilds.OwnGuild;

    public static Sprite? GuildArt(string name) => Art.Get($"GuildAtlas/{name}");

    /// <summary>The action, unless the player has lost their guild by the time that it is asked for.</summary>
    public static Action AsMember(Action action) => () =>
    {
        if (Guilds.Guild is not null)
        {
            action();
        }
    };

    extension(Node view)
    {
        /// <summary>A handler that refills the view while it shows. Any other is filled when it is next opened.</summary>
        public Action WhileShown(Action refill) => AsMember(() =>
        {
            if (view is { ActiveInScene: true } and not Screen { IsClosing: true })
            {
                refill();
            }
        });

        /// <summary>Lets a refusal fly up from the view.</summary>
        public void Say(string key) =>
            FlyingTextService.Instance.SpawnFlyingText(key.Translate(), view, RefusalSize, null, "troika OutlineBrown");

        /// <summary>Whether the player holds the right; if not, a text over the view says so.</summary>
        public bool CheckRight(MemberRight right)
        {
            if (!Guilds.HasRight(right))
            {
                view.Say("Guild_No_Right");
            }

            return Guilds.HasRight(right);
        }
    }

    extension(GuildRank rank)
    {
        public string ShownName => rank.Protected ? rank.Name.Translate() : rank.Name;
    }

    extension(GuildRecord guild)
    {
        public string MembersText => $"{guild.MemberCount}/{guild.Size}";
    }
}
