/*
 * Passes the movement events of a boss's animation clips on to its mover, and slides one object
 * sideways after the ship. The plain events do nothing if the boss or its mover is absent. The
 * slide is kept here: OnBossTrackX and OnBossTrackXReturn set its time and direction, and TrackX,
 * meant to run once per frame, moves the object through StepTrackX and holds it at trackXPos until
 * ReleaseTrackX.
 */
namespace Vantorix.Game;

// Animation events that move the whole boss.
public partial class MGAnimEvent
{
    /// <summary>The object that slides sideways to follow the ship.</summary>
    public Transform? bossTrackXTarget;
    public float trackXSpeed = 2;
    /// <summary>
    /// Above 0 while a slide runs; the initial -1 and the 0 set at its end both mean that there is
    /// none.
    /// </summary>
    public float trackXDur = -1;
    public float currentTime;

    /// <summary>Position at which the object is held; zero when it is free.</summary>
    public Vector2 trackXPos;
    public bool isTrackXReturning;

    MGBossMove? Mover => owner?.GetInChildren<MGBossMove>();

    public void OnSetLeap(int isOn) => Mover?.SetLeap(isOn > 0);

    public void OnLeap() => Mover?.Leap();

    public void OnFinishLeap() => Mover?.EndLeap();

    public void OnForceJump() => Mover?.ForceJump();

    public void OnFinishJumpPre() => Mover?.ActualJump();

    public void OnReturnToStart(int index) => Mover?.ReturnToStart(index);

    public void OnKeepStraight(int isOn) => Mover?.KeepStraight(isOn > 0);

    public void OnSwitchWaypointList(int index) => Mover?.SwitchWaypointList(index);

    public void OnStopMoving() => Mover?.StopMoving(true);

    public void OnJump(int isOn)
    {
        if (owner != null)
            owner.isJumping = isOn > 0;
    }

    public void OnChasePlayer(int isOn)
    {
        if (isOn >= 1)
            Mover?.StartChasing();
        else
            Mover?.StopChasing();
    }

    public void OnSetChaseSpeed(float speed)
    {
        if (Mover is { } mover)
            mover.chaseSpeed = speed;
    }

    public void OnDisableMiniMove()
    {
        if (Mover?.miniMove is { } miniMove)
            miniMove.Enabled = false;
    }

    public void OnSetRotSpeedMult(float mult)
    {
        if (Mover?.miniMove is { } miniMove)
            miniMove.speedMult = mult;
    }

    public void OnSetMoveOffsetY(float y)
    {
        if (owner?.bossMove is { } mover)
            mover.moveOffset = new Vector2(0, y);
    }

    public void OnBossTrackX(float duration)
    {
        trackXDur = duration;
        currentTime = 0;
        isTrackXReturning = false;
    }

    public void OnBossTrackXReturn(float duration)
    {
        trackXDur = duration;
        currentTime = 0;
        isTrackXReturning = duration > 0;
        if (duration > 0)
            return;
        // Without the release, TrackX would put the object back at the held position and undo the
        // reset of X below.
        ReleaseTrackX();
        if (bossTrackXTarget != null)
            bossTrackXTarget.LocalPosition = bossTrackXTarget.LocalPosition with { X = 0 };
    }

    public void ReleaseTrackX()
    {
        trackXPos = Vector2.Zero;
        isTrackXReturning = false;
    }

    void TrackX()
    {
        if (bossTrackXTarget == null)
            return;
        if (trackXDur > 0)
            StepTrackX(bossTrackXTarget);
        if (trackXPos != Vector2.Zero)
            bossTrackXTarget.Position = trackXPos;
    }

    void StepTrackX(Transform target)
    {
        if (currentTime <= trackXDur)
        {
            currentTime += Time.Delta;
            if (trackXPos == Vector2.Zero)
                trackXPos = target.Position;
            float targetX = isTrackXReturning ? 0 : TheShip.Transform?.Position.X ?? 0;
            float maxStep = trackXSpeed * Time.Delta;
            // Limited to the distance left, so that the object stops on the target: at speed 2, a
            // frame of 0.02 s moves it by at most 0.04, or by 0.01 if no more is missing.
            trackXPos.X += Math.Clamp(targetX - trackXPos.X, -maxStep, maxStep);
            return;
        }
        currentTime = 0;
        trackXDur = 0;
        // After a slide to the ship trackXPos stays set, so TrackX goes on holding the object
        // there.
        if (isTrackXReturning)
            ReleaseTrackX();
    }
}
