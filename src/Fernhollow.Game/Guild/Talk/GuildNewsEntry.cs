/*
 * Shows one piece of guild news as a card that folds and unfolds. The constructor builds the parts
 * once, and SetEntry fills them for an entry, choosing one of three pictures and either the
 * written text or a translated one with a name put in. Whether the description is active is the
 * only record of the fold, and Unfold keeps the arrow in step with it.
 */
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Core;
using Fernhollow.Model.Guild;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Talk;

/// <summary>One entry of the feed: a picture and a headline, and the story that a click unfolds.</summary>
public sealed class GuildNewsEntry : CardButton
{
    private const float PictureSide = 120;
    private const string NamePlaceholder = "%%NAME%%";

    private readonly GuildLogo _logo = new(PictureSide);
    private readonly AvatarObject _avatar = new AvatarObject().Sized(PictureSide);
    private readonly Image _megaphone = new Image(GuildArt("Megaphone")).Sized(PictureSide);
    private readonly Label _headline = new Label(TextStyle.Strong).Literal().Left();
    private readonly Label _description = new Label(TextStyle.Small).Literal().Left();
    private readonly Icon _arrow = new(IconSize.Tiny);

    public GuildNewsEntry()
    {
        Add(new Row { Spacing = Gap.Medium, Children = [_logo, _avatar, _megaphone, _headline.Wide(0).Grow(), _arrow] }.Stretch());
        Add(_description.Wide(0).Stretch());
        Clicked.Add(() => Unfold(!_description.Active));
    }

    /// <summary>
    /// Everything is set anew on each call, so a card can be reused. For all but written news the
    /// enum name is the translation key: new_member reads "new_member" and
    /// "new_member_Description".
    /// </summary>
    public void SetEntry(GuildNewsType type, GuildNewsData data)
    {
        _megaphone.Active = type == GuildNewsType.news;
        _avatar.Active = IsAboutMember(type);
        // The logo is what remains, so exactly one picture shows: new_rank is neither written news
        // nor about a member and gets it.
        _logo.Active = !_megaphone.Active && !_avatar.Active;
        _avatar.SetAvatar(data.MemberData?.EquippedAvatar ?? User.DefaultAvatar);
        _logo.SetLogo(OwnGuild.Logo);
        (_headline.Text, _description.Text) = type == GuildNewsType.news
            ? (data.Title ?? "", data.Content ?? "")
            : ($"{type}".Translate(), $"{type}_Description".Translate().Replace(NamePlaceholder, NameIn(type, data)));
        // A reused card would otherwise keep the fold of its former entry.
        Unfold(false);
    }

    private static bool IsAboutMember(GuildNewsType type) =>
        type is GuildNewsType.user_edited or GuildNewsType.new_member or GuildNewsType.member_left or GuildNewsType.new_leader;

    /// <summary>
    /// Arms are tried in order, and what none claims gets the guild's name. A null result makes
    /// Replace delete the placeholder.
    /// </summary>
    private static string? NameIn(GuildNewsType type, GuildNewsData data) => type switch
    {
        _ when IsAboutMember(type) => data.MemberData?.UserName,

        // The entry keeps the name of a rank that has since been removed.
        GuildNewsType.rank_deleted or GuildNewsType.new_rank or GuildNewsType.rank_edited =>
            Guilds.GetRank(data.RankId)?.ShownName ?? data.Description,
        GuildNewsType.guildquest_start or GuildNewsType.guildquest_end or GuildNewsType.guildquest_expired =>
            GuildManager.GetGuildQuest(data.QuestId)?.RandomQuestText is { } title ? $"QuestDefaultName_{title}".Translate() : "",
        _ => OwnGuild.Name,
    };

    private void Unfold(bool unfolded) => (_description.Active, _arrow.Sprite) = (unfolded, unfolded ? KitArt.Up : KitArt.Down);
}
