namespace Vantorix.Game;

/// <summary>A sound source that follows the player's switches for sound and music.</summary>
[AvailableForTemplates]
public class SwitchableSound : Component
{
    /// <summary>Whether this source plays music.</summary>
    public bool IsMusic;

    public bool ShouldPlayOnStart;
    public bool ShouldPickRandomClip;
    public string[] ClipNames = [];

    AudioSource source = null!;

    /// <summary>
    /// Whether the music was on at the last update. Null before the first one, which has to play or pause the music in
    /// any case.
    /// </summary>
    bool? wasMusicOn;

    protected override void Wake() => source = GameObject.GetOrAdd<AudioSource>();

    protected override void Start()
    {
        if (ShouldPickRandomClip && ClipNames.Length > 0)
            source.Clip = ClipNames.GetRandomElement();
        if (ShouldPlayOnStart)
            PlaySound();
    }

    public void PlaySound()
    {
        if (SoundSwitches.IsSoundOn)
            source.Play();
    }

    public void StopSound() => source.Stop();

    protected override void Update()
    {
        if (!IsMusic)
            return;
        if (SoundSwitches.IsMusicOn)
            PlayMusic();
        else
            PauseMusic();
    }

    public void PlayMusic()
    {
        if (wasMusicOn != true)
            source.Play();
        wasMusicOn = true;
    }

    public void PauseMusic()
    {
        if (wasMusicOn != false)
            source.Pause();
        wasMusicOn = false;
    }
}
