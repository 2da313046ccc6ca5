/*
 * Runs a jump from the decision to the return. OnCompleteMove calls JumpWhenIdle, which queues the
 * jump until the main attack clip plays; Jump then plays a preparation clip or goes straight to
 * ActualJump. LeapDown flies out, EndJump flies back to preJumpPos, and OnCompleteJump resumes the
 * waypoint moves.
 */
namespace Vantorix.Game;

// Makes an idle boss jump down the screen and back.
public partial class MGBossMove
{
    const float MaxTilt = 30;

    /// <summary>Whether the boss jumps only while the ship is below it.</summary>
    public bool onlyJumpDown = true;
    public int minMainToJump = 1;

    /// <summary>Whether an animation prepares the jump and triggers it by an event.</summary>
    public bool hasJumpPre;
    public float jumpDuration = 1;
    /// <summary>
    /// ActualJump overwrites this before using it.
    /// </summary>
    public float jumpDistance = 4;
    public float safeJumpOffsetToEdge = -2;
    public Vector2 preJumpPos;
    public Tween? seqJump;
    public bool isJumpQueued;

    /// <summary>Distance from the middle of the screen to its lower edge.</summary>
    const float HalfScreenHeight = 6.4f;

    bool WantsToJump()
    {
        // A phase without an entry in jumpRate never starts a jump.
        if (owner is not { } boss || TheShip.Transform is not { } ship || boss.currentPhase >= boss.jumpRate.Length)
            return false;
        bool isShipInPlace = !onlyJumpDown || ship.Position.Y < Transform.Position.Y - 1;
        bool isUpright = MathF.Abs(Angles.Delta(0, boss.Transform.LocalRotation)) < MaxTilt;
        return isShipInPlace && isUpright && boss.jumpRate[boss.currentPhase] > Rng.Value;
    }

    void JumpWhenIdle()
    {
        // A missing entry reads as 0, so a jump queued in an earlier phase is dropped here and a
        // normal move takes its place.
        if (owner is { } boss && boss.jumpRate.ElementAtOrDefault(boss.currentPhase) <= 0)
        {
            isJumpQueued = false;
            MoveWhenFree();
            return;
        }
        bool isIdle = owner != null && owner.currentClipName.Contains("_S0") && owner.mainShotCount >= minMainToJump;
        // While this stays true, Update comes back here each frame.
        isJumpQueued = !isIdle;
        if (isIdle)
            Jump();
    }

    public void ForceJump()
    {
        StopMoving(false);
        Jump();
    }

    public void Jump()
    {
        if (hasJumpPre)
            owner?.anim?.Play(PhasePrefix + "_JumpPre");
        else
            ActualJump();
    }

    public void ActualJump()
    {
        isJumpQueued = false;
        // Stored in local space because EndJump tweens the local position.
        preJumpPos = Transform.LocalPosition;
        if (TheShip.Transform == null)
            return;
        // At height 3 the distance is 3 + 6.4 - 2 = 7.4, which takes an upright boss to -4.4. At
        // or below that height it is 0.
        jumpDistance = Math.Max(0, Transform.Position.Y + HalfScreenHeight + safeJumpOffsetToEdge);
        LeapDown(jumpDistance, Transform.Position.Y + 1, jumpDuration).OnComplete(EndJump);
        owner?.anim?.Play(PhasePrefix + "_Jump");
    }

    Tween LeapDown(float distance, float height, float duration)
    {
        // Ends a flight still under way, so that two tweens don't drive the position at once.
        seqJump?.Kill();
        SoundManager.Instance.PlaySoundFx("boss-leap", side: SoundManager.PanOf(Transform.Position));
        seqJump = Transform
            .TweenJump(Transform.Position - Transform.Up * distance, height, 1, duration)
            .Ease(Ease.OutSine);
        seqJump.TimeScale = moveSpdMult;
        return seqJump;
    }

    public void EndJump()
    {
        SoundManager.Instance.PlaySoundFx("boss-lands", side: SoundManager.PanOf(Transform.Position));
        seqJump = Transform.TweenLocalPosition(preJumpPos, jumpDuration).OnComplete(OnCompleteJump);
        seqJump.TimeScale = moveSpdMult;
    }

    public void OnCompleteJump() => NewMove();
}
