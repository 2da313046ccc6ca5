using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A lamp that sweeps the field. When its light meets the ship, it stops there and fires a moment later.
/// </summary>
public sealed class Searchlight : Component
{
    public MGLineOfSight sight = null!;

    /// <summary>Turns the lamp; paused while it has the ship in its light.</summary>
    public Animator sweep = null!;
    public Renderer beam = null!;
    public Color calm = Color.Hex("#FFF0A0B0");
    public Color alarmed = Color.Hex("#FF4A3AFF");
    public SkarvelBaseShot gun = null!;

    /// <summary>Seconds from the alarm to the shots, and from the shots to the next search.</summary>
    public float aimSeconds = 0.65f;
    public float restSeconds = 1.5f;

    bool SeesShip =>
        GameManager.isPlaying
        && sight.targets.Exists(static target => target.IsAlive() && target.GetInParent<Player>() is { isDead: false });

    protected override void OnEnable() => StartRoutine(Search());

    IEnumerator Search()
    {
        while (true)
        {
            beam.Color = calm;
            sweep.Speed = 1;
            yield return Wait.Until(() => SeesShip);
            beam.Color = alarmed;
            sweep.Speed = 0;
            SoundManager.Instance.PlaySoundFx("lock", side: SoundManager.PanOf(Transform.Position));
            yield return Wait.Seconds(aimSeconds);
            gun.Shot();
            yield return Wait.Seconds(restSeconds);
        }
    }
}
