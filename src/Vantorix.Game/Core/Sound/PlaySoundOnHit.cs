namespace Vantorix.Game;

[Unused]
public class PlaySoundOnHit : Component
{
    public string? SoundName;
    public AudioSource? Source;
    public bool IsOneShot;

    protected override void OnContactBegin(Contact contact) => Play();

    public void Play()
    {
        if (Source == null)
            SoundManager.Instance.PlayEffect(SoundName);
        else if (!IsOneShot)
            Source.Play();
        else if (SoundName != null)
            Source.PlayOnTop(SoundName);
    }
}
