/*
 * Runs a snail race on screen, from choosing a team to asking for the result. Opening sets up the
 * lanes for the level, then either resumes a running race or offers the team used last. A start
 * request answered by the server leads through the countdown to Run, which sets the current race.
 * From then on the frame update moves the lanes by elapsed time until the race is over, and Finish
 * asks the server to settle it. Rivals are drawn from generators seeded by the level, so their
 * looks and names stay the same at each opening.
 */
using Fernhollow.Foundation.Ui.Popups;
using Fernhollow.Game.Core;
using Fernhollow.Game.Core.Timing;
using Fernhollow.Game.MonsterPlants.Plants;
using Fernhollow.Game.Ui.Currency;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Attractions.Config;
using Fernhollow.Model.Attractions.Snails;
using Fernhollow.Model.Core.Config;

namespace Fernhollow.Game.Attractions.Snails;

/// <summary>The level to race, and the race if it is running already.</summary>
public sealed record SnailRacePopupData(DataRaceTracks RaceTrack, DataRaceTrackLevels RaceTrackLevel, SnailRaceData? RunningRace = null)
    : IPopupData;

/// <summary>The save blob of the team that raced last.</summary>
public sealed record SnailRaceSavedata(int LastUsedSnailId, int LastUsedDwarfId)
{
    public const string BlobKey = "SnailRaceLastUsed";
}

/// <summary>The racecourse. The player's distance follows from the server's record; the rivals exist only here.</summary>
public sealed partial class UISnailrace : Screen<SnailRacePopupData>, IUpdate
{
    /// <summary>
    /// RivalNames must not be smaller than the number of rivals, because each rival draws until it
    /// gets a name that is still unused.
    /// </summary>
    private const int RivalNames = 8, CountdownSeconds = 3;
    /// <summary>
    /// How long the goal message stays at full size before it shrinks.
    /// </summary>
    private const float GoalSeconds = 1.5f;

    /// <summary>A rival falls short of the winning distance by up to this share.</summary>
    private const float RivalsShortfall = 0.1f;

    /// <summary>The race while it runs on the screen: not during the countdown, nor once its finish has been asked for.</summary>
    private SnailRaceData? _race;

    /// <summary>
    /// The seconds on the timer label. Run sets it to -1, which no remaining time matches at the
    /// start, so the first standings refresh the timer and the placements.
    /// </summary>
    private int _shownSeconds;
    /// <summary>
    /// Remembers the last standings, so that the celebration fires once, on the step across the
    /// goal.
    /// </summary>
    private bool _isPastGoal;

    protected override bool Dims => false;

    private static SubModule_Snails Module => SubModule_Snails.Instance;

    private static FernConfigData Config => ConfigManager.Config;

    private SnailTeam Team => Lanes[0].Team;

    private DataRaceTrackLevels Level => Data.RaceTrackLevel;

    void IUpdate.Update()
    {
        if (_race is not { } race)
        {
            return;
        }

        var now = FernDateTime.UtcNow;
        // The race counts its duration in seconds, while the level's duration is in minutes.
        var secondsLeft = race.Duration - race.SecondsRun(now);
        // Standings come before the check for the end, so the lanes show their last distances when
        // the finish is requested.
        ShowStandings(race, now, glides: secondsLeft > 0);
        if (secondsLeft <= 0)
        {
            Finish();
            return;
        }

        // Metres per minute needed to win. With 600 m in 10 minutes that is 60, so a snail at 90
        // scrolls at 1.5. The ratio is capped at 2 before a spurt multiplies it.
        var winningSpeed = (float)Level.MinDistanceForWin / Level.Duration;
        foreach (var lane in Lanes)
        {
            lane.Scroll(Math.Min(lane.Speed / winningSpeed, 2) * Math.Max(lane.Team.SpurtLeft, 1));
        }

        // Food is offered again once the waiting time has passed, but not while a boost request is
        // still under way.
        if (race.NextBoost < now && !GameManager.SaveModule.IsPending(ApiCalls_Snails.BoostRace))
        {
            Team.SetFood(race.ProductId, race.ProductAmount);
        }
    }

    protected override void Initialize()
    {
        this.SlideOverScene();
        CityButton.Clicked.Add(OnClickClose);
        StartButton.Clicked.Add(StartRace);
        // Each choice changes one half of the team and passes the other half on as it is.
        Team.DwarfChosen += dwarfId => SetPlayer(dwarfId, Team.SnailId);
        Team.SnailChosen += snailId => SetPlayer(Team.DwarfId, snailId);
        Team.Fed += Module.BoostSnailRace;
        Module.OnStartSnailRace += StartRaceSuccess;
        Module.OnStartSnailRaceFail += _ => StopAwaiting();
        Module.OnBoostSnailRace += HandleBoostSuccess;
        Module.OnFinishSnailRace += HandleFinish;
        Module.OnFinishSnailRaceFail += _ => StopAwaiting();
    }

