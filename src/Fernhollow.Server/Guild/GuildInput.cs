using Fernhollow.Model.Guild;
using Fernhollow.Server.Community.People;

namespace Fernhollow.Server.Guild;

/// <summary>Reads what a request says about a guild.</summary>
internal static class GuildInput
{
    public static string Name(string escaped) => TypedText.Unescape(escaped).Trim();

    /// <summary>Refuses a name that would pass for whoever runs the game, or for a guild which neighbours run.</summary>
    public static void CheckFree(string name, Session session)
    {
        var letters = name.Replace(" ", "");
        Refuse.If(PlayerNames.IsOfficial(letters), "name_already_taken");
        Refuse.If(
            Array.Exists(
                session.Data.Read<NeighbourGuilds>(NeighbourGuilds.FileName).Guilds,
                guild => PlayerNames.AreAlike(guild.Name, letters)),
            "guild_name_taken");
    }

    public static string Text(string escaped) =>
        string.Concat(TypedText.Unescape(escaped).Where(character => character == '\n' || !char.IsControl(character)));

    public static ApplicationType JoinMode(string name) =>
        GuildRules.Named<ApplicationType>(name) ?? throw new Refusal(Errors.InvalidRequest);

    public static void CheckLogo(GuildLogoData logo, FernConfigData config) => Refuse.Unless(
        Enum.GetValues<GuildLogoCategory>().All(category => config.GuildLogoParts.Known(logo.Part(category)).Category == category),
        Errors.InvalidRequest);
}
