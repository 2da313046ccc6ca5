using System.Collections;

namespace Vantorix.Game;

// How an enemy enters the field: EnterField lets it fly along a path, or appear in its place. Some enemies then follow
// a second path. OnArrived comes last. It starts an attack, or else the move that the wave has chosen.
public partial class EnemyFlight
{
    const int EndlessLoops = 1000;
    const float MaxAttackX = 3.5f;

    /// <summary>Height from which enemies fly to an endless circle.</summary>
    const float CircleStartY = 7.4f;

    /// <summary>Seconds that they take to reach the circle.</summary>
    const float CircleDescentSeconds = 0.9f;

    /// <summary>Additional time before the first swap of places, so that the partners can arrive.</summary>
    const float ExtraSecondsBeforeSwap = 2;

    /// <summary>Additional time in place before an enemy gets restless.</summary>
    const float ExtraSecondsBeforeRestless = 1;

    int clearTrailFramesLeft;

    /// <summary>Whether the path is an endless circle.</summary>
    bool IsCircle =>
        FlightData is { IsLoop: true, HasSecondPath: false, EntryPoints.Length: > 1 }
        && FlightData.EntryPoints[0] == FlightData.EntryPoints[^1];

    PathKind PathShape => FlightData.IsCurve ? PathKind.Smooth : PathKind.Straight;

    /// <summary>Moves the enemy to the start of its path. A teleporter appears there later, by itself.</summary>
    void MoveToStart()
    {
        if (FlightData.IsTeleporter || FlightData.EntryPoints.Length == 0)
            return;
        Vector2 start = FlightData.EntryPoints[0];
        Transform.Position = IsCircle ? start with { Y = CircleStartY } : start;
    }

    void EnterField()
    {
        if (FlightData.IsTeleporter)
            StartRoutine(Tour.Enter());
        else if (FlightData.Appearance == EnemyAppearance.FliesIn || FlightData.IsLoop)
            FlyPath();
        else if (FlightData.Appearance == EnemyAppearance.Shrinks)
            StartRoutine(ShrinkIn());
        else if (FlightData.Appearance == EnemyAppearance.TeleportsIn)
            StartRoutine(TeleportIn());
    }

    /// <summary>
    /// Flies along the first path. On a loop, the enemy circles until it is killed, or follows its second path after
    /// each round.
    /// </summary>
    void FlyPath()
    {
        StopMove();
        Vector2[] path = FlightData.EntryPoints;
        if (IsCircle && Transform.Position.Y > path[0].Y + 1)
        {
            // The same duration for all enemies keeps them evenly spaced on the circle.
            TrackMove(Transform.TweenPosition(path[0], CircleDescentSeconds).Ease(Ease.OutQuad)).OnComplete(FlyPath);
            return;
        }
        Tween entry = Transform.TweenPath(path, FlightData.EntrySeconds, PathShape).Ease(Ease.Linear);
        if (FlightData.IsLoop && !FlightData.HasSecondPath)
        {
            entry.Loops(EndlessLoops).OnLoopEnd(ClearTrail).OnComplete(OnArrived);
        }
        else
        {
            if (FlightData.IsInRing)
                Enemy.SetHitBoxEnabled(false);
            if (FlightData.IsShieldedOnEntry)
                Enemy.Shield.SetEntryShield(true);
            entry.OnComplete(OnFirstPathEnd);
        }
        TrackMove(entry);
    }

    /// <summary>
    /// Clears the trail now and in the next frames. Otherwise, it would show the jump back to the first point.
    /// </summary>
    void ClearTrail()
    {
        Enemy.ElementalTrail?.Clear();
        clearTrailFramesLeft = 3;
    }

    protected override void LateUpdate()
    {
        if (clearTrailFramesLeft <= 0)
            return;
        clearTrailFramesLeft--;
        Enemy.ElementalTrail?.Clear();
    }

