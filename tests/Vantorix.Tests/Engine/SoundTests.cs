/*
 * Checks sound from its text description to the mixed output: error messages, playing time, voice
 * limits, fades, loudness and the words that alter a sound. Playback tests go through the static
 * Audio class and advance time with RunFrames or pull values directly with Mix. The rendering
 * tests need no playback, as they compare finished buffers. Expected values are mostly ratios or
 * tolerances, so they do not depend on exact samples.
 */
namespace Vantorix.Tests;

public class SoundTests : GameTest
{
    [Theory]
    [InlineData("sound a\n  sine picth 3", "x.txt:2: unknown word \"picth\"")]
    [InlineData("sound a\n\n# note\n  sine decay soon", "x.txt:4: \"decay\" needs a value, not \"soon\"")]
    [InlineData("sound a\n  wobble 3", "x.txt:2: unknown word \"wobble\"")]
    [InlineData("sound a\nsound a", "x.txt:2: there are two sounds called \"a\"")]
    [InlineData("music m\npart p\n chords Am H", "x.txt:3: \"H\" is not a chord")]
    [InlineData(
        "music m\ninstrument i\n sine\npart p\n chords Am\n i A4:12",
        "x.txt:6: the notes fill 12 sixteenths, but part \"p\" has 16"
    )]
    [InlineData("music m\nplay p", "x.txt:2: there is no part \"p\"")]
    [InlineData("music m\npart p\n chords Am\nplay p+up", "x.txt:4: \"p+up\" is not a part")]
    public void Error_in_the_sound_data_is_reported_once_with_its_file_and_line(string text, string expected) =>
        Assert.StartsWith(expected, Assert.Single(SoundLibrary.FindErrors("x.txt", text)));

    /// <summary>
    /// Accepts being opened but drops the fill callback, so it never asks for samples. A sound can
    /// then only end if its time is counted without the device.
    /// </summary>
    sealed class LostAudioDevice : IAudioDevice
    {
        public bool IsPlaying => false;

        public void Open(int rate, AudioFill fill) { }

        public void Close() { }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Sound_has_its_normal_duration_even_without_a_working_audio_device(bool isGone)
    {
        if (isGone)
            Audio.OpenDevice(new LostAudioDevice());
        AudioSource source = new GameObject("speaker").Add<AudioSource>();
        source.Clip = "explosion-large";
        // Seconds become whole frames at 60 a second, rounded down. The checks at length - 1 and
        // length + 2 frames leave room for that rounding.
        int length = (int)(Audio.GetDuration(source.Clip) * 60);
        source.Play();
        RunFrames(length - 1);
        Assert.True(source.IsPlaying);
        RunFrames(3);
        Assert.False(source.IsPlaying);

        source.Loop = true;
        source.Play();
        // Twice the duration would have ended a sound that does not loop.
        RunFrames(length * 2);
        Assert.True(source.IsPlaying);
        source.GameObject.SetActive(false);
        Assert.False(source.IsPlaying);
        Audio.CloseDevice();
    }

    [Fact]
    public void Repeated_sounds_keep_a_minimum_gap_and_the_number_of_voices_is_limited()
    {
        Audio.Play("click", minGap: 0.1f);
        // No frame has passed since the first click, so the gap of 0.1 seconds is not over and no
        // second voice may start.
        Audio.Play("click", minGap: 0.1f);
        Assert.Equal(1, Audio.PlayingVoiceCount);
        // An unknown name must not throw.
        Audio.Play("no such sound");
        for (int i = 0; i < 200; i++)
        {
            Audio.Play("explosion-large");
            RunFrames(1);
        }
        // The lower bound shows that explosions may overlap, and the upper one that 200 requests
        // do not pile up.
        Assert.InRange(Audio.PlayingVoiceCount, 3, 12);
    }

