using System.Runtime.CompilerServices;

namespace Vantorix.Engine;

/// <summary>
/// Receives each voice as it is added to the mix: its clip, the running number of the play, and the sum so far.
/// </summary>
public delegate void MixListener(string clip, long play, ReadOnlySpan<float> sum);

/// <summary>
/// Mixes all voices into one stream and keeps it from clipping. A voice plays one sound at a time. The sound device
/// asks for the stream on a thread of its own, while the game starts and stops sounds on the main thread.
/// </summary>
sealed class Mixer
{
    const int VoiceCount = 64;

    /// <summary>Effects that are heard at once. Music and loops do not count.</summary>
    const int MaxEffects = 32;

    /// <summary>How often the same effect is heard at once.</summary>
    const int MaxPerClip = 6;
    const float MaxPeak = 0.89f;

    /// <summary>Converts the samples of a clip to the range from -1 to 1.</summary>
    const float SampleScale = 1f / short.MaxValue;

    /// <summary>Seconds in which a voice fades out to make room for another.</summary>
    const float ReplaceFade = 0.02f;

    /// <summary>
    /// Each further play of a sound that is still heard is quieter by this factor: many should be louder than one, but
    /// not many times as loud.
    /// </summary>
    const float OverlapGain = 0.86f;

    /// <summary>A random generator of its own, because sounds must not affect the random numbers of the game.</summary>
    readonly Random pitchRandom = new();

    readonly Voice[] voices = [.. Enumerable.Range(0, VoiceCount).Select(static _ => new Voice())];
    long playCount;

    /// <summary>The loudest recent sample. It sinks slowly.</summary>
    float recentPeak;

    /// <summary>Volume of the whole mix, which fades to 0 for a pause.</summary>
    float pauseFadeGain = 1;

    // With each request of the device, the volume glides from the earlier value to the new one, to avoid clicks.
    float musicGain = 1;
    float musicGainBefore = 1;
    float masterGain = 1;
    float masterGainBefore = 1;

    public volatile bool IsPaused;
    public volatile bool IsWindowMinimised;
    public float MasterVolume = 1;
    public MixListener? Listener;

    public int PlayingVoiceCount => voices.Count(static v => v.IsBusy);

    public bool IsInUse(SoundClip clip) => voices.Any(v => v.IsBusy && v.Clip == clip);

    public VoiceHandle Play(SoundClip clip, int group, float volume, float pitch, bool loop, float fade, float side)
    {
        float pitchVariation = 1;
        float gain = 1;
        bool isEffect = group != AudioGroups.Music && !loop;
        if (isEffect)
        {
            int overlaps = MakeRoom(clip);
            gain = MathF.Pow(OverlapGain, overlaps);
            float semitones = (pitchRandom.NextSingle() * 2 - 1) * clip.MixSettings.MaxPitchVariation;
            pitchVariation = MathF.Pow(2, semitones / 12);
        }
        foreach (Voice voice in voices)
        {
            if (voice.IsBusy)
                continue;
            voice.PitchVariation = pitchVariation;
            voice.LeftGain = gain * Math.Min(1, 1 - side);
            voice.RightGain = gain * Math.Min(1, 1 + side);
            playCount++;
            voice.Begin(clip, group, volume, pitch == 0 ? 1 : pitch, loop, fade, playCount);
            return new VoiceHandle(voice);
        }
        return default;
    }

