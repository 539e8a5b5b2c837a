/*
 * Checks the game's sound by rendering the mixer into sample buffers and by reading the channels'
 * levels in decibels. Songs, effects, muting, ducking and the dwarfs' stems are started through
 * the SoundManager, while some tests create voices on the mixer directly. Tests that listen to
 * samples synthesise their clips first, so that rendering does not depend on background work. Host
 * waits and steps move the fades along, and Render yields the audio itself, as interleaved frames
 * with one value for each loudspeaker.
 */
using Fernhollow.Engine.Audio;
using Fernhollow.Game.Core;
using Fernhollow.Game.Ui.Screens;
using Fernhollow.Game.Ui.Sound;
using Fernhollow.Model.Garden;

namespace Fernhollow.Game.Tests.Ui;

public sealed class SoundTests : IDisposable
{
    private readonly TestHost _host = new();
    private readonly SoundManager _sound;
    private readonly Mixer _mixer;

    public SoundTests()
    {
        GameSettings.Current = new GameSettings { ServerUrl = "" };
        _ = new GameManager();
        _sound = _host.Add(new SoundManager());
        _mixer = _sound.GetAudioMixer();
        _host.Step();
    }

    public void Dispose() => _host.Dispose();

    [Fact]
    public void Songs_that_play_together_stay_in_step()
    {
        var stems = Enum.GetNames<SoundNameDwarf>().Select(stem => Assert.Single(SoundBank.Current.Takes(stem))).ToList();
        // The longest stem sets the length of the song, and the others must divide it without
        // remainder, or they would drift apart as they loop. 36.57 seconds are 16 bars of four
        // beats at 105 beats a minute: 16 × 4 × 60 / 105.
        var song = stems.MaxBy(stem => stem.Frames)!;
        Assert.Equal(36.57, song.Length, 2);
        Assert.All(stems, stem => Assert.Equal(0, song.Frames % stem.Frames));
        // A theme, its melodies and its elf version must all have the same number of frames, so
        // that they can play side by side.
        foreach (var theme in Enum.GetNames<SoundNameBGM>().Skip(1))
        {
            var takes = new[] { theme, theme + "Layer", theme + "Elf" }.Select(SoundBank.Current.Takes).ToList();
            Assert.Single(takes.SelectMany(clips => clips).DistinctBy(clip => clip.Frames));
        }
    }

    [Fact]
    public void Every_sound_is_audible_unclipped_and_starts_and_ends_without_a_click()
    {
        // ToList forces the lazy query to run, which starts all clips at once before the loop
        // waits for them one by one.
        _ = SoundBank.Current.Clips.Select(clip => clip.PrepareAsync()).ToList();
        Assert.All(SoundBank.Current.Clips, clip =>
        {
            var samples = Synthesise(clip).Select(sample => sample / (float)short.MaxValue).ToArray();
            Assert.InRange(samples.Max(MathF.Abs), 0.02f, 0.81f);
            // A loop jumps from its last sample to its first, so that jump may be no larger than
            // the steepest step within the clip. A clip that plays once must have nearly equal
            // first and last samples.
            var steepest = samples.Zip(samples[1..], (a, b) => MathF.Abs(a - b)).Max();
            Assert.True(MathF.Abs(samples[^1] - samples[0]) <= (clip.Loops ? steepest : 0.001f), clip.Name);
        });
    }

    /// <summary>
    /// A level of -20 decibels is a factor of 10^(-20/20) = 0.1. At -80 the factor is at most
    /// 0.0001, which rounds to 0 at three decimals.
    /// </summary>
    [Theory]
    [InlineData(Channel.Master, -20, 0.1f, 0.1f)]
    [InlineData(Channel.Effects, -80, 0, 1)]
    [InlineData(Channel.Music, -80, 1, 0)]
    public void An_effect_and_a_dwarfs_song_are_scaled_by_the_channels_above_them_only(
        string channel, float decibels, float effect, float song)
    {
        var clip = SoundBank.Current.Takes("ButtonPay")[0];
        Synthesise(clip);
        _mixer["Harp"] = _mixer[Channel.Stems] = 0;
        Action[] sounds = [() => _sound.PlayNormalSound(SoundName.ButtonPay), () => _mixer.CreateVoice("Harp").Play(clip)];
        // The list must be filled before the channel is changed; left lazy, the query would
        // measure the reference peaks at the lowered level.
        var full = sounds.Select(Peak).ToList();
        _mixer[channel] = decibels;
        Assert.Equal([effect, song], sounds.Zip(full, (play, before) => MathF.Round(Peak(play) / before, 3)));

        float Peak(Action play)
        {
            var block = new float[2 * Mixer.SampleRate * Mixer.Channels];
            play();
            _mixer.Render(block);
            return block.Max();
        }
    }

