namespace Vantorix.Engine;

static class AudioGroups
{
    public const int Effects = 0;
    public const int Music = 1;
    public const int Interface = 2;
    const float Silence = -80;

    static readonly List<string> Names = ["SFX", "BGM", "UI"];
    public static readonly float[] Gains = [1, 1, 1, 1, 1, 1, 1, 1];

    public static int Index(string name)
    {
        int at = Names.IndexOf(name);
        if (at >= 0 || Names.Count == Gains.Length)
            return Math.Max(0, at);
        Names.Add(name);
        return Names.Count - 1;
    }

    public static void Set(string name, float decibels) =>
        Gains[Index(name)] = decibels <= Silence ? 0 : MathF.Pow(10, decibels / 20);

    public static void Reset() => Array.Fill(Gains, 1);
}

/// <summary>
/// Receives each voice as it is added to the mix: its clip, the running number of the play, and the sum so far.
/// </summary>
public delegate void MixListener(string clip, long play, ReadOnlySpan<float> sum);

/// <summary>Mixes all voices into one stream and keeps it from clipping.</summary>
sealed class Mixer
{
    const int VoiceCount = 64;
    const int MaxEffects = 32;
    const int MaxPerClip = 6;
    const float Ceiling = 0.89f;

    /// <summary>
    /// Each further play of a sound that is still heard is quieter by this factor: many should be louder than one, but
    /// not many times as loud.
    /// </summary>
    const float OverlapGain = 0.86f;

    /// <summary>A random generator of its own, because sounds must not affect the random numbers of the game.</summary>
    readonly Random chance = new();

    readonly Voice[] voices = [.. Enumerable.Range(0, VoiceCount).Select(static _ => new Voice())];
    long plays;
    float peak;
    float open = 1;
    float musicGain = 1;
    float musicGainBefore = 1;
    float master = 1;
    float masterBefore = 1;

    public volatile bool Paused,
        IsWindowMinimised;
    public float MasterVolume = 1;
    public MixListener? Listener;

    public int Playing => voices.Count(static v => v.Busy);

    public bool Uses(SoundClip clip) => voices.Any(v => v.Busy && v.Clip == clip);

    public VoiceHandle Play(SoundClip clip, int group, float volume, float pitch, bool loop, float fade, float side)
    {
        float lean = 1;
        float share = 1;
        if (group != AudioGroups.Music && !loop)
        {
            share = MathF.Pow(OverlapGain, MakeRoom(clip));
            lean = MathF.Pow(2, (chance.NextSingle() * 2 - 1) * clip.MixSettings.Vary / 12);
        }
        foreach (Voice voice in voices)
        {
            if (voice.Busy)
                continue;
            voice.PitchVariation = lean;
            voice.Left = share * Math.Min(1, 1 - side);
            voice.Right = share * Math.Min(1, 1 + side);
            voice.Begin(clip, group, volume, pitch == 0 ? 1 : pitch, loop, fade, ++plays);
            return new VoiceHandle(voice);
        }
        return default;
    }

    /// <summary>
    /// Stops a voice when too many are playing: the oldest of the same sound, or else the oldest of all except those
    /// that duck the music. Returns the number of voices that play the same sound.
    /// </summary>
    int MakeRoom(SoundClip clip)
    {
        int count = 0;
        int same = 0;
        Voice? oldest = null;
        Voice? oldestSame = null;
        foreach (Voice voice in voices)
        {
            if (!voice.Busy || voice.Stopping || voice.Loop || voice.IsMusic)
                continue;
            count++;
            if (voice.Clip.MixSettings.Duck == 0 && (oldest == null || voice.PlayNumber < oldest.PlayNumber))
                oldest = voice;
            if (voice.Clip != clip)
                continue;
            same++;
            if (oldestSame == null || voice.PlayNumber < oldestSame.PlayNumber)
                oldestSame = voice;
        }
        if (same >= MaxPerClip)
            oldestSame!.Stop(0.02f);
        else if (count >= MaxEffects)
            oldest?.Stop(0.02f);
        return same;
    }

    public void StopAll()
    {
        foreach (Voice voice in voices)
        {
            if (voice.Busy)
                voice.Stop(0);
        }
    }

    /// <summary>Advances all sounds while there is no device, because they still take their time.</summary>
    public void Skip(float seconds)
    {
        if (Paused)
            return;
        foreach (Voice voice in voices)
        {
            if (voice.Busy && (!voice.Paused || voice.Stopping) && !voice.Skip(seconds * SoundClip.Rate))
                voice.Busy = false;
        }
    }

