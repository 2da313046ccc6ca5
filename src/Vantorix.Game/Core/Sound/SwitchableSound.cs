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
    /// Null until the switch is read for the first time, because the source may already be playing by then.
    /// </summary>
    bool? isMusicOn;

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
        if (isMusicOn != true)
            source.Play();
        isMusicOn = true;
    }

    public void PauseMusic()
    {
        if (isMusicOn != false)
            source.Pause();
        isMusicOn = false;
    }
}
