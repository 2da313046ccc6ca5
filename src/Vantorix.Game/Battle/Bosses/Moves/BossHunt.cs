using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// An attack in which the boss rams the ship. It moves above the ship, marks a lane and dives to the bottom of the
/// field. If the ship is still in the lane when the boss comes close, the boss leaps at it. There is always room to
/// dodge beside the lane.
/// </summary>
public sealed class BossHunt : Component
{
    /// <summary>Seconds in which the boss moves above the ship.</summary>
    const float AimSeconds = 0.9f;

    /// <summary>Seconds for which the lane of a narrow boss is marked before the dive.</summary>
    const float WarningSeconds = 1;

    /// <summary>Additional seconds for each unit by which the boss is wider than <see cref="LaneWidth"/>.</summary>
    const float WarningSecondsPerUnit = 0.25f;

    /// <summary>Width of the lane's sprite, which is stretched for wider bosses.</summary>
    const float LaneWidth = 2.6f;
    const float DiveSpeed = 12;
    const float MinY = -4.2f;
    const float MaxX = 1.7f;
    const float LeapRange = 4;
    const float LeapLength = 3.4f;

    /// <summary>Seconds in which the boss returns after the dive.</summary>
    const float ReturnSeconds = 1.1f;

    public GameObject Lane = null!;

    protected override void OnEnable() => StartRoutine(Hunt());

    protected override void OnDisable()
    {
        Lane.SetActive(false);
        if (GetInParent<BossController>() is not { IsDying: false } boss)
            return;
        if (boss.Get<JumpingBossMove>() is not { } mover)
            return;
        mover.Chase.EndLeap();
        mover.Chase.Stop();
    }

    IEnumerator Hunt()
    {
        BossController boss = GetInParent<BossController>()!;
        JumpingBossMove mover = boss.Get<JumpingBossMove>()!;
        SetUpDive(mover.Chase);
        FirstTimeHint.Show("KnowsHunt", "boss_hint_hunt");
        while (true)
        {
            mover.StopMoving();
            float laneX = Math.Clamp(TheShip.Transform?.Position.X ?? 0, -MaxX, MaxX);
            Vector2 home = mover.StartPoint!.Position;
            boss.Transform.TweenPosition(home with { X = laneX }, AimSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(AimSeconds);
            yield return MarkLane(boss, laneX);
            yield return Dive(boss, mover.Chase, laneX);
            boss.Transform.TweenPosition(home, ReturnSeconds).Ease(Ease.InOutQuad);
            yield return Wait.Seconds(ReturnSeconds);
        }
    }

    /// <summary>Shows the lane for long enough to leave it.</summary>
    IEnumerator MarkLane(BossController boss, float laneX)
    {
        float bossWidth = GetWidth(boss);
        float warningSeconds = WarningSeconds + WarningSecondsPerUnit * Math.Max(0, bossWidth - LaneWidth);
        ShowLane(laneX, bossWidth);
        boss.Recoil?.Kick(from: 0.4f, to: 0, warningSeconds);
        yield return Wait.Seconds(warningSeconds);
    }

    IEnumerator Dive(BossController boss, BossChase chase, float laneX)
    {
        Transform body = boss.Transform;
        chase.LeapClip = $"P{boss.PhaseIndex}_Leap";
        chase.Start();
        SoundManager.Instance.PlayEffect("boss-leap", side: SoundManager.GetSide(body.Position));
        while (chase.IsLeaping || (body.Position.Y > MinY && chase.IsActive))
        {
            // The lane moves along with the boss, so it is put back in every frame.
            Lane.Transform.Position = new Vector2(laneX, 0);
            yield return null;
        }
        Lane.SetActive(false);
        chase.Stop();
        SoundManager.Instance.PlayEffect("boss-lands", side: SoundManager.GetSide(body.Position));
        BattleCamera.Instance?.ShakeContainer(seconds: 0.35f, distance: 0.35f);
    }

    static void SetUpDive(BossChase chase)
    {
        chase.Speed = DiveSpeed;
        chase.AccelerationSeconds = 0.25f;
        chase.CanLeap = true;
        chase.MaxLeaps = 1;
        chase.LeapRange = LeapRange;
        chase.LeapLength = LeapLength;
    }

    /// <summary>Returns the width of the boss's remaining visible parts.</summary>
    static float GetWidth(BossController boss)
    {
        float middle = boss.Transform.Position.X;
        IEnumerable<Bounds> visibleParts = boss
            .ChildParts.Where(static part =>
                part.Exists() && !part.IsDead && part.FlashingSprite is { IsActiveAndEnabled: true }
            )
            .Select(static part => part.FlashingSprite!.Bounds);
        float halfWidth = visibleParts
            .Select(bounds => Math.Max(bounds.Max.X - middle, middle - bounds.Min.X))
            .DefaultIfEmpty(LaneWidth / 2)
            .Max();
        return 2 * halfWidth;
    }

    void ShowLane(float x, float width)
    {
        Lane.Transform.Position = new Vector2(x, 0);
        Lane.Transform.LocalScale = new Vector2(width / LaneWidth, 1);
        Lane.SetActive(true);
        SoundManager.Instance.PlayEffect("warning");
    }
}