    protected override void OnOpened()
    {
        // Without a race the frame update does nothing, so the lanes can be set up undisturbed
        // until Run.
        _race = null;
        _countdownText.Active = false;
        _title.Text = $"{Data.RaceTrack.TranslatedName} LVL {Level.Level}";
        _goal.Text = $"{"Snailrace_Goal".Translate()} {CurrencyHelper.GetAmountFormated(Level.MinDistanceForWin)} m";
        ShowTime((int)TimeSpan.FromMinutes(Level.Duration).TotalSeconds);
        SetRaceTracks();
        if (Data.RunningRace is { } race)
        {
            LockTeam(race);
            Run(race);
            RebuildLayout();
            // No gliding here: the lanes jump to where the race stands by now, and a goal passed
            // before the opening is not celebrated again.
            ShowStandings(race, FernDateTime.UtcNow, glides: false);
            return;
        }

        // A half of the team that is no longer owned, or is in use, is left empty for the player
        // to choose.
        var last = GameManager.SaveModule.GetSavedData<SnailRaceSavedata>(SnailRaceSavedata.BlobKey) ?? new(0, 0);
        SetPlayer(
            Submodule_MonsterPlants.Instance.GetOwnedSingingDwarfById(last.LastUsedDwarfId) is { IsInUse: false } dwarf ? dwarf.Id : null,
            Module.GetOwnedSnailById(last.LastUsedSnailId) is { IsInUse: false } snail ? snail.SnailId : null);
    }

    protected override void OnHidden()
    {
        // Stopping the routines also ends a countdown, which would otherwise go on to start the
        // race on a hidden screen.
        _race = null;
        StopAllRoutines();
    }

    // The order of the draws decides who the rivals of a level are.
    private void SetRaceTracks()
    {
        var generator = new RaceGenerator((uint)Level.Id);
        var names = new HashSet<uint>();
        // The player's lane takes the first draw too, so the rivals' draws begin with the second.
        Lanes[0].Reset(Data.RaceTrack, generator.Below(uint.MaxValue), GameManager.User.UserName ?? "");
        for (var i = 1; i < Lanes.Length; i++)
        {
            // With two competitors, lanes 1 and 2 are active and lane 3 is off. A lane that is off
            // takes no draws here.
            Lanes[i].Active = i <= Level.CompetitorAmount;
            if (Lanes[i].Active)
            {
                var seed = generator.Below(uint.MaxValue);
                // The drawn numbers serve directly as ids, which relies on dwarf and snail ids
                // running from 1 without gaps.
                Lanes[i].Team.Show(generator.Between(1, Config.Dwarfs.Count), generator.Between(1, Config.Snails.Count), canChange: false);
                Lanes[i].Reset(Data.RaceTrack, seed, $"npcsnailname_{NewName() + 1}".Translate());
            }
        }

        uint NewName()
        {
            // A name already taken costs a further draw, which shifts all draws after it. The set
            // makes sure that no two rivals share a name.
            var name = generator.Below(RivalNames);
            return names.Add(name) ? name : NewName();
        }
    }

    private void SetPlayer(int? dwarfId, int? snailId)
    {
        Team.Show(dwarfId, snailId, canChange: true);
        StartButton.Active = true;
        // A race needs both halves of the team, so the button stays visible but cannot be pressed
        // until both are chosen.
        StartButton.Interactable = dwarfId is not null && snailId is not null;
    }

    /// <summary>
    /// Shows the team from the race record instead of the current choice, and takes away the means
    /// to change it or start again.
    /// </summary>
    private void LockTeam(SnailRaceData race)
    {
        Team.Show(race.Dwarf.DwarfId, race.Snail.SnailId, canChange: false);
        StartButton.Active = false;
    }

    private void StartRace()
    {
        if (Team is { DwarfId: { } dwarfId, SnailId: { } snailId })
        {
            // The wait ends in StartRaceSuccess or in the handler for a failed start.
            AwaitAnswer(showOverlay: false);
            Module.StartSnailRace(dwarfId, snailId, Level.Id);
        }
    }

    private void StartRaceSuccess(SnailRaceData race)
    {
        StopAwaiting();
        LockTeam(race);
        GameManager.SaveModule.SetSaveData(SnailRaceSavedata.BlobKey, new SnailRaceSavedata(race.Snail.SnailId, race.Dwarf.DwarfId));
        // The start moves back by the length of the countdown, so the snail sets off from zero at
        // GO. Without the shift it would already have run for three seconds.
        StartRoutine(CountDown(race with { Start = race.Start.AddSeconds(CountdownSeconds) }));
    }

    private IEnumerator<Wait> CountDown(SnailRaceData race)
    {
        for (var count = 0; count < CountdownSeconds; count++)
        {
            // Calls 3, 2 and 1 at volumes 0.5, 0.55 and 0.6, a second apart.
            Call($"{CountdownSeconds - count}", SoundName.SnailRaceCountDown, volume: 0.5f + (0.05f * count));
            yield return Wait.Seconds(1);
        }

        Call("GO", SoundName.SnailRaceStart, volume: 0.75f);
        Run(race);
    }