    IEnumerator ShrinkIn()
    {
        yield return Wait.Seconds(FlightData.EntrySeconds);
        Enemy.SetHitBoxEnabled(false);
        Transform.Position = FlightData.EntryPoints[^1];
        Vector2 size = Transform.LocalScale;
        Transform.LocalScale = new Vector2(10);
        // At this size the enemy would hide the field, and so would its marks, such as the ring of a power-up carrier.
        Enemy.FadeIn(0.4f);
        Enemy.ShowMarks(false);
        Transform
            .TweenScale(size, 0.4f)
            .OnComplete(() =>
            {
                Enemy.ShowMarks(true);
                Enemy.SetHitBoxEnabled(true);
                OnArrived();
            });
    }

    IEnumerator TeleportIn()
    {
        yield return Wait.Seconds(Math.Max(0, FlightData.EntrySeconds - 1));
        BattleEffects.Spawn("Teleport", FlightData.EntryPoints[^1]);
        yield return Wait.Seconds(0.2f);
        Transform.Position = FlightData.EntryPoints[^1];
        OnArrived();
    }

    void OnFirstPathEnd()
    {
        if (FlightData.HasSecondPath)
        {
            CallLater(nameof(FlySecondPath), FlightData.SecondsBeforeSecondPath);
        }
        else
        {
            HasCompletedPath = true;
            OnArrived();
        }
        if (shouldDespawnAfterPath)
            BattlePool.Despawn(Transform);
    }

    /// <summary>Flies to the start of the second path, and then along it.</summary>
    public void FlySecondPath()
    {
        StopMove();
        Vector2 start = FlightData.SecondPathPoints[0];
        TrackMove(Transform.TweenPosition(start, FlightData.SecondsToSecondPath).Ease(Ease.Linear))
            .OnComplete(FollowSecondPath);
    }

    /// <summary>Follows the second path. A looping flight then restarts with the first one.</summary>
    void FollowSecondPath() =>
        TrackMove(
                Transform
                    .TweenPath(FlightData.SecondPathPoints, FlightData.SecondPathSeconds, PathShape)
                    .Ease(Ease.Linear)
            )
            .OnComplete(FlightData.IsLoop ? EnterField : OnArrived);

    /// <summary>Starts the enemy's special attack, or else the behaviour that its path asks for.</summary>
    void OnArrived()
    {
        HasArrived = true;
        if (FlightData.IsShieldedOnEntry)
            Enemy.Shield.SetEntryShield(false);
        // Needed even if the enemy leaves the ring at once to attack: while it cannot be hit, the wave cannot end.
        if (FlightData.IsInRing)
            Enemy.SetHitBoxEnabled(true);
        Enemy.LargeAttack?.Begin();
        if (!TryStartAttack())
            ScheduleFirstMove();
    }

    bool TryStartAttack()
    {
        if (Enemy.Kind == Enemy.Sniper)
        {
            SniperGun?.StartShooting();
            return true;
        }
        return MathF.Abs(Transform.Position.X) <= MaxAttackX && Enemy.FormationAttacks?.TryStart() == true;
    }

    void ScheduleFirstMove()
    {
        CanBeStunned = true;
        if (FlightData.ShouldHuntShip)
        {
            Hunt.Start();
            return;
        }
        if (FlightData.ShouldJumpWhenHit)
            Jump.IsWaitingForHit = true;
        else if (FlightData.ShouldJumpAtShip)
            Jump.StartLater(FlightData.SecondsBetweenJumps);
        else if (FlightData.ShouldSwapWithNeighbour)
            Swap.StartLater(FlightData.SecondsBetweenSwaps + ExtraSecondsBeforeSwap);
        else if (FlightData.ShouldFlyPast)
            FlyPast.StartLater(FlightData.SecondsBeforeFlyPast);
        else if (FlightData.ShouldLunge)
            Lunge.StartLater(FlightData.SecondsBeforeLunging);
        else if (FlightData.IsInRing)
            Ring.Join();
        if (FlightData.SecondsBeforeRestlessJumps > 0)
            Jump.StartLater(FlightData.SecondsBeforeRestlessJumps + ExtraSecondsBeforeRestless);
    }
}