    /// <summary>
    /// Stops an effect when too many are playing: the oldest of the same clip, or else the oldest of all except those
    /// that lower the music. Returns the number of voices that play the same clip.
    /// </summary>
    int MakeRoom(SoundClip clip)
    {
        int count = 0;
        int sameCount = 0;
        Voice? oldest = null;
        Voice? oldestOfSame = null;
        foreach (Voice voice in voices)
        {
            bool playsEffect = voice.IsBusy && !voice.IsStopping && !voice.Loops && !voice.IsMusic;
            if (!playsEffect)
                continue;
            count++;
            bool lowersMusic = voice.Clip.MixSettings.MusicReductionDecibels != 0;
            if (!lowersMusic && IsOlder(voice, oldest))
                oldest = voice;
            if (voice.Clip != clip)
                continue;
            sameCount++;
            if (IsOlder(voice, oldestOfSame))
                oldestOfSame = voice;
        }
        if (sameCount >= MaxPerClip)
            oldestOfSame!.Stop(ReplaceFade);
        else if (count >= MaxEffects)
            oldest?.Stop(ReplaceFade);
        return sameCount;
    }

    static bool IsOlder(Voice voice, Voice? other) => other == null || voice.PlayNumber < other.PlayNumber;

    public void StopAll()
    {
        foreach (Voice voice in voices)
        {
            if (voice.IsBusy)
                voice.Stop(0);
        }
    }

    /// <summary>Advances all sounds while there is no device, because they still take their time.</summary>
    public void AdvanceSilently(float seconds)
    {
        if (IsPaused)
            return;
        foreach (Voice voice in voices)
        {
            if (!voice.IsAdvancing)
                continue;
            bool hasEnded = !voice.AdvanceSilently(seconds * SoundClip.SampleRate);
            if (hasEnded)
                voice.IsBusy = false;
        }
    }

    /// <summary>Mixes the next samples, left and right in turn.</summary>
    public void Fill(Span<float> frames)
    {
        frames.Clear();
        if (IsPaused && pauseFadeGain <= 0)
            return;
        masterGainBefore = masterGain;
        masterGain = IsWindowMinimised ? 0 : MasterVolume;
        LowerMusic(frames.Length / 2f / SoundClip.SampleRate);
        foreach (Voice voice in voices)
        {
            if (!voice.IsAdvancing)
                continue;
            MixVoice(voice, frames);
            Listener?.Invoke(voice.Clip.Name, voice.PlayNumber, frames);
        }
        AdjustVolume(frames);
    }

    /// <summary>Lowers the music during important sounds: quickly down, slowly up again.</summary>
    void LowerMusic(float seconds)
    {
        const float DownSeconds = 0.15f;
        const float UpSeconds = 1.5f;
        // The music returns while the end of the sound still rings.
        const float LoweredShare = 0.7f;
        float decibels = 0;
        foreach (Voice voice in voices)
        {
            if (!voice.IsBusy || voice.IsStopping)
                continue;
            bool isLoud = voice.Position < voice.Clip.Seconds * LoweredShare * SoundClip.SampleRate;
            if (isLoud)
            {
                float reduction = voice.Clip.MixSettings.MusicReductionDecibels * Math.Min(1, voice.TargetVolume);
                decibels = Math.Max(decibels, reduction);
            }
        }
        float target = MathF.Pow(10, -decibels / 20);
        musicGainBefore = musicGain;
        musicGain = Approach(musicGain, target, seconds / (musicGain > target ? DownSeconds : UpSeconds));
    }

    /// <summary>
    /// Plays no sound for a voice whose samples are still being rendered. Music waits for them. An effect goes on,
    /// because it would only startle the player if it came too late.
    /// </summary>
    static void SkipUnrendered(Voice voice, int frameCount)
    {
        bool waits = voice.Loops || voice.IsMusic;
        if (voice.IsStopping || (!waits && !voice.AdvanceSilently(frameCount)))
            voice.IsBusy = false;
    }

    /// <summary>
    /// Returns the volume that a voice gets from its group and the mix, at the beginning and the end of a request.
    /// </summary>
    (float Before, float After) UpdateMixGains(Voice voice)
    {
        float groupGainBefore = voice.GroupGain;
        voice.GroupGain = AudioGroups.Gains[voice.Group];
        (float before, float after) = voice.Group switch
        {
            AudioGroups.Interface => (1, 1),
            AudioGroups.Music => (masterGainBefore * musicGainBefore, masterGain * musicGain),
            _ => (masterGainBefore, masterGain),
        };
        return (before * groupGainBefore, after * voice.GroupGain);
    }

