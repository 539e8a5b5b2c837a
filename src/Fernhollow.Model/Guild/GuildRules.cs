using System.Text.RegularExpressions;
using Fernhollow.Model.Core;
using Fernhollow.Model.Core.Config;
using Fernhollow.Model.Guild.Config;

namespace Fernhollow.Model.Guild;

/// <summary>What a guild's texts may look like, and what its bank pays. Each check gives an error key, or null.</summary>
public static partial class GuildRules
{
    public const int LongestName = 30, LongestTag = 7, LongestDescription = 600, LongestRankName = 15;
    public const int LongestNewsTitle = 30, LongestNews = 600, LongestMessage = 300;
    public const int ShortestText = 3, LongestSearch = 15;
    public const string NothingChanged = "nothing_changed";

    private const string Empty = "some_inputs_empty", InvalidLength = "invalid_length", InvalidCharacters = "invalid_characters";

    [GeneratedRegex(@"^[A-Z0-9]{3,7}\z")]
    private static partial Regex Tag { get; }

    [GeneratedRegex(@"^[\p{L}_0-9- ]+\z")]
    private static partial Regex Phrase { get; }

    public static string? CheckFounding(string name, string description, string tag) =>
        name == "" || description == "" || tag == "" ? Empty : CheckName(name) ?? CheckTag(tag) ?? CheckDescription(description);

    public static string? CheckName(string name) => Check(name, LongestName, PlayerNames.IsHonest(name.Replace(" ", "")));

    public static string? CheckTag(string tag) => Tag.IsMatch(tag) ? null : "tag_format_is_invalid";

    public static string? CheckDescription(string description) => description.Length > LongestDescription ? InvalidLength : null;

    public static string? CheckRankName(string name) => Check(name, LongestRankName, PlayerNames.HasOnlyNameCharacters(name));

    public static string? CheckNews(string title, string content) =>
        title == "" || content == "" ? Empty : title.Length > LongestNewsTitle ? InvalidLength : null;

    /// <summary>The empty phrase passes: it asks for the server's own choice.</summary>
    public static string? CheckSearch(string phrase) => phrase == "" ? null : Check(phrase, LongestSearch, Phrase.IsMatch(phrase));

    /// <summary>Whether whoever changes somebody's rights gives and takes only such as they hold themselves.</summary>
    public static bool MayChange(Predicate<MemberRight> holds, IEnumerable<MemberRight> before, IEnumerable<MemberRight> after) =>
        HoldsAll(holds, after, except: before) && HoldsAll(holds, before, except: after);

    /// <summary>Whether a player may move members from one rank to another.</summary>
    /// <remarks>
    /// Every newcomer gets the default one, so anybody may give it, and its rights protect nobody. Removing somebody from the guild
    /// takes as much as giving them that.
    /// </remarks>
    public static bool MayMove(Predicate<MemberRight> holds, GuildRank before, GuildRank after) =>
        (after.Default || HoldsAll(holds, after.MemberRights, except: before.MemberRights))
        && (before.Default || HoldsAll(holds, before.MemberRights, except: after.MemberRights));

    /// <summary>The member of exactly that name; a number names none.</summary>
    public static T? Named<T>(string? name)
        where T : struct, Enum => name is not null && Enum.IsDefined(typeof(T), name) ? Enum.Parse<T>(name) : null;

    extension(FernConfigData config)
    {
        /// <summary>Null when the guild has bought all there are.</summary>
        public DataGuildMemberIncreasePrices? NextMemberSlot(Guild guild) =>
            config.GuildMemberIncreasePrices.Values.FirstOrDefault(step => step.MemberSlots == guild.AdditionalMemberSlots);

        /// <inheritdoc cref="NextMemberSlot"/>
        public DataGuildRankIncreasePrices? NextRankSlot(Guild guild) =>
            config.GuildRankIncreasePrices.Values.FirstOrDefault(step => step.RankSlots == guild.RankCount);
    }

    /// <summary>The premium currency that changing to a colour costs; a guild pays for each colour once.</summary>
    public static int PriceOf(this Guild guild, DataGuildBackgrounds color) =>
        guild.UnlockedBackgroundColors.Contains(color.Id) ? 0 : color.Price;

    public static bool HasFreeRankSlot(this Guild guild, IEnumerable<GuildRank> ranks) =>
        ranks.Count(rank => !rank.Protected) < guild.RankCount;

    private static bool HoldsAll(Predicate<MemberRight> holds, IEnumerable<MemberRight> rights, IEnumerable<MemberRight> except) =>
        rights.Except(except).All(right => holds(right));

    private static string? Check(string text, int longest, bool hasGoodCharacters) =>
        text.Length < ShortestText || text.Length > longest ? InvalidLength : hasGoodCharacters ? null : InvalidCharacters;
}