    private void Call(string text, SoundName sound, float volume, float seconds = 0.25f)
    {
        SoundManager.Instance.PlayNormalSound(sound, volume: volume);
        _countdownText.Text = text;
        _countdownText.Scale = Vector2.Zero;
        _countdownText.Active = true;
        // Stopping the tweens drops the shrinking still planned for the previous call, which would
        // otherwise hide this one.
        _countdownText.StopTweens();
        // By default the text grows for 0.5 seconds, stays for 0.25 and shrinks for 0.25, which
        // fills exactly one step of the countdown. The goal message takes 2.25 seconds in all.
        _countdownText.ScaleTo(1, 0.5f, Ease.OutBack).Then(() => _countdownText.ScaleTo(0, 0.25f).Delayed(seconds));
    }

    // A level's rivals keep their pace for a day.
    private void Run(SnailRaceData race)
    {
        var day = new RaceGenerator((uint)(Level.Id + Time.UtcNow.Day));
        foreach (var lane in Lanes)
        {
            // Speeds are in metres per minute. For 600 m in 10 minutes a rival gets between 54 and
            // 60, so over the full time it covers 540 to 600 m. The player's speed comes from the
            // race record and takes no draw.
            lane.Speed = lane == Lanes[0] ? race.Speed : (1 - day.Fraction(RivalsShortfall)) * Level.MinDistanceForWin / Level.Duration;
            lane.Team.SetRunning(true);
        }

        // Set last, because the frame update starts using the lane speeds as soon as there is a
        // race.
        _race = race;
        _shownSeconds = -1;
    }

    /// <summary>
    /// Works out every distance afresh from the elapsed time instead of adding up steps, so skipped
    /// frames or a reopened screen cause no drift.
    /// </summary>
    private void ShowStandings(SnailRaceData race, DateTime now, bool glides)
    {
        var run = TimeSpan.FromSeconds(race.SecondsRun(now));
        var hasMoved = false;
        foreach (var lane in Lanes)
        {
            var distance = lane == Lanes[0] ? race.DistanceAt(now) : lane.Speed * run.TotalMinutes;
            // Compared before SetProgress replaces the lane's distance. Only whole metres count,
            // which keeps the labels from being rewritten each frame.
            hasMoved |= (int)distance != lane.Distance;
            lane.SetProgress(distance, Level.MinDistanceForWin, glides);
        }

        // Rounded up, so 0.2 seconds left still shows as 1 and zero appears only at the end.
        var secondsLeft = (int)Math.Ceiling(race.Duration - run.TotalSeconds);
        var wasPastGoal = _isPastGoal;
        _isPastGoal = Lanes[0].Distance >= Level.MinDistanceForWin;
        if (_isPastGoal && !wasPastGoal && glides)
        {
            Lanes[0].Celebrate();
            Call("Snailrace_GoalReached".Translate(), SoundName.ReceiveItem, volume: 1, seconds: GoalSeconds);
        }

        if (hasMoved || secondsLeft != _shownSeconds)
        {
            ShowTime(secondsLeft);
            // While all lanes stand at 0 m, distance would merely give the lane order, so the
            // speeds decide the places.
            CheckPlacements(bySpeed: Array.TrueForAll(Lanes, lane => lane.Distance == 0));
        }
    }

    private void ShowTime(int seconds)
    {
        _shownSeconds = seconds;
        _timerText.Text = $@"{"snailrace_time".Translate()}{TimeSpan.FromSeconds(seconds):hh\:mm\:ss}";
    }

    // The order is stable, so the player wins a tie.
    private void CheckPlacements(bool bySpeed)
    {
        // Lanes that are off take no place: with two rivals the places run from 1 to 3.
        var order = Lanes.Where(lane => lane.Active).OrderByDescending(lane => bySpeed ? lane.Speed : lane.Distance);
        foreach (var (place, lane) in order.Index())
        {
            lane.SetPlacement(place + 1);
        }
    }

    private void HandleBoostSuccess(SnailRaceData race)
    {
        if (_race is not null)
        {
            // Keeps the start used on this screen, which may include the countdown's shift. Taking
            // the start from the answer would make the snail jump. An answer that arrives when no
            // race is running here is ignored.
            _race = race with { Start = _race.Start };
            Team.Spurt();
        }
    }

    private void Finish()
    {
        // Cleared first, so the next frame cannot ask for the finish a second time.
        _race = null;
        Array.ForEach(Lanes, lane => lane.Team.SetRunning(false));
        SoundManager.Instance.PlayNormalSound(SoundName.SnailRaceWin);
        AwaitAnswer(showOverlay: false);
        Module.FinishSnailRace();
    }

    /// <summary>
    /// The server's distance decides the win, not the one shown in the lane. The snail is the one
    /// still standing in the player's lane.
    /// </summary>
    private void HandleFinish(FinishSnailRaceResponseData result)
    {
        StopAwaiting();
        GameManager.OpenPopup<UISnailraceFinish>(new SnailRaceFinishPopUpData(result.Distance, result.Rewards.SC, result.Rewards.XP)
        {
            IsWon = result.Distance >= Level.MinDistanceForWin,
            SnailId = Team.SnailId.GetValueOrDefault(),
        });
    }
}
