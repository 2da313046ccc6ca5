namespace Vantorix.Game;

/// <summary>A sound source that follows the player's switches for sound and music.</summary>
[Unused]
public class SoundFollow : Component
{
    /// <summary>Whether this source plays music.</summary>
    public bool musicNotSound;

    public bool playOnAwake;
    public bool randomMusic;
    public string[] clips = [];

    AudioSource mAudioSource = null!;

    /// <summary>
    /// Null until the switch is read for the first time, because the source may already be playing by then.
    /// </summary>
    bool? isMusicOn;

    protected override void Wake() => mAudioSource = GameObject.GetOrAdd<AudioSource>();

    protected override void Start()
    {
        if (randomMusic && clips.Length > 0)
            mAudioSource.Clip = clips.GetRandomElement();
        if (playOnAwake)
            PlaySound();
    }

    public void PlaySound()
    {
        if (Context.soundSetting != 0)
            mAudioSource.Play();
    }

    public void StopSound() => mAudioSource.Stop();

    protected override void Update()
    {
        if (!musicNotSound)
            return;
        if (Context.musicSetting != 0)
            PlayMusic();
        else
            PauseMusic();
    }

    public void PlayMusic()
    {
        if (isMusicOn != true)
            mAudioSource.Play();
        isMusicOn = true;
    }

    public void PauseMusic()
    {
        if (isMusicOn != false)
            mAudioSource.Pause();
        isMusicOn = false;
    }
}