    [Fact]
    public void A_minimised_game_is_silent_and_goes_on_where_it_was()
    {
        Synthesise(SoundBank.Current.Takes("ButtonPay")[0]);
        var block = new float[2 * Mixer.SampleRate * Mixer.Channels];
        _sound.PlayNormalSound(SoundName.ButtonPay);

        foreach (var paused in new[] { true, false })
        {
            _host.Host.SetPaused(paused);
            _mixer.Render(block);
            // The sound is not played again after the pause, so what is heard in the second round
            // is the rest of the same sound.
            Assert.Equal(paused, block.Max() == 0);
        }
    }

    [Fact]
    public void A_sound_that_is_cut_off_or_comes_in_halfway_makes_no_click()
    {
        var (song, voice) = (SoundBank.Current.Takes("Bass")[0], _mixer.CreateVoice(Channel.Master));
        var samples = Synthesise(song);
        // The loudest sample is the worst place to cut in or out, since the jump to or from
        // silence is greatest there.
        var crest = (double)Array.IndexOf(samples, samples.Max()) / Mixer.SampleRate;
        var (block, last) = (new float[8 * Mixer.Channels], 0f);
        Action[] cuts =
        [
            () => voice.Play(song, crest), () => _host.Host.SetPaused(true), () => _host.Host.SetPaused(false),
            () => voice.Play(song), () => voice.Play(song, crest), voice.Stop,
        ];
        Assert.All(cuts, cut =>
        {
            cut();
            // Each block is 8 frames long. The last frame of one block is compared with the first
            // of the next, on one side, so a sudden jump caused by the cut would exceed the
            // tolerance.
            _mixer.Render(block);
            (var before, last) = (last, block[^Mixer.Channels]);
            Assert.Equal(before, block[0], 0.002f);
        });
    }

    [Fact]
    public void A_song_keeps_its_samples_until_the_last_voice_has_done_with_it()
    {
        var (song, voice, twin) = (SoundBank.Current.Takes("Bass")[0], _mixer.CreateVoice(Channel.Master), _mixer.CreateVoice(Channel.Master));
        var samples = Synthesise(song);
        voice.Play(song);
        twin.PlayInStepWith(voice, song);
        // Playing the song again on the same voice must not count as a second user: one Stop
        // releases it, and the twin alone then keeps the samples alive. Once the twin stops, a
        // fresh array proves that they were let go.
        voice.Play(song);
        voice.Stop();
        Assert.Same(samples, Synthesise(song));

        twin.Stop();
        Assert.NotSame(samples, Synthesise(song));
    }

    [Fact]
    public void The_two_loudspeakers_differ_but_neither_drowns_the_other()
    {
        var song = SoundBank.Current.Takes("Harp")[0];
        Synthesise(song);
        var block = new float[Mixer.SampleRate * Mixer.Channels];
        _mixer.CreateVoice(Channel.Master).Play(song);
        _mixer.Render(block);
        var sides = block.Chunk(Mixer.Channels).ToList();

        // The first ratio compares the difference between the sides with the left side's loudness,
        // so identical sides would give 0. The second compares the loudness of left and right,
        // where 1 is an even balance.
        Assert.InRange(sides.Average(side => MathF.Abs(side[0] - side[1])) / sides.Average(side => MathF.Abs(side[0])), 0.1f, 1);
        Assert.InRange(sides.Average(side => MathF.Abs(side[0])) / sides.Average(side => MathF.Abs(side[1])), 0.7f, 1.4f);
    }

