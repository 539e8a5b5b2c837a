/*
 * Plays the game turn by turn until a goal is met. PlayOn repeats TakeTurn, which takes the first
 * move that a chooser offers, and Make notes it in the diary, runs it and stops endless
 * repetition. Play is divided into sittings measured in the diary's played time: once a sitting is
 * used up and no chooser has a move, Leave stays away for a while and sets the end of the next
 * one. The choosers of the partial class share the game, the habits, the diary and the time left.
 */
using Fernhollow.Game.Core.Config;
using Fernhollow.Game.Quests.Tutorial;
using Fernhollow.Journeys.Quests.Tutorial;
using Fernhollow.Model.Core.Config;
using Xunit.Sdk;

namespace Fernhollow.Journeys.Playthrough;

/// <summary>One thing that a player does, in a few clicks.</summary>
internal sealed record Move(string Deed, Action Make, object? Detail = null);

/// <summary>A sensible player who only clicks, reads nothing that a screen would not tell, and pays with coins alone.</summary>
internal sealed partial class Gardener(Play game, Habits habits, Diary diary)
{
    private const int BedtimeHour = 23, MorningHour = 8, MostRepeats = 30;

    private static readonly TimeSpan LongestLevel = TimeSpan.FromHours(2);
    private static readonly TimeSpan Thought = TimeSpan.FromSeconds(1), Glance = TimeSpan.FromSeconds(3);

    /// <summary>
    /// Compared with the time played according to the diary, not with the game's clock.
    /// </summary>
    private TimeSpan _sittingEnds = habits.FirstSitting;
    /// <summary>
    /// Times counts the repeats after the first, so a new move stands at 0.
    /// </summary>
    private (string? Move, int Times) _repeated;

    private static FernConfigData Config => ConfigManager.Config;

    /// <summary>
    /// Turns negative when moves overrun the sitting, so callers test for more than zero.
    /// </summary>
    private double SecondsLeft => (_sittingEnds - diary.Played).TotalSeconds;

    /// <summary>
    /// The tutorial is passed as the first step so that its failures, too, are reported with the
    /// latest moves.
    /// </summary>
    public void PlayTo(int level) => PlayOn(until: () => game.User.Level >= level, FollowTutorial);

    public void PlayOn(Func<bool> until, Action? first = null)
    {
        try
        {
            first?.Invoke();
            // A screen still in front keeps the loop going after the goal is met, so that play
            // ends with none open.
            while (!until() || FrontScreen is not null)
            {
                TakeTurn();
                Assert.True(diary.AtThisLevel < LongestLevel, $"The player is stuck at level {game.User.Level}.");
            }
        }
        catch (XunitException failure)
        {
            throw new XunitException($"{failure.Message}\nThe last moves:\n{diary.LatestMoves}", failure);
        }
    }

    private void FollowTutorial()
    {
        for (var pupil = new Pupil(game); !pupil.HasGraduated;)
        {
            var (moment, move) = pupil.NextMove();
            // A speech bubble gets a moment to be read before the pupil acts.
            if (TutorialManager.Instance.SpeechbubbleActive())
            {
                Pass(Glance);
            }

            Make(new Move("lesson", move, moment));
        }
    }

    private void TakeTurn()
    {
        Pass(Thought);
        // The order is the priority. A chooser is evaluated only if all those above it returned
        // null, so a new one takes precedence over everything below the place where it is put.
        var move = AnswerScreen()
            ?? TendChoir()
            ?? TendHerbs()
            ?? TendContestGarden()
            ?? TendYard()
            ?? TendVisit()
            ?? TendPark()
            ?? JoinGuild()
            ?? HelpGuild()
            ?? Harvest()
            ?? Water()
            ?? HandIn()
            ?? MeetBalloon()
            ?? Sell()
            ?? Invest()
            ?? Plant()
            ?? VisitCreatures()
            ?? VisitChoir()
            ?? HelpDwarves()
            ?? RunErrand()
            ?? CallRain()
            ?? Study()
            ?? CollectHonours()
            ?? MakeFriends()
            ?? Haggle()
            ?? TryLuck()
            ?? JoinEvents()
            ?? GoToPark()
            ?? VisitFriend()
            ?? GoSightseeing()
            ?? TrainHelpers()
            ?? BreedCrop()
            ?? PlayBoard()
            ?? SendAway()
            ?? Stroll()
            ?? Explore();
        if (move is not null)
        {
            Make(move);
        }
        else if (SecondsLeft > 0)
        {
            Pass(Glance);
            // Counts the pause at the start of this turn as well: 1 + 3 = 4 seconds.
            diary.NoteIdling(Thought + Glance);
        }
        else
        {
            Make(new Move("leave", Leave));
        }
    }

    private void Make(Move move)
    {
        var name = $"{move.Deed} {move.Detail}";
        // The detail is part of the name, so the same deed on another plant starts again at 0. The
        // 31st identical move in a row reaches 30 and fails below before it is run.
        _repeated = (name, name == _repeated.Move ? _repeated.Times + 1 : 0);
        diary.Note(move);
        Assert.True(_repeated.Times < MostRepeats, $"The player is stuck at {name}: {string.Join(" | ", game.ShownTexts())}");
        try
        {
            move.Make();
        }
        catch (XunitException missed) when (IsCoveredByNewcomer(missed) || IsDodgedByAnimal(missed))
        {
            // The interrupted move is not tried again here; the calling loop chooses afresh.
            // Failures that the filter does not recognise travel on to PlayOn.
            diary.Note(new Move("interruption", move.Make, FrontScreen?.Name));
        }

        diary.NoteProgress();
    }

    /// <summary>Lets time pass in few frames, which is what keeps hours of play short.</summary>
    private void Pass(TimeSpan time)
    {
        const int Frames = 4;
        for (var frame = 0; frame < Frames; frame++)
        {
            // A glance of 3 seconds becomes four steps of 0.75 seconds.
            game.Step(time / Frames);
            game.Settle();
        }
    }

    private void Leave()
    {
        var now = game.Clock.GetUtcNow().UtcDateTime;
        var back = now + habits.Absence;
        // A return between 23 and 8 o'clock is put off to the next morning: leaving at 21:00 for
        // three hours would end at midnight, so the player comes back at 8:00, after eleven hours.
        back = back.Hour is >= BedtimeHour or < MorningHour ? now.Date.AddDays(1).AddHours(MorningHour) : back;
        if (habits.LeavesItRunning)
        {
            game.Minimise(back - now);
            Pass(Glance);
            game.WaitUntilPlaying();
        }
        else
        {
            game.Restart(away: back - now);
        }

        diary.NoteAbsence(back - now);
        // The coming sitting starts from the time played so far.
        _sittingEnds = diary.Played + habits.Visit;
        _nextLook.Clear();
    }
}
