using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// An attack in which the boss rams the ship. It moves above the ship, marks a lane and dives to the bottom of the
/// field. If the ship is still in the lane when it comes close, it leaps. There is always room to dodge beside the
/// lane.
/// </summary>
public sealed class BossHunt : Component
{
    /// <summary>Seconds in which the boss moves above the ship, and in which it returns after the dive.</summary>
    const float Aim = 0.9f;
    const float Back = 1.1f;

    /// <summary>
    /// Seconds for which the lane is marked before the dive, and the additional seconds for each unit by which the boss
    /// is wider than <see cref="LaneWidth"/>.
    /// </summary>
    const float WarningSeconds = 1;
    const float WarningSecondsPerUnit = 0.25f;

    const float Speed = 12;
    const float MinY = -4.2f;
    const float MaxX = 1.7f;
    const float LaneWidth = 2.6f;
    const float LeapRange = 4;
    const float LeapLength = 3.4f;

    public GameObject lane = null!;

    protected override void OnEnable() => StartRoutine(Hunt());

    protected override void OnDisable()
    {
        lane.SetActive(false);
        if (
            GetInParent<MGBossController>() is not { isBossDestroyed: false, isPlayingDieAnim: false } boss
            || boss.Get<MGBossMove>() is not { } mover
        )
            return;
        mover.EndLeap();
        mover.StopChasing();
    }

    /// <summary>Returns the width of the boss's remaining visible parts.</summary>
    static float WidthOf(MGBossController boss)
    {
        float middle = boss.Transform.Position.X;
        IEnumerable<Bounds> visibleParts = boss
            .childModules.Where(static part =>
                part.IsAlive() && !part.isDead && part.hitFlash is { IsActiveAndEnabled: true }
            )
            .Select(static part => part.hitFlash!.Bounds);
        float halfWidth = visibleParts
            .Select(bounds => Math.Max(bounds.Max.X - middle, middle - bounds.Min.X))
            .DefaultIfEmpty(LaneWidth / 2)
            .Max();
        return 2 * halfWidth;
    }

    IEnumerator Hunt()
    {
        MGBossController boss = GetInParent<MGBossController>()!;
        MGBossMove mover = boss.Get<MGBossMove>()!;
        mover.chaseSpeed = Speed;
        mover.chaseAcceTime = 0.25f;
        mover.isLeapAllowed = true;
        mover.maxContLeaps = 1;
        mover.leapDetectRange = LeapRange;
        mover.leapDistance = LeapLength;
        Transform body = boss.Transform;
        FirstTimeHint.Show("KnowsHunt", "boss_hunt");
        while (true)
        {
            mover.StopMoving(false);
            float x = Math.Clamp(TheShip.Transform?.Position.X ?? 0, -MaxX, MaxX);
            Vector2 home = mover.startPoint!.Position;
            body.TweenPosition(home with { X = x }, Aim).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(Aim);
            lane.Transform.Position = new Vector2(x, 0);
            float width = WidthOf(boss);
            float warning = WarningSeconds + WarningSecondsPerUnit * Math.Max(0, width - LaneWidth);
            lane.Transform.LocalScale = new Vector2(width / LaneWidth, 1);
            lane.SetActive(true);
            SoundManager.Instance.PlaySoundFx("warning");
            boss.ShakeOnce(0.4f, 0, warning);
            yield return Wait.Seconds(warning);
            mover.leapAnimId = $"P{boss.currentPhase}_Leap";
            mover.StartChasing();
            SoundManager.Instance.PlaySoundFx("boss-leap", side: SoundManager.PanOf(body.Position));
            while (mover.isLeaping || (body.Position.Y > MinY && mover.isChasingPlayer))
            {
                lane.Transform.Position = new Vector2(x, 0);
                yield return null;
            }
            lane.SetActive(false);
            mover.StopChasing();
            SoundManager.Instance.PlaySoundFx("boss-lands", side: SoundManager.PanOf(body.Position));
            CameraFollow.Instance?.ShakeContainer(0.35f, 0.35f, 10, 90, false, true);
            body.TweenPosition(home, Back).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(Back);
        }
    }
}