    /// <summary>
    /// The expected places come to 23.2 and about 24.3 seconds. After the short stay the theme has
    /// simply run on: 20 + 0.2 + 3.
    /// </summary>
    [Theory]
    [InlineData(0.2, 20 + 0.2 + 3)]
    [InlineData(5, 87.27 / 4 + 3 - 0.5)]
    public void After_a_trip_to_town_the_garden_goes_on_with_its_own_theme_and_a_melody_in_step(double stay, double place)
    {
        foreach (var (theme, seconds) in new[] { (SoundNameBGM.First, 20), (SoundNameBGM.Second, stay), (SoundNameBGM.First, 3) })
        {
            _sound.PlayBGM(theme, 0.5f);
            _sound.PlayBGMLayerSong(0.5f);
            _host.Wait(seconds);
        }

        var song = Synthesise(SoundBank.Current.Takes("First")[0]);
        var melodies = SoundBank.Current.Takes("FirstLayer").Select(Synthesise).ToList();
        var block = new float[Mixer.SampleRate / 10 * Mixer.Channels];
        _mixer.Render(block);
        // The last 100 frames are averaged over both sides and scaled to 16-bit values, to be
        // comparable with the clips' own samples.
        var heard = block.Chunk(Mixer.Channels).TakeLast(100).Select(sides => sides.Average() * short.MaxValue).ToList();
        // The search covers a fifth of a second from the expected place. Theme and melody are read
        // at the same offset, so a match within 10 steps at all 100 frames shows that the two are
        // in step.
        Assert.Contains(Enumerable.Range((int)(place * Mixer.SampleRate), Mixer.SampleRate / 5), start => melodies.Exists(melody =>
            heard.Index().All(sample => MathF.Abs(song[start + sample.Index] + melody[start + sample.Index] - sample.Item) < 10)));
    }

    [Fact]
    public void A_sixth_sound_cuts_off_the_fifth_and_a_stopped_loop_frees_its_voice()
    {
        var voices = Enumerable.Range(0, 6).Select(_ => _sound.PlayNormalSound(SoundName.BeeLoop, loop: true)).ToList();
        // There are five voices, numbered 0 to 4. The sixth sound gets 0 again, the voice of the
        // fifth. Once loop 3 has been stopped, the next sound takes that free voice.
        Assert.Equal([1, 2, 3, 4, 0, 0], voices);

        _sound.StopLoopedSound(3);
        _host.Wait(0.6);

        Assert.Equal(3, _sound.PlayNormalSound(SoundName.Tab));
    }

    [Fact]
    public void What_happens_to_many_things_at_once_sounds_once()
    {
        // Four requests at the same moment share one voice; a tenth of a second later the same
        // sound counts as new and gets the next voice.
        Assert.Single(Enumerable.Range(0, 4).Select(_ => _sound.PlayNormalSound(SoundName.Ripe, pitch: true)).Distinct());
        _host.Wait(0.1);
        Assert.Equal(2, _sound.PlayNormalSound(SoundName.Ripe, pitch: true));
    }

    [Fact]
    public void Ducking_ends_at_full_volume_even_on_slow_frames()
    {
        _sound.PlaySpecialSound(SoundName.LevelUpIntro, 2.5f);
        var heard = new List<float>();
        for (var frame = 0; frame < 20; frame++)
        {
            // Twenty frames of 0.3 seconds make 6 seconds in coarse steps. A frame may jump past
            // the end of a fade, and the level must still land on exactly 0.
            _host.Step(TimeSpan.FromSeconds(0.3));
            heard.Add(_mixer[Channel.Normal]);
        }

        Assert.Equal((-80, 0), (heard.Min(), heard[^1]));
    }

