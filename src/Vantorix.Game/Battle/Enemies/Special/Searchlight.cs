using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A lamp that sweeps the field. When its light meets the ship, it stops there and fires a moment later.
/// </summary>
public sealed class Searchlight : Component
{
    public LineOfSight Sight = null!;

    /// <summary>Turns the lamp; paused while it has the ship in its light.</summary>
    public Animator Sweep = null!;
    public Renderer Beam = null!;
    public Color CalmColor = Color.FromHex("#FFF0A0B0");
    public Color AlarmColor = Color.FromHex("#FF4A3AFF");
    public BaseShot Shot = null!;

    /// <summary>Seconds from the alarm to the shots.</summary>
    public float AimSeconds = 0.65f;

    /// <summary>Seconds from the shots to the next search.</summary>
    public float RestSeconds = 1.5f;

    bool CanSeeShip =>
        BattleManager.IsPlaying
        && Sight.ShipColliders.Exists(static collider =>
            collider.Exists() && collider.GetInParent<PlayerShip>() is { IsDead: false }
        );

    protected override void OnEnable() => StartRoutine(Search());

    IEnumerator Search()
    {
        while (true)
        {
            Beam.Color = CalmColor;
            Sweep.Speed = 1;
            yield return Wait.Until(() => CanSeeShip);
            Beam.Color = AlarmColor;
            Sweep.Speed = 0;
            SoundManager.Instance.PlayEffect("lock", side: SoundManager.GetSide(Transform.Position));
            yield return Wait.Seconds(AimSeconds);
            Shot.FireShot();
            yield return Wait.Seconds(RestSeconds);
        }
    }
}
