namespace Vantorix.Engine;

/// <summary>Plays sounds for one object. Its own sound ends with the object's activity; one-shots ring out.</summary>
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
            Refresh();
        }
    }

    public float Volume
    {
        get => volume;
        set
        {
            volume = Math.Clamp(value, 0, 1);
            Refresh();
        }
    }

    /// <summary>Twice as high is 2; below 0 plays backwards, from the end. One-shots have their own.</summary>
    public float Pitch
    {
        get => pitch;
        set
        {
            pitch = value;
            Refresh();
        }
    }

    public bool IsPlaying => voice.IsPlaying;

    /// <summary>From the start, also when it is playing.</summary>
    public void Play() => Play(0);

    public void Play(float fade)
    {
        voice.Stop();
        if (IsActiveAndEnabled && SoundLibrary.Find(Clip) is { } clip)
            voice = Audio.Start(clip, Group, volume, pitch, loop, fade);
    }

    public void PlayDelayed(float seconds) => Invoke(Play, seconds);

    /// <summary>On top of what this source already plays.</summary>
    public void PlayOneShot(string clip, float volume = 1, float pitch = 1) =>
        Audio.Play(clip, volume * Volume, pitch, 0, Group);

    public void Stop() => Stop(0);

    public void Stop(float fade)
    {
        voice.Stop(fade);
        CancelInvoke(nameof(Play));
    }

    /// <summary>What plays now goes on to its end, whatever this source does next.</summary>
    public void LetRing() => voice = default;

    public void Pause() => voice.Pause(true);

    /// <summary>Goes on where it was paused.</summary>
    public void Resume() => voice.Pause(false);

    void Refresh() => voice.Set(volume, pitch, loop);

    public Tween TweenVolume(float to, float seconds) => Tween.To(() => Volume, v => Volume = v, to, seconds, this);

    protected internal override void OnEnable()
    {
        if (PlayOnEnable)
            Play();
    }

    protected internal override void OnDisable() => voice.Stop();
}
