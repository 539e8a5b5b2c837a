/*
 * Two rows for the guild's home screen, one for the quest and one for the contest. The quest row
 * changes only when SetView is called, while the contest row also refreshes itself by a ticker,
 * because it counts down to the next contest. Its ShowRank finds the rank for the guild's points
 * and uses StepOf to place them within it.
 */
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Widgets;
using Fernhollow.Model.Guild.Config;
using static Fernhollow.Game.Guild.Parts.GuildViews;

namespace Fernhollow.Game.Guild.Home;

/// <summary>How far the guild's quest has come, and the boost on it.</summary>
public sealed class GuildQuestPanel : ListRow
{
    /// <summary>
    /// The least part of the bar that is filled, so that a quest barely begun still shows some
    /// colour.
    /// </summary>
    private const float LeastShown = 0.1f;

    private readonly ProgressBar _slider = new();
    private readonly Label _noQuest = new Label(TextStyle.Small).Left();
    private readonly Badge _bonus = new(shade: Palette.Violet);
    private readonly Particles _glitter = new(Sparkles.Glitter);

    public GuildQuestPanel() => this.With(
        new Icon(IconSize.Medium, GuildArt("Quest")),
        new Section { _slider.With(_glitter, _bonus.At(Anchor.TopRight, Anchor.Right)), _noQuest }.Wide(0).Grow(),
        Button);

    public TextButton Button { get; } = new TextButton("Guild_Quest").Compact();

    public void SetView()
    {
        var progress = GuildManager.GetQuestProgress();
        var runs = GuildManager.QuestRuns;
        var boost = GuildManager.GetGuildQuestBoost(OwnGuild.BoostLevel(FernDateTime.UtcNow));
        _slider.Active = runs;
        _noQuest.Active = !runs;
        // Without a boost the text set below has no number in it, so the badge must stay hidden.
        _bonus.Active = runs && boost is not null;
        (_noQuest.Text, _bonus.Label.Text) = (GuildManager.WhyNoQuestKey.Translate(), $"+{boost?.BoostPercentage}%");
        // Only the bar is raised to the least value; the label tells the truth. Progress of 0.05
        // fills a tenth of the bar and reads 5 %. The cast cuts off the fraction, so 0.996 reads
        // 99 % and not 100 %.
        _slider.Value = Math.Max(progress, LeastShown);
        _slider.Label.Text = $"{(int)(progress * 100)} %";
        _slider.Shade = progress >= 1 ? Palette.Green : Palette.Red;
        if (runs && progress >= 1)
        {
            _glitter.Play();
        }
    }
}

/// <summary>The guild's place on the ladder of the contests, and the way to the running one or the wait for the next.</summary>
public sealed class GuildContestPanel : ListRow
{
    private const int Steps = 99;
    private const float LeastShown = 0.055f;

    private readonly Icon _rankImage = new(IconSize.Medium);
    private readonly Label _rank = new Label(TextStyle.Caption).At(Anchor.BottomRight), _next = new Label(TextStyle.Small).Left();
    private readonly ProgressBar _slider = new() { Shade = Palette.Gold };

    public GuildContestPanel()
    {
        Spacing = Gap.Small;
        this.With(
            _rankImage.With(_rank),
            new Section { Spacing = Gap.Tiny, Children = [_slider, _next] }.Wide(0).Grow(),
            Highscore,
            Button,
            new SecondTicker(AsMember(SetGuildContestFields)));
    }

    public TextButton Button { get; } = new TextButton("Guild_Contest").Compact();
    public IconButton Highscore { get; } = new(GuildArt("Podium"), side: 100);

    /// <summary>Where points lie between two ranks, whose span is cut into steps on a square curve.</summary>
    public static (int Step, int Lower, int Upper) StepOf(int points, int least, int next)
    {
        // Needs next above least, and points not below least. From 0 to 9801, step n starts at n
        // squared: 2550 points have the root 50.49, so they lie in step 50, from 2500 to 2601.
        const int Square = Steps * Steps;
        // Held as a long because Start multiplies it by the squared step, which at step 99 would
        // overflow an int for spans above about 219,000.
        var span = (long)next - least;
        var step = (int)Math.Sqrt((double)Square * (points - least) / span);
        return (step, Start(step), Start(step + 1));

        // Start(0) is least and Start(99) is next, and each step is wider than the one before.
        int Start(int number) => (int)(span * number * number / Square) + least;
    }

    public void SetGuildContestFields()
    {
        ShowRank(OwnGuild.ContestPoints);
        // Must come before the button is set, as CurrentGuildContest keeps its old value until it
        // is refreshed.
        GuildManager.Instance.RefreshCurrenGuildContest();
        Button.Active = GuildManager.Instance.CurrentGuildContest is not null;
        _next.Active = !Button.Active;
        _next.Text = GuildManager.GetNextGuildContest()?.Start is { } start
            ? "Guild_NextContest".TranslateFormatted(TimeHelper.GetTimeString(TimeType.OnlyTwo, start))
            : "no_guildcontest_planned".Translate();
    }

    private void ShowRank(int points)
    {
        var rank = ConfigManager.Config.GetGuildContestRank(points);
        _rankImage.Sprite = rank is null ? null : GuildArt($"Rank_{rank.Id}");
        // The next rank is found by adding one to the id, so the ids in the config must follow
        // each other without gaps. With no rank, or none above it, the bar is full and the step
        // reads 0.
        if (rank is not null && ConfigManager.Config.GuildContestRanks.GetValueOrDefault(rank.Id + 1) is { } next)
        {
            // Steps count from 0 but are shown from 1. In the example of 2550 points the label
            // says 51, and the bar is filled by 50 of 101.
            var (step, lower, upper) = StepOf(points, rank.MinPoints, next.MinPoints);
            _rank.Text = $"{step + 1}";
            _slider.Label.Text = $"{CurrencyHelper.GetAmountFormated(points)}/{CurrencyHelper.GetAmountFormated(upper)}";
            _slider.Value = Math.Max((float)(points - lower) / (upper - lower), LeastShown);
        }
        else
        {
            _rank.Text = "0";
            _slider.Label.Text = CurrencyHelper.GetAmountFormated(points);
            _slider.Value = 1;
        }
    }
}
