/*
 * Shows the contest board beside the guild's score, dates and lowest reward. OnOpened builds a
 * button and an arrow field for each position of the contest's map, then RefreshData fills them
 * from the loaded contest. A field's Moving starts a wait, and its Moved leads to HandleMove,
 * which either ends the wait or reloads the board; the reload's answer then ends it and refreshes.
 * Closing the screen loads the guild again if the player is still a member.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Guild.Parts;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Flying;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Model.Guild;
using Fernhollow.Model.Guild.Config;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Board;

/// <summary>The contest whose board has just been loaded.</summary>
public sealed record GuildContestOverviewPopupData(int ContestId) : IPopupData;

/// <summary>The contest board, with the guild's score.</summary>
public sealed class UIGuildContestOverview : Screen<GuildContestOverviewPopupData>, IMemberScreen
{
    private const int FlyingSize = 120;
    private const float FieldGap = 56;

    private readonly IconAmount _score = new(size: IconSize.Medium);
    private readonly Label _time = new(TextStyle.Small), _reward = new(TextStyle.Hint);
    private readonly TextButton _donors = new TextButton("Guild_Quest_Donator", ButtonStyle.Blue).Compact();
    private readonly Grid _fields = new() { Columns = BoardRules.Columns, Spacing = FieldGap };
    /// <summary>
    /// Lies over the fields in the same stack, so it must let clicks through. Columns and spacing
    /// have to equal those of _fields, or the arrows would drift from their fields.
    /// </summary>
    private readonly Grid _arrows = new() { Columns = BoardRules.Columns, Spacing = FieldGap, BlocksHits = false };
    /// <summary>
    /// The score last displayed, kept to tell how much a refresh has added.
    /// </summary>
    private int _shownScore;

    private static Vector2 FieldSize => Landscape ? new(380, 292) : new(256, 284);

    protected override Node Build()
    {
        // High enough for four rows and the three gaps between them: in portrait 4 * 284 + 3 * 56
        // = 1304. Further rows are reached by scrolling.
        var board = new ScrollArea { new Stack { _fields, _arrows } }.High(4 * FieldSize.Y + 3 * FieldGap);
        Node facts = Landscape
            ? new Section
            {
                new Row { new Spotlight { new Icon(IconSize.Huge, GuildArt("Podium")) } },
                _score,
                _time,
                new Label(TextStyle.Hint, "guildcontest_rules"),
                _reward,
                new ButtonRow { _donors },
            }.Wide(1000)
            : new Section { Spacing = 0, Children = [new Row { Spacing = Gap.Large, Children = [_score, _donors] }, _time, _reward] };
        return new Dialog("Your_Guild", DialogSize.Large) { new Split { facts, new Section { board } } };
    }

    protected override void Initialize()
    {
        _score.Icon.Sprite = Art.Get("MainElementsAtlas/icon_wettbewerbspunkte");
        _donors.Clicked.Add(() => GameManager.OpenPopup<UIGuildContestDonations>());
        // Ending the wait is not tied to the screen being shown, unlike the refresh below.
        Guilds.OnGuildContestOverview += StopAwaiting;
        Guilds.OnGuildContestOverview += this.WhileShown(RefreshData);
        Guilds.OnGuildContestOverviewFail += StopAwaiting;
        // After a refused move the local board may be out of date, so it is loaded again.
        Guilds.OnGuildContestMoveFail += _ => HandleMove(reload: true);
    }

    protected override void OnOpened()
    {
        var contest = ConfigManager.Config.GuildContests[Data.ContestId];
        // The end is treated as exclusive, so the day before it is named as the last. A missing
        // start or end removes its placeholder from the text.
        _time.Text = "guildcontest_timeframe".Translate()
            .Replace("$START$", contest.Start?.ToString("d", GameManager.CurrentCulture))
            .Replace("$END$", contest.End is { } end ? TimeHelper.LastDayBefore(end).ToString("d", GameManager.CurrentCulture) : null);
        LayOut(contest);
        // Must come before RefreshData, or the whole score would fly up as a gain on opening.
        _shownScore = Guilds.GuildContest?.Score ?? 0;
        RefreshData();
    }

    // The points count towards the guild's rank, which the screen below shows.
    protected override void OnClosing() => AsMember(Guilds.LoadUserGuild)();

    private void LayOut(DataGuildContests contest)
    {
        // The screen can open again for another contest, so the fields of the last one have to go
        // first.
        _fields.DestroyChildren();
        _arrows.DestroyChildren();
        for (var position = 0; position < ConfigManager.Config.GuildContestMap[contest.MapId].Fields.Length; position++)
        {
            // The pitch is a field plus one gap, in portrait 256 + 56 = 312 across and 284 + 56 =
            // 340 down.
            var arrows = _arrows.Add(new GuildContestArrowField(FieldSize + new Vector2(FieldGap)).Sized(FieldSize.X, FieldSize.Y));
            var field = _fields.Add(new GuildContestFieldButton(contest, position, FieldSize, arrows));
            field.Moving += () => AwaitAnswer(showOverlay: false);
            field.Moved += HandleMove;
        }
    }

    private void HandleMove(bool reload)
    {
        // On a reload the wait goes on until the overview's answer or failure arrives. Without a
        // guild there is nothing to load, so the wait ends here instead.
        if (reload && Guilds.Guild is not null)
        {
            Guilds.LoadGuildContestOverview(Data.ContestId);
        }
        else
        {
            StopAwaiting();
        }
    }

    private void RefreshData()
    {
        if (Guilds.GuildContest is not { } board)
        {
            return;
        }

        // Only a rise is announced: from 120 to 150 shows +30, while an equal or lower score just
        // replaces the number.
        if (board.Score > _shownScore)
        {
            FlyingTextService.Instance.SpawnFlyingText(
                $"+{CurrencyHelper.GetAmountFormated(board.Score - _shownScore)}", this, FlyingSize, _score.Icon.Sprite);
        }

        _shownScore = board.Score;
        _score.Label.Text = CurrencyHelper.GetAmountFormated(board.Score);
        // The lowest threshold among the tiers is the score from which there is a reward at all.
        _reward.Text = "guildcontest_reward_from".TranslateFormatted(
            CurrencyHelper.GetAmountFormated(board.Rewards.Tiers.Min(tier => tier.MinPoints)));
        foreach (var field in _fields.Children.OfType<GuildContestFieldButton>())
        {
            // FieldId is the position on the map, and the board's fields are looked up by it.
            field.SetData(board.Fields[field.FieldId]);
        }
    }
}