    [Fact]
    public void A_stem_comes_in_on_the_bar_and_is_remembered_for_its_kind_of_garden()
    {
        // Four beats at 105 a minute last about 2.286 seconds.
        const double Bar = 4 * 60.0 / 105;
        _sound.StartDwarfEvent(GardenType.Bee);
        _host.Wait(Bar + 0.04);
        Assert.Equal((2, -80, 0), (_sound.Metronom.CurrentBeatInSong, _mixer[Channel.Theme], _mixer["Bass"]));

        _sound.TriggerSelectedDwarf(SoundNameDwarf.Harp);
        // The harp is requested just after a bar line. Shortly before the next line it is still
        // fading in, and shortly after it has full volume. With bass and harp singing, the stems'
        // channel is at -2.05, twice the -1.025 of a single stem.
        _host.Wait(Bar - 0.2);
        Assert.InRange(_mixer["Harp"], -79, -1);
        _host.Wait(0.3);
        Assert.Equal((0, -2.05f), (_mixer["Harp"], _mixer[Channel.Stems]));

        foreach (var (garden, harp) in new[] { (GardenType.Monster, -80), (GardenType.Bee, 0) })
        {
            _sound.StopDwarfEvent();
            _host.Wait(2);
            _sound.StartDwarfEvent(garden);
            _host.Wait(2);
            Assert.Equal(harp, _mixer["Harp"]);
        }
    }

    [Fact]
    public void Between_theme_and_song_there_is_no_hole_and_the_song_is_let_go_of()
    {
        var samples = Synthesise(SoundBank.Current.Takes("Bass")[0]);
        foreach (var change in new[] { () => _sound.StartDwarfEvent(GardenType.Bee), _sound.StopDwarfEvent })
        {
            change();
            for (var frame = 0; frame < 100; frame++)
            {
                _host.Step();
                // The louder of the two channels is checked after every step, so a moment in which
                // both are quiet cannot slip through.
                Assert.InRange(MathF.Max(_mixer[Channel.Theme], _mixer[Channel.Stems]), -10, 0);
            }
        }

        Assert.NotSame(samples, Synthesise(SoundBank.Current.Takes("Bass")[0]));
    }

    [Fact]
    public void Who_leaves_while_dwarfs_join_the_song_does_not_hear_them_in_the_next_garden()
    {
        _sound.StartDwarfEvent(GardenType.Monster);
        _sound.SingOnly(Enum.GetValues<SoundNameDwarf>().Skip(1).ToList());
        // Half a second is less than a bar, so the dwarfs are still on their way in when the
        // garden is left. The later wait of 4 seconds is longer than a bar, enough for a leftover
        // entry to be heard.
        _host.Wait(0.5);
        _sound.StopDwarfEvent();
        _host.Wait(0.5);
        _sound.StartDwarfEvent(GardenType.Bee);
        _sound.SingOnly([]);
        _host.Wait(4);

        Assert.Equal(["Bass"], Enum.GetNames<SoundNameDwarf>().Where(stem => _mixer[stem] > MixerChannel.Silent));
        Assert.Equal(-1.025f, _mixer[Channel.Stems]);
    }

    [Theory]
    [InlineData(false, 0, -80)]
    [InlineData(true, -80, -1.025f)]
    public void A_screen_mutes_theme_and_song_until_it_is_gone_and_then_they_are_as_loud_as_before(bool dwarfsSing, float theme, float song)
    {
        var screen = _host.Add(new Fanfare());
        if (dwarfsSing)
        {
            _sound.StartDwarfEvent(GardenType.Bee);
        }

        // Calling the mute with a hidden screen brings the levels back. The second pass shows that
        // the level to return to is not overwritten by the muted one.
        foreach (var isShown in new[] { true, false, true, false })
        {
            screen.Active = isShown;
            _sound.MuteBGMLayer(screen);
            _host.Wait(1.5);
            Assert.Equal(isShown ? (-80, -80) : (theme, song), (_mixer[Channel.Theme], _mixer[Channel.Stems]));
        }

        // The screen is still shown here, so the levels must return because of the explicit unmute
        // and not because the screen has gone.
        screen.Active = true;
        _sound.UnmuteBGMLayer();
        _host.Wait(1.5);
        Assert.Equal((theme, song), (_mixer[Channel.Theme], _mixer[Channel.Stems]));
    }

    // The host belongs to the test's thread, so the test blocks and does not await.
    private static short[] Synthesise(AudioClip clip) => clip.PrepareAsync().GetAwaiter().GetResult();

    private sealed class Fanfare : Screen
    {
        protected override Node Build() => new();
    }
}
