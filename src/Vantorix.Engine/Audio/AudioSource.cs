namespace Vantorix.Engine;

/// <summary>
/// Plays a sound for one object. It stops when the object is deactivated. Other clips can be played on top of it,
/// always to their end.
/// </summary>
public sealed class AudioSource : Component
{
    VoiceHandle voice;
    bool loop;
    float volume = 1;
    float pitch = 1;

    public string Clip { get; set; } = "";
    public string Group { get; set; } = "SFX";
    public bool PlayOnEnable { get; set; }

    public bool Loop
    {
        get => loop;
        set
        {
            loop = value;
            UpdateVoice();
        }
    }

    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            UpdateVoice();
        }
    }

    /// <summary>
    /// 2 is an octave higher; below 0 the clip plays backwards from its end. Clips played on top have their own pitch.
    /// </summary>
    public float Pitch
    {
        get => pitch;
        set
        {
            pitch = value;
            UpdateVoice();
        }
    }

    public bool IsPlaying => voice.IsPlaying;

    /// <summary>Plays the clip from the start, even if it is already playing.</summary>
    public void Play() => Play(0);

    public void Play(float fade)
    {
        voice.Stop();
        if (IsActiveAndEnabled && SoundLibrary.Find(Clip) is { } clip)
            voice = Audio.StartVoice(clip, Group, volume, pitch, loop, fade);
    }

    /// <summary>Plays a clip on top of what this source already plays.</summary>
    public void PlayOneShot(string clip, float volume = 1, float pitch = 1) =>
        Audio.Play(clip, volume * Volume, pitch, minGap: 0, Group);

    public void Stop() => Stop(0);

    public void Stop(float fade) => voice.Stop(fade);

    /// <summary>Lets the current sound play to its end, whatever this source does next.</summary>
    public void LetFinish() => voice = default;

    public void Pause() => voice.Pause(true);

    /// <summary>Continues from where it was paused.</summary>
    public void Resume() => voice.Pause(false);

    void UpdateVoice() => voice.Set(volume, pitch, loop);

    protected internal override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    protected internal override void OnDisable() => voice.Stop();
}
