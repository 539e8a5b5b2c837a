/*
 * Shows one ranking place as a card, for a player or for a guild. The constructor arranges the
 * parts once according to the screen's orientation; SetEntry then fills them and can be called
 * again with another highscore, since it sets every changing part anew. It marks the player's own
 * place first, because the plate chosen for a guild depends on it.
 */
using Fernhollow.Game.Community.People.Users;
using Fernhollow.Game.Core;
using Fernhollow.Game.Guild;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Community.People;
using Fernhollow.Model.Core;

namespace Fernhollow.Game.Community.People.Highscores;

/// <summary>One place of a ranking. The player's own is larger, and a click on one with badges explains them.</summary>
public sealed class HighscoreEntry : CardButton
{
    private const int Medals = 3;

    private readonly Label _rank = new Label(TextStyle.Amount).OneLine();
    private readonly Image _medal = new Image().Sized(120);
    private readonly AvatarObject _avatar = new AvatarObject().Sized(120);
    private readonly GuildLogo _logo = new(120);
    private readonly NameLabel _name = new(TextStyle.Strong);
    private readonly BadgeStrip _badges = new();
    private readonly IconAmount _score1 = new(CurrencyIds.Money, TextStyle.Strong, IconSize.Tiny);
    private readonly IconAmount _score2 = new(CurrencyIds.Experience, TextStyle.Small, IconSize.Tiny);

    public HighscoreEntry() : base(Axis.Horizontal)
    {
        var facts = new Section { Spacing = 0, Children = [_name, _badges] };
        this.With(new Stack { _medal, _rank }.Wide(GameSettings.Current.Landscape ? 200 : 120), _avatar, _logo, facts);

        // Upright there is no room beside the badges.
        if (GameSettings.Current.Landscape)
        {
            Add(new Column { Alignment = Anchor.Right, Children = [_score1, _score2] });
        }
        else
        {
            Content.Spacing = Gap.Small;
            facts.Add(new Row { Spacing = Gap.Medium, Alignment = Anchor.Left, Children = [_score1, _score2] });
        }
    }

    public bool IsOwn { get; private set; }

    public void SetEntry(Highscore highscore, HighscoreType type)
    {
        // Rank 3 shows its medal and hides the number; rank 4 shows the number and asks for no
        // medal picture.
        _medal.Active = highscore.Rank <= Medals;
        _medal.Sprite = _medal.Active ? Art.Get($"MainElementsAtlas/icon_highscore_{highscore.Rank}") : null;
        (_rank.Active, _rank.Text) = (!_medal.Active, $"{highscore.Rank}");

        // A guild's place is compared by guild id and any other by member id, so in a guild
        // ranking the player's own guild is the one enlarged.
        IsOwn = highscore.GuildData is { } ranked
            ? ranked.Id == SubModule_Guild.Instance.Guild?.Id
            : highscore.MemberId == GameManager.User.Id;
        Plate = IsOwn ? Ui.Kit.Plate.CardSelected : Ui.Kit.Plate.Card;
        Content.Padding = new Insets(Gap.Medium, IsOwn ? Gap.Medium + Gap.Tiny : Gap.Small);
        // The player goes first: without one this blanks the name, which ShowGuild then fills with
        // the guild's.
        ShowPlayer(highscore.UserData);
        ShowGuild(highscore.GuildData);
        ShowScores(highscore, type);
    }

    private void ShowGuild(GuildRecord? guild)
    {
        _logo.Active = guild is not null;
        if (guild is not null)
        {
            _logo.SetLogo(guild.Logo);
            _name.Text = guild.Name;
            // The player's own guild keeps the selected plate set in SetEntry; others take their
            // guild's background colour.
            Plate = IsOwn ? Plate : GuildButton.PlateOf(GuildManager.GetBackgroundColorString(guild.BackgroundColor));
        }
    }

    private void ShowPlayer(UserData? player)
    {
        _avatar.Active = player is not null;
        _name.Text = player?.UserName ?? "";
        _avatar.SetAvatar(player?.EquippedAvatar ?? User.DefaultAvatar);
        _badges.Show(player?.Badges ?? []);
        // The card reacts to clicks only while the badge strip is visible, as there is nothing to
        // explain otherwise.
        Enabled = _badges.Active;
        Clicked.Set(player is null ? null : () => BadgeStrip.OnBadgeInfoClicked(player.UserName, player.Badges));
    }

    private void ShowScores(Highscore highscore, HighscoreType type)
    {
        _score1.Icon.Active = type == HighscoreType.SoftCurrency;
        _score2.Active = type == HighscoreType.Experience;
        // In the experience ranking the first score is shown as a level, without the money icon,
        // and the second appears below it. Other types hide the second score.
        _score1.Label.Text = (type == HighscoreType.Experience ? $"{"Level".Translate()} " : "") + Formatted(Highscore.Score1);
        _score2.Label.Text = Formatted(Highscore.Score2);

        // A score missing from the values is formatted as the default value instead of throwing.
        string Formatted(string key) => CurrencyHelper.GetAmountFormated(highscore.Values.GetValueOrDefault(key));
    }
}