    /// <summary>It fades, because a sudden change would click.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Sound_that_is_playing_fades_when_it_or_its_group_is_switched_off(bool isGroup)
    {
        AudioSource source = new GameObject("speaker").Add<AudioSource>();
        source.Clip = "explosion-large";
        // Fills in a constant level if the sound has no samples yet, so that a change in the
        // output comes from the volume and not from the wave. Samples that exist are kept.
        SoundLibrary.Find(source.Clip)!.Samples ??= [.. Enumerable.Repeat<short>(9000, 20_000)];
        source.Play();
        float[] before = new float[2000];
        float[] after = new float[2000];
        Audio.Mix(before);
        if (isGroup)
            Audio.SetGroupVolume("SFX", -80);
        else
            source.Volume = 0;
        Audio.Mix(after);
        // Without this check a silent sound would pass the two below. Those demand that the second
        // buffer starts where the first ended, and that the fade is over within its 2000 values.
        Assert.NotEqual(0, before[^1]);
        Assert.Equal(before[^1], after[1], tolerance: 0.01f);
        Assert.Equal(0, after[^1], tolerance: 0.01f);
    }

    [Theory]
    [InlineData(-30)]
    [InlineData(-18)]
    public void Finished_sound_has_the_loudness_that_was_asked_for(float decibels)
    {
        StereoBuffer sound = new(StereoBuffer.SecondsToFrames(1));
        // A peak of 0.01 is -40 decibels, so the sound must be raised by roughly 10 or 22
        // decibels.
        for (int i = 0; i < sound.FrameCount; i++)
            sound.Left[i] = sound.Right[i] = 0.01f * MathF.Sin(0.1f * i);
        Mastering.Normalise(sound, decibels, measureAll: true);
        // The power of a sine with this peak, for both ears together.
        float peak = sound.Left.Max();
        // A sine with peak p has the power p²/2 in each ear, so p² for both, and 10 * log10(p²) is
        // 20 * log10(p). For -18 decibels the peak is about 0.126.
        Assert.Equal(decibels, 20 * MathF.Log10(peak), tolerance: 4f);
    }

    /// <summary>The numbers say how the sound b differs from the sound a, as factors.</summary>
    [Theory]
    [InlineData("same b a", 1, 1, 1)]
    [InlineData("same b a gain 2", 1, 2, 1)]
    [InlineData("same b a pitch 2", 0.5f, 1, 2)]
    [InlineData("same b a pitch 0.5 gain 0.5", 2, 0.5f, 0.5f)]
    [InlineData("sound b\n level -26\n sine pitch 1000 hold 1 decay 0.01", 1, 0.5f, 1)]
    [InlineData("sound b\n sine pitch 1000 hold 2 decay 0.01", 2, 1, 1)]
    [InlineData("sound b\n sine pitch 1000 hold 1 decay 0.01 tune -12", 1, 1, 0.5f)]
    public void Words_of_a_sound_change_only_its_length_or_loudness_or_pitch(
        string line,
        float length,
        float loudness,
        float pitch
    )
    {
        // The tested line either derives b from a or defines it anew. A level of -26 is expected
        // to halve the peak, since 6 decibels are a factor of about 2, and a tune of -12 semitones
        // is one octave down.
        string text = "sound a\n sine pitch 1000 hold 1 decay 0.01\n" + line;
        StereoBuffer original = SoundLibrary.Render(text, "a");
        StereoBuffer changed = SoundLibrary.Render(text, "b");
        Assert.Equal(length, (float)changed.FrameCount / original.FrameCount, 0.1f);
        Assert.Equal(loudness, changed.Left.Max() / original.Left.Max(), 0.1f);
        Assert.Equal(pitch, (float)CountWaves(changed) / CountWaves(original), 0.1f);

        // Counts the steps from below zero to zero or above, one for each wave. Both sounds are
        // measured over the same 0.2 seconds, so the ratio of the counts is the ratio of pitches
        // even when the lengths differ.
        static int CountWaves(StereoBuffer sound)
        {
            float[] start = sound.Left[..StereoBuffer.SecondsToFrames(0.2f)];
            return start.Zip(start.Skip(1)).Count(static pair => pair.First < 0 && pair.Second >= 0);
        }
    }
}
