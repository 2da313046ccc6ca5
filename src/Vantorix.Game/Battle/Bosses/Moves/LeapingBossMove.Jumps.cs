namespace Vantorix.Game;

// Makes an idle boss jump down the screen and back.
public partial class LeapingBossMove
{
    /// <summary>The boss does not jump if it is turned further than this from upright, in degrees.</summary>
    const float MaxTilt = 30;

    /// <summary>Distance from the middle of the screen to its lower edge.</summary>
    const float HalfScreenHeight = 6.4f;

    public int MainAttackRoundsBeforeJump = 1;

    /// <summary>Whether an animation prepares the jump and triggers it by an event.</summary>
    public bool HasJumpPreparation;
    public float JumpDuration = 1;
    public float JumpDistance = 4;

    /// <summary>How far below the screen's lower edge a jump ends; negative to end above it.</summary>
    public float JumpOffsetFromEdge = -2;
    public Vector2 PositionBeforeJump;
    public Tween? JumpMove;
    public bool IsJumpQueued;

    bool WantsToJump()
    {
        if (Boss is not { } boss || TheShip.Transform is not { } ship)
            return false;
        bool isShipBelow = ship.Position.Y < Transform.Position.Y - 1;
        bool isUpright = MathF.Abs(Angles.GetShortestTurn(0, boss.Transform.LocalRotation)) < MaxTilt;
        return isShipBelow && isUpright && boss.CurrentPhase.JumpChance > GameRandom.Fraction;
    }

    /// <summary>
    /// Jumps during the main attack, which is state "S0" of each phase. Until then, the jump is queued.
    /// </summary>
    void JumpWhenIdle()
    {
        // The boss may have lost the ability to jump while the jump was queued.
        if (Boss is { CurrentPhase.JumpChance: <= 0 })
        {
            IsJumpQueued = false;
            MoveWhenFree();
            return;
        }
        bool isIdle =
            Boss != null
            && Boss.CurrentClipName.Contains("_S0")
            && Boss.Attacks.MainAttackRounds >= MainAttackRoundsBeforeJump;
        IsJumpQueued = !isIdle;
        if (isIdle)
            PrepareJump();
    }

    public void StopAndJump()
    {
        StopMoving(shouldMoveOn: false);
        PrepareJump();
    }

    public void PrepareJump()
    {
        if (HasJumpPreparation)
            Boss?.BodyAnimator?.Play(PhasePrefix + "_JumpPre");
        else
            JumpDown();
    }

    public void JumpDown()
    {
        IsJumpQueued = false;
        PositionBeforeJump = Transform.LocalPosition;
        if (TheShip.Transform == null)
            return;
        JumpDistance = Math.Max(0, Transform.Position.Y + HalfScreenHeight + JumpOffsetFromEdge);
        StartJumpMove(JumpDistance, Transform.Position.Y + 1, JumpDuration).OnComplete(ReturnFromJump);
        Boss?.BodyAnimator?.Play(PhasePrefix + "_Jump");
    }

    Tween StartJumpMove(float distance, float height, float duration)
    {
        JumpMove?.Stop();
        SoundManager.Instance.PlayEffect("boss-leap", side: SoundManager.GetSide(Transform.Position));
        JumpMove = Transform
            .TweenJump(Transform.Position - Transform.Up * distance, height, 1, duration)
            .Ease(Ease.OutSine);
        JumpMove.SpeedFactor = TotalSpeedFactor;
        return JumpMove;
    }

    public void ReturnFromJump()
    {
        SoundManager.Instance.PlayEffect("boss-lands", side: SoundManager.GetSide(Transform.Position));
        JumpMove = Transform.TweenLocalPosition(PositionBeforeJump, JumpDuration).OnComplete(MoveToRandomWaypoint);
        JumpMove.SpeedFactor = TotalSpeedFactor;
    }
}