    /// <summary>Adds the next samples of a voice to the mix.</summary>
    void MixVoice(Voice voice, Span<float> frames)
    {
        (float mixGainBefore, float mixGainAfter) = UpdateMixGains(voice);
        if (voice.Clip.Samples is not { } samples)
        {
            SkipUnrendered(voice, frames.Length / 2);
            return;
        }
        int clipFrameCount = samples.Length / 2;
        bool canRepeat = voice.Loops && clipFrameCount >= 2;
        // The voice's own volume approaches its target in small steps.
        float volume = voice.CurrentVolume;
        float targetVolume = voice.IsStopping ? 0 : voice.TargetVolume;
        float volumeStep = voice.VolumeChangePerSecond / SoundClip.SampleRate;
        float mixGainStep = (mixGainAfter - mixGainBefore) / frames.Length;
        double position = voice.Position;
        double pitch = voice.Pitch * voice.PitchVariation;
        for (int i = 0; i < frames.Length; i += 2)
        {
            bool isOutsideClip = position < 0 || position >= clipFrameCount;
            if (isOutsideClip && !canRepeat)
            {
                voice.IsBusy = false;
                return;
            }
            if (isOutsideClip)
                position -= Math.Floor(position / clipFrameCount) * clipFrameCount;
            volume = Approach(volume, targetVolume, volumeStep);
            (float left, float right) = Interpolate(samples, position, voice.Loops);
            float gain = volume * SampleScale * (mixGainBefore + mixGainStep * i);
            frames[i] += left * gain * voice.LeftGain;
            frames[i + 1] += right * gain * voice.RightGain;
            position += pitch;
        }
        voice.Position = position;
        voice.CurrentVolume = volume;
        if (voice.IsStopping && volume <= 0)
            voice.IsBusy = false;
    }

    /// <summary>Returns a value that is closer to the target by one step.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static float Approach(float value, float target, float step) =>
        value < target ? Math.Min(target, value + step) : Math.Max(target, value - step);

    /// <summary>Returns the sound at a position. Between two samples, it consists of a share of each.</summary>
    [MethodImpl(MethodImplOptions.AggressiveInlining)]
    static (float Left, float Right) Interpolate(short[] samples, double position, bool loops)
    {
        int index = (int)position;
        int next = index + 1;
        if (next == samples.Length / 2)
            next = loops ? 0 : index;
        float nextShare = (float)(position - index);
        float left = samples[index * 2] + (samples[next * 2] - samples[index * 2]) * nextShare;
        float right = samples[index * 2 + 1] + (samples[next * 2 + 1] - samples[index * 2 + 1]) * nextShare;
        return (left, right);
    }

    /// <summary>
    /// Lowers the volume at once when the mix gets too loud, and raises it again slowly. Also fades everything out for
    /// a pause, and in after it.
    /// </summary>
    void AdjustVolume(Span<float> frames)
    {
        // How much of the peak remains after each sample.
        const float Release = 0.99985f;
        const float PauseFadeSeconds = 0.02f;
        const float PauseFadeStep = 1 / (PauseFadeSeconds * SoundClip.SampleRate);
        for (int i = 0; i < frames.Length; i += 2)
        {
            pauseFadeGain = Approach(pauseFadeGain, IsPaused ? 0 : 1, PauseFadeStep);
            float left = frames[i];
            float right = frames[i + 1];
            recentPeak = Math.Max(recentPeak * Release, Math.Max(MathF.Abs(left), MathF.Abs(right)));
            float gain = pauseFadeGain * (recentPeak > MaxPeak ? MaxPeak / recentPeak : 1);
            frames[i] = left * gain;
            frames[i + 1] = right * gain;
        }
    }
}
