/*
 * Runs one coroutine per activation: wait for arrival, then repeat aiming and firing until the
 * active time is used up, and finally return the object to BattlePool.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// A gun that marks a point near the ship, turns towards it, and then fires a shot along a straight line.
/// </summary>
public sealed class AimedTurret : Component
{
    const float ArrivalSeconds = 0.5f;
    const float ShotSeconds = 0.16f;
    const float ShotRadius = 0.16f;
    const float ActiveSeconds = 7;

    public Transform Gun = null!;
    public Transform TargetMark = null!;
    public LineRenderer ShotLine = null!;
    public string ShotSound = "";
    public float SecondsBetweenShots = 0.9f;

    protected override void OnEnable()
    {
        // Clears the mark and line that an earlier activation may have left visible.
        ShowAimAndShot(isAiming: false, isShooting: false);
        StartRoutine(Fight());
    }

    void ShowAimAndShot(bool isAiming, bool isShooting)
    {
        TargetMark.GameObject.SetActive(isAiming);
        ShotLine.Enabled = isShooting;
    }

    IEnumerator Fight()
    {
        yield return Wait.Seconds(ArrivalSeconds);
        // With 0.9 seconds between shots, left falls from 7 to 0.7 over eight shots, so firing
        // lasts about 7.2 seconds.
        for (float left = ActiveSeconds; left > 0; left -= SecondsBetweenShots)
        {
            Vector2 from = Gun.Position;
            // The point is fixed before the aiming pause, so the ship has that time to leave the
            // line.
            Vector2 to = SkinAttack.PickPointNearShip();
            Vector2 line = to - from;
            TargetMark.Position = to;
            Gun.Rotation = PatternHelpers.GetAngle(Gun, TargetMark) + 180;
            ShowAimAndShot(isAiming: true, isShooting: false);
            // Aiming and shot together fill one interval: 0.74 + 0.16 = 0.9 seconds.
            yield return Wait.Seconds(SecondsBetweenShots - ShotSeconds);
            ShotLine.SetPoints(from, to);
            ShowAimAndShot(isAiming: false, isShooting: true);
            SoundManager.Instance.PlayEffect(ShotSound, side: SoundManager.GetSide(from));
            DeadlyPath.KillShip(from, ShotRadius, line, line.Length());
            yield return Wait.Seconds(ShotSeconds);
        }
        BattlePool.Despawn(Transform);
    }
}
