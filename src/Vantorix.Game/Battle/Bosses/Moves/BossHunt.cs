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
    const float AimSeconds = 0.9f;
    const float ReturnSeconds = 1.1f;

    /// <summary>
    /// Seconds for which the lane is marked before the dive, and the additional seconds for each unit by which the boss
    /// is wider than <see cref="LaneWidth"/>.
    /// </summary>
    const float WarningSeconds = 1;
    const float WarningSecondsPerUnit = 0.25f;

    const float DiveSpeed = 12;
    const float MinY = -4.2f;
    const float MaxX = 1.7f;
    const float LaneWidth = 2.6f;
    const float LeapRange = 4;
    const float LeapLength = 3.4f;

    public GameObject Lane = null!;

    protected override void OnEnable() => StartRoutine(Hunt());

    protected override void OnDisable()
    {
        Lane.SetActive(false);
        if (
            GetInParent<BossController>() is not { HasFallenApart: false, IsPlayingDeathAnimation: false } boss
            || boss.Get<LeapingBossMove>() is not { } mover
        )
            return;
        mover.EndLeap();
        mover.StopChasing();
    }

    /// <summary>Returns the width of the boss's remaining visible parts.</summary>
    static float WidthOf(BossController boss)
    {
        float middle = boss.Transform.Position.X;
        IEnumerable<Bounds> visibleParts = boss
            .ChildParts.Where(static part =>
                part.IsAlive() && !part.IsDead && part.FlashingSprite is { IsActiveAndEnabled: true }
            )
            .Select(static part => part.FlashingSprite!.Bounds);
        float halfWidth = visibleParts
            .Select(bounds => Math.Max(bounds.Max.X - middle, middle - bounds.Min.X))
            .DefaultIfEmpty(LaneWidth / 2)
            .Max();
        return 2 * halfWidth;
    }

    IEnumerator Hunt()
    {
        BossController boss = GetInParent<BossController>()!;
        LeapingBossMove mover = boss.Get<LeapingBossMove>()!;
        mover.ChaseSpeed = DiveSpeed;
        mover.ChaseAccelerationSeconds = 0.25f;
        mover.CanLeap = true;
        mover.LeapsPerChase = 1;
        mover.LeapRange = LeapRange;
        mover.LeapDistance = LeapLength;
        Transform body = boss.Transform;
        FirstTimeHint.Show("KnowsHunt", "boss_hunt");
        while (true)
        {
            mover.StopMoving(false);
            float x = Math.Clamp(TheShip.Transform?.Position.X ?? 0, -MaxX, MaxX);
            Vector2 home = mover.StartPoint!.Position;
            body.TweenPosition(home with { X = x }, AimSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(AimSeconds);
            Lane.Transform.Position = new Vector2(x, 0);
            float width = WidthOf(boss);
            float warning = WarningSeconds + WarningSecondsPerUnit * Math.Max(0, width - LaneWidth);
            Lane.Transform.LocalScale = new Vector2(width / LaneWidth, 1);
            Lane.SetActive(true);
            SoundManager.Instance.PlayEffect("warning");
            boss.Kick(0.4f, 0, warning);
            yield return Wait.Seconds(warning);
            mover.LeapState = $"P{boss.CurrentPhase}_Leap";
            mover.StartChasing();
            SoundManager.Instance.PlayEffect("boss-leap", side: SoundManager.PanOf(body.Position));
            while (mover.IsLeaping || (body.Position.Y > MinY && mover.IsChasing))
            {
                Lane.Transform.Position = new Vector2(x, 0);
                yield return null;
            }
            Lane.SetActive(false);
            mover.StopChasing();
            SoundManager.Instance.PlayEffect("boss-lands", side: SoundManager.PanOf(body.Position));
            BattleCamera.Instance?.ShakeContainer(0.35f, 0.35f, 10, 90, false, true);
            body.TweenPosition(home, ReturnSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(ReturnSeconds);
        }
    }
}
