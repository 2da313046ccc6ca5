namespace Vantorix.Engine;

/// <summary>
/// Plays sounds by name. Unknown names and a missing device are no errors: nothing is heard, but sounds still take
/// their time.
/// </summary>
public static class Audio
{
    /// <summary>Seconds in which music fades out by default. Before another piece it takes at least as long.</summary>
    const float MusicFadeOut = 0.3f;

    /// <summary>
    /// Seconds by which the gap between two plays of a sound may be too short, because adding up frame times is not
    /// exact.
    /// </summary>
    const double TimeTolerance = 1e-6;

    static readonly Mixer Mixer = new();

    /// <summary>When each clip was last played, in real time.</summary>
    static readonly Dictionary<string, double> LastPlayTimes = [];

    static IAudioDevice? device;
    static VoiceHandle musicVoice;

    static Audio()
    {
        World.OnPhase(FramePhase.FrameEnd, Update);
        World.OnReset(Reset);
    }

    /// <summary>Volume of everything except the interface ("UI"), from 0 to 1.</summary>
    public static float MasterVolume
    {
        get => Mixer.MasterVolume;
        set => Mixer.MasterVolume = Math.Clamp(value, 0, 1);
    }

    /// <summary>
    /// Whether the window is minimised. Only interface sounds are heard then, which may call the player back.
    /// </summary>
    public static bool IsWindowMinimised
    {
        set => Mixer.IsWindowMinimised = value;
    }

    /// <summary>Whether all sounds are paused, each at its current position.</summary>
    public static bool IsPaused
    {
        get => Mixer.IsPaused;
        set => Mixer.IsPaused = value;
    }

    /// <summary>Receives each voice as it is mixed, for measurements.</summary>
    public static MixListener? Listener
    {
        set => Mixer.Listener = value;
    }

    public static string MusicName { get; private set; } = "";
    public static int PlayingVoiceCount => Mixer.PlayingVoiceCount;

    /// <summary>Uses this device from now on, as soon as it is available.</summary>
    public static void OpenDevice(IAudioDevice backend)
    {
        device = backend;
        backend.Open(SoundClip.SampleRate, Mixer.Fill);
        if (IsDevicePlaying)
            SoundLibrary.StartRendering();
    }

    public static void CloseDevice()
    {
        device?.Close();
        device = null;
    }

    /// <summary>Fills the buffer with the next samples of the mix, as a device would request them.</summary>
    public static void Mix(Span<float> frames) => Mixer.Fill(frames);

    public static bool HasClip(string name) => SoundLibrary.Has(name);

    /// <summary>Returns the length of a clip in seconds, or 0 if it is unknown.</summary>
    public static float GetDuration(string clip) => SoundLibrary.Find(clip)?.Seconds ?? 0;

    /// <summary>Plays a sound once, unless the same clip was played just before.</summary>
    /// <param name="pitch">2 is an octave higher.</param>
    /// <param name="minGap">Real seconds that must have passed since the clip was last played.</param>
    /// <param name="side">From -1 (left) to 1 (right).</param>
    public static void Play(
        string clip,
        float volume = 1,
        float pitch = 1,
        float minGap = 0,
        string group = "SFX",
        float side = 0
    )
    {
        if (SoundLibrary.Find(clip) is not { } found || volume <= 0)
            return;
        minGap = Math.Max(minGap, found.MixSettings.MinGapSeconds);
        bool isTooEarly =
            minGap > 0
            && LastPlayTimes.TryGetValue(clip, out double last)
            && Time.UnscaledNow < last + minGap - TimeTolerance;
        if (isTooEarly)
            return;
        LastPlayTimes[clip] = Time.UnscaledNow;
        StartVoice(found, group, volume, pitch, loop: false, fade: 0, side);
    }

    internal static bool IsInUse(SoundClip clip) => Mixer.IsInUse(clip);

    internal static VoiceHandle StartVoice(
        SoundClip clip,
        string group,
        float volume,
        float pitch,
        bool loop,
        float fade,
        float side = 0
    ) => Mixer.Play(clip, AudioGroups.IndexOf(group), volume, pitch, loop, fade, side);

    /// <summary>Plays a piece of music. The one before it fades out while the new one fades in.</summary>
    public static void PlayMusic(string clip, bool loop = true, float fade = 0)
    {
        // The end of a loop rings on into its beginning, so a piece begins in the middle of a sound. A short fade
        // avoids a click.
        const float MinFadeIn = 0.01f;
        if (SoundLibrary.Find(clip) is not { } found)
            return;
        musicVoice.Stop(Math.Max(fade, MusicFadeOut));
        musicVoice = StartVoice(found, "BGM", volume: 1, pitch: 1, loop, Math.Max(fade, MinFadeIn));
        MusicName = clip;
    }

    public static void StopMusic(float fade = MusicFadeOut)
    {
        musicVoice.Stop(fade);
        musicVoice = default;
        MusicName = "";
    }

    /// <summary>0 leaves a group unchanged, -80 silences it.</summary>
    public static void SetGroupVolume(string group, float decibels) => AudioGroups.SetVolume(group, decibels);

    static bool IsDevicePlaying => device is { IsPlaying: true };

    static void Update()
    {
        if (IsDevicePlaying)
            SoundLibrary.StartRendering();
        else
            Mixer.AdvanceSilently(Time.UnscaledDelta);
    }

    static void Reset()
    {
        Mixer.StopAll();
        Mixer.IsPaused = Mixer.IsWindowMinimised = false;
        Mixer.MasterVolume = 1;
        if (!IsDevicePlaying)
            Mixer.AdvanceSilently(0);
        LastPlayTimes.Clear();
        AudioGroups.Reset();
        musicVoice = default;
        MusicName = "";
    }
}
