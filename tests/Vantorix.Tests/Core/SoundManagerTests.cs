/*
 * Checks which sounds SoundManager starts, stops and mutes. Tests that count voices compare
 * Audio.PlayingVoiceCount before and after an action; tests of loudness and panning mix samples
 * and look at their peaks. Limits on repeated sounds depend on frames, so the tests place
 * World.RunFrame and RunFrames deliberately inside or outside the counted action.
 */
namespace Vantorix.Tests;

public class SoundManagerTests : GameTest
{
    const string Clip = "click";
    const string Effect = "explosion-small";

    public SoundManagerTests() => RunFrames(60);

    /// <summary>
    /// Returns the net change, which can be negative: a voice that ends gives -1, and one that ends
    /// while another starts gives 0.
    /// </summary>
    static int CountNewVoices(Action play)
    {
        int before = Audio.PlayingVoiceCount;
        play();
        return Audio.PlayingVoiceCount - before;
    }

    [Fact]
    public void Same_sound_effect_plays_at_most_three_times_per_frame()
    {
        SoundManager sounds = SoundManager.Instance;
        Assert.Equal(
            3,
            CountNewVoices(() =>
            {
                for (int i = 0; i < 5; i++)
                    sounds.PlayEffect(Effect);
            })
        );
        // The next frame allows the effect again, although it has just reached its limit of three.
        World.RunFrame();
        Assert.Equal(1, CountNewVoices(() => sounds.PlayEffect(Effect)));
    }

    [Fact]
    public void Button_click_plays_while_the_game_is_paused_but_not_twice_at_once()
    {
        // A speed of 0 pauses the game. The name "test" identifies the request, so that it can be
        // released under the same name.
        GameSpeed.Request("test", 0);
        SoundManager sounds = SoundManager.Instance;
        Assert.Equal(
            1,
            CountNewVoices(() =>
            {
                sounds.PlayInterfaceSound(Clip);
                sounds.PlayInterfaceSound(Clip);
            })
        );
        RunFrames(2);
        Assert.Equal(1, CountNewVoices(() => sounds.PlayInterfaceSound(Clip)));
    }

    [Fact]
    public void New_interface_sound_stops_a_longer_one_only_after_that_has_been_heard_for_a_moment()
    {
        SoundManager sounds = SoundManager.Instance;
        // In the same frame neither sound stops the other, hence two new voices.
        Assert.Equal(
            2,
            CountNewVoices(() =>
            {
                sounds.PlayInterfaceSound(Sounds.RewardClaim);
                sounds.PlayInterfaceSound(Sounds.TaskPopup);
            })
        );
        RunFrames(10);
        // The third sound adds a voice and an older one ends, which gives 0 in total. The frame
        // belongs to the counted action so that the stop is included.
        Assert.Equal(
            0,
            CountNewVoices(() =>
            {
                sounds.PlayInterfaceSound(Sounds.TaskReward);
                World.RunFrame();
            })
        );
    }

    [Fact]
    public void Several_beams_share_one_humming_sound_that_plays_while_any_of_them_is_active()
    {
        LoopingSound[] beams =
        [
            .. Enumerable.Range(0, 3).Select(static _ => new GameObject("Beam").Add<LoopingSound>()),
        ];
        Array.ForEach(beams, static beam => beam.SoundName = "beam-loop");
        // The net counts follow one shared voice: it starts with three beams (1), goes on while
        // the last beam is active (0), stops in the pause (-1), returns after it (1) and ends with
        // the last beam (-1).
        Assert.Equal(1, CountNewVoices(() => RunFrames(3)));
        beams[0].GameObject.Destroy();
        beams[1].GameObject.SetActive(false);
        Assert.Equal(0, CountNewVoices(() => RunFrames(30)));
        GameSpeed.Request("test", 0);
        Assert.Equal(-1, CountNewVoices(() => RunFrames(30)));
        GameSpeed.Release("test");
        Assert.Equal(1, CountNewVoices(() => RunFrames(30)));
        beams[2].GameObject.SetActive(false);
        Assert.Equal(-1, CountNewVoices(() => RunFrames(30)));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Pause_and_minimised_window_mute_all_sounds_except_those_of_the_interface(bool isMinimised)
    {
        // Returns the highest sample after two mixes into the same buffer; 0 means silence.
        // Looking only at positive peaks is enough because the samples filled in below are a
        // constant 9000.
        static float Loudness()
        {
            float[] frames = new float[2000];
            Audio.Mix(frames);
            Audio.Mix(frames);
            return frames.Max();
        }

        // Clips without samples get 20,000 constant ones, so that there is something to hear.
        // Samples that are already there stay.
        foreach (string clip in (string[])[Clip, Effect])
            SoundLibrary.Find(clip)!.Samples ??= [.. Enumerable.Repeat<short>(9000, 20_000)];
        _ = new TestShip();
        RunFrames(60);
        SoundManager sounds = SoundManager.Instance;
        sounds.PlayEffect(Effect);
        Assert.True(Loudness() > 0);
        if (isMinimised)
            Audio.IsWindowMinimised = true;
        else
            PausePopup.PauseBattle();
        Assert.Equal(0, Loudness());
        // The pause or the minimised window is still in effect here, so only the interface sound
        // can be heard. Switching sound off then silences that too.
        sounds.PlayInterfaceSound(Clip);
        Assert.True(Loudness() > 0);
        sounds.SetSoundEnabled(false);
        Assert.Equal(0, Loudness());
    }

    [Fact]
    public void Warning_sound_is_panned_to_the_position_of_its_object()
    {
        SoundLibrary.Find("warning")!.Samples ??= [.. Enumerable.Repeat<short>(9000, 20_000)];
        GameObject mark = new("Mark");
        // The object is inactive while its position and sound name are set, because the component
        // plays when it is enabled and needs both by then.
        mark.SetActive(false);
        mark.Transform.Position = new Vector2(-3, 0);
        mark.Add<SoundOnEnable>().SoundName = "warning";
        mark.SetActive(true);
        World.RunFrame();
        float[] frames = new float[2000];
        Audio.Mix(frames);
        Audio.Mix(frames);
        // The samples of the two stereo channels alternate. At x = -3, the channel at even indexes
        // must peak more than 1.2 times as high as the other.
        Assert.True(
            frames.Where(static (_, i) => i % 2 == 0).Max() > 1.2f * frames.Where(static (_, i) => i % 2 == 1).Max()
        );
    }

    /// <summary>
    /// Asks for the sound manager while its own object is being removed, the moment at which a new
    /// manager could be created by mistake.
    /// </summary>
    sealed class SoundOnDisable : Component
    {
        protected override void OnDisable() => SoundManager.Instance.PlayEffect(Effect);
    }

    [Fact]
    public void Sound_played_while_the_world_is_reset_does_not_recreate_the_sound_manager()
    {
        _ = SoundManager.Instance;
        new GameObject("Last").Add<SoundOnDisable>();
        World.Reset();
        Assert.False(SoundManager.HasInstance);
    }

    [Fact]
    public void Shots_are_louder_while_the_ship_has_a_special_power()
    {
        // Only the flag differs between the two calls, so the other arguments cannot cause the
        // difference.
        static float Volume(bool isSpecial) => SoundManager.CalculateShotVolume(10, 0.57f, isSpecial);
        Assert.True(Volume(isSpecial: true) > Volume(isSpecial: false));
    }
}
