namespace Vantorix.Game;

/// <summary>Plays a sound when something touches this object.</summary>
[AvailableForTemplates]
public class PlaySoundOnHit : Component
{
    public string? SoundName;

    /// <summary>The source that plays the sound. If it is null, the sound plays like any other effect.</summary>
    public AudioSource? Source;

    /// <summary>Whether the sound overlaps one that the source is still playing.</summary>
    public bool IsOneShot;

    protected override void OnContactBegin(Contact contact) => Play();

    public void Play()
    {
        if (Source == null)
            SoundManager.Instance.PlayEffect(SoundName);
        else if (!IsOneShot)
            Source.Play();
        else if (SoundName != null)
            Source.PlayOneShot(SoundName);
    }
}