    public void Fill(Span<float> frames)
    {
        frames.Clear();
        if (Paused && open <= 0)
            return;
        DuckMusic(frames.Length / 2f / SoundClip.Rate);
        foreach (Voice voice in voices)
        {
            if (!voice.Busy || (voice.Paused && !voice.Stopping))
                continue;
            Add(voice, frames);
            Listener?.Invoke(voice.Clip.Name, voice.PlayNumber, frames);
        }
        LimitPeaks(frames);
    }

    /// <summary>Ducks the music under important sounds: quickly down, slowly up again.</summary>
    void DuckMusic(float seconds)
    {
        const float Down = 0.15f;
        const float Up = 1.5f;
        const float Ringing = 0.7f;
        float duck = 0;
        foreach (Voice voice in voices)
        {
            if (voice.Busy && !voice.Stopping && voice.Position < voice.Clip.Seconds * Ringing * SoundClip.Rate)
                duck = Math.Max(duck, voice.Clip.MixSettings.Duck * Math.Min(1, voice.Volume));
        }
        float wanted = MathF.Pow(10, -duck / 20);
        musicGainBefore = musicGain;
        (masterBefore, master) = (master, IsWindowMinimised ? 0 : MasterVolume);
        musicGain =
            musicGain > wanted
                ? Math.Max(wanted, musicGain - seconds / Down)
                : Math.Min(wanted, musicGain + seconds / Up);
    }

    void Add(Voice voice, Span<float> frames)
    {
        if (voice.Clip.Samples is not { } samples)
        {
            // Music waits until its samples are ready; an effect that comes too late would only startle the player.
            bool waits = voice.Loop || voice.IsMusic;
            if (voice.Stopping || (!waits && !voice.Skip(frames.Length / 2)))
                voice.Busy = false;
            return;
        }
        int length = samples.Length / 2;
        float step = voice.GainSpeed / SoundClip.Rate;
        float wanted = voice.Stopping ? 0 : voice.Volume;
        float group = AudioGroups.Gains[voice.Group] / short.MaxValue;
        float gain = voice.Gain;
        double position = voice.Position;
        double pitch = voice.Pitch * voice.PitchVariation;
        (float turn, float turned) = voice.Group switch
        {
            AudioGroups.Interface => (1, 1),
            AudioGroups.Music => (masterBefore * musicGainBefore, master * musicGain),
            _ => (masterBefore, master),
        };
        float turning = (turned - turn) / frames.Length;
        for (int i = 0; i < frames.Length; i += 2)
        {
            if (position < 0 || position >= length)
            {
                if (!voice.Loop || length < 2)
                {
                    voice.Busy = false;
                    return;
                }
                position -= Math.Floor(position / length) * length;
            }
            gain = gain < wanted ? Math.Min(wanted, gain + step) : Math.Max(wanted, gain - step);
            int at = (int)position;
            int next =
                at + 1 < length ? at + 1
                : voice.Loop ? 0
                : at;
            float t = (float)(position - at);
            float loud = gain * group * (turn + turning * i);
            frames[i] += (samples[at * 2] + (samples[next * 2] - samples[at * 2]) * t) * loud * voice.Left;
            frames[i + 1] +=
                (samples[at * 2 + 1] + (samples[next * 2 + 1] - samples[at * 2 + 1]) * t) * loud * voice.Right;
            position += pitch;
        }
        voice.Position = position;
        voice.Gain = gain;
        if (voice.Stopping && gain <= 0)
            voice.Busy = false;
    }

    /// <summary>Lowers the volume at once when the mix gets too loud, and raises it again slowly.</summary>
    void LimitPeaks(Span<float> frames)
    {
        const float Release = 0.99985f;
        const float Opening = 1 / (0.02f * SoundClip.Rate);
        for (int i = 0; i < frames.Length; i += 2)
        {
            open = Paused ? Math.Max(0, open - Opening) : Math.Min(1, open + Opening);
            float left = frames[i];
            float right = frames[i + 1];
            peak = Math.Max(peak * Release, Math.Max(MathF.Abs(left), MathF.Abs(right)));
            float gain = open * (peak > Ceiling ? Ceiling / peak : 1);
            frames[i] = left * gain;
            frames[i + 1] = right * gain;
        }
    }
}
