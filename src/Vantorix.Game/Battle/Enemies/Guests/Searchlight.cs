using System.Collections;

namespace Vantorix.Game;

/// <summary>A lamp that searches the field. Whoever stands in its light is held in it for a moment, and then fired upon.</summary>
public sealed class Searchlight : Component
{
    public MGLineOfSight sight = null!;

    /// <summary>Turns the lamp, and stands still while it has found somebody.</summary>
    public Animator sweep = null!;
    public Renderer beam = null!;
    public Color calm = Color.Hex("#FFF0A0B0"), alarmed = Color.Hex("#FF4A3AFF");
    public SkarvelBaseShot gun = null!;

    /// <summary>Seconds from the alarm to the shots, and from there until it searches on.</summary>
    public float aims = 0.65f, rests = 1.5f;

    bool SeesShip => GameManager.isPlaying && sight.targets.Exists(static seen => seen.IsAlive() && seen.GetInParent<Player>() is { isDead: false });

    protected override void OnEnable() => StartRoutine(Search());

    IEnumerator Search()
    {
        while (true)
        {
            (beam.Color, sweep.Speed) = (calm, 1);
            yield return Wait.Until(() => SeesShip);
            (beam.Color, sweep.Speed) = (alarmed, 0);
            SoundManager.Instance.PlaySoundFx("lock", side: SoundManager.SideOf(Transform.Position));
            yield return Wait.Seconds(aims);
            gun.Shot();
            yield return Wait.Seconds(rests);
        }
    }
}
