/*
 * Dives in an endless cycle of 3.6 seconds: warning, dive, burst and rise. The target is chosen
 * once per cycle and shared by mark, dive and burst, so the ship can escape by moving away.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A weapon of opponents' drones. The drone dives at a marked point, fires a burst there, and rises again.
/// </summary>
public sealed class DroneDive : Component
{
    const float WarningSeconds = 1.4f;
    const float DiveSeconds = 0.7f;
    const float PauseSeconds = 0.5f;
    const float RiseSeconds = 1;
    const float MinY = -4;

    public Transform Drone = null!;
    public Transform TargetMark = null!;
    public BaseShot Burst = null!;

    protected override void OnEnable()
    {
        TargetMark.GameObject.SetActive(false);
        StartRoutine(DiveRepeatedly());
    }

    IEnumerator DiveRepeatedly()
    {
        // Read once, before the first dive, because later the position changes with the tweens.
        Vector2 home = Drone.Position;
        while (true)
        {
            Vector2 target = SkinAttack.PickPointNearShip();
            // Raises targets that are too low: a Y of -5 becomes -4.
            target.Y = Math.Max(MinY, target.Y);
            TargetMark.Position = target;
            Drone.Position = home;
            TargetMark.GameObject.SetActive(true);
            SoundManager.Instance.PlayEffect("warning", side: SoundManager.GetSide(target));
            yield return Wait.Seconds(WarningSeconds);
            SoundManager.Instance.PlayEffect("diver", side: SoundManager.GetSide(target));
            Drone.TweenPosition(target, DiveSeconds).Ease(Ease.InQuad);
            // Lasts as long as the tween, so the burst starts when the drone arrives.
            yield return Wait.Seconds(DiveSeconds);
            TargetMark.GameObject.SetActive(false);
            // The burst has its own transform and must be moved to the mark before it fires.
            Burst.Transform.Position = target;
            Burst.FireShot();
            yield return Wait.Seconds(PauseSeconds);
            Drone.TweenPosition(home, RiseSeconds);
            yield return Wait.Seconds(RiseSeconds);
        }
    }
}
