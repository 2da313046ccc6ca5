namespace Vantorix.Game;

/// <summary>A source that follows the switches for sound and music by itself.</summary>
[Spare]
public class SoundFollow : Component
{
    /// <summary>This source is music.</summary>
    public bool musicNotSound;

    public bool playOnAwake, randomMusic;
    public string[] clips = [];

    AudioSource mAudioSource = null!;

    /// <summary>None until the switch was looked at: the source may play by then.</summary>
    bool? wanted;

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
        if (wanted != true)
            mAudioSource.Play();
        wanted = true;
    }

    public void PauseMusic()
    {
        if (wanted != false)
            mAudioSource.Pause();
        wanted = false;
    }
}
