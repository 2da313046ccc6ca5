/*
 * On a contact or a direct call, plays ac through SoundManager if asrc is null, otherwise through
 * asrc, whose own clip sounds unless oneShot is set.
 */
namespace Vantorix.Game;

[Unused]
public class MGPlaySoundOnHit : Component
{
    public string? ac;
    public AudioSource? asrc;
    public bool oneShot;

    protected override void OnContactBegin(Contact contact) => Play();

    public void Play()
    {
        if (asrc == null)
            SoundManager.Instance.PlaySoundFx(ac);
        else if (!oneShot)
            asrc.Play();
        else if (ac != null)
            asrc.PlayOneShot(ac);
    }
}
