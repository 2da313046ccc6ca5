using System.Collections;

namespace Vantorix.Game;

// How an enemy enters the field.
public partial class EnemyFly
{
    const int Endless = 1000;
    const float MaxAttackX = 3.5f;

    /// <summary>
    /// Start height of an enemy on an endless circle, and the seconds that it takes from there to the circle.
    /// </summary>
    const float CircleStartY = 7.4f;
    const float CircleDescentSeconds = 0.9f;

    bool IsCircle =>
        Flight is { loopPath: true, isMoveType2: false, paths.Length: > 1 } && Flight.paths[0] == Flight.paths[^1];

    PathKind Curve => Flight.isCurve ? PathKind.CatmullRom : PathKind.Straight;

    void Move()
    {
        if (Flight.isTeleEnemy)
            StartRoutine(StartTeleportTour());
        else if (Flight.isNewAppear == EnemyAppearance.FliesIn || Flight.loopPath)
            FlyPath();
        else if (Flight.isNewAppear == EnemyAppearance.Shrinks)
            StartRoutine(ComeFromDepth());
        else if (Flight.isNewAppear == EnemyAppearance.TeleportsIn)
            StartRoutine(TeleportIn());
    }

    void FlyPath()
    {
        KillMove();
        Vector2[] path = Flight.paths;
        if (IsCircle && Transform.Position.Y > path[0].Y + 1)
        {
            // The same duration for all enemies keeps them evenly spaced on the circle.
            Track(Transform.TweenPosition(path[0], CircleDescentSeconds).Ease(Ease.OutQuad)).OnComplete(FlyPath);
            return;
        }
        Tween entry = Transform.TweenPath(path, Flight.durationMove, Curve).Ease(Ease.Linear);
        if (Flight.loopPath && !Flight.isMoveType2)
        {
            entry.Loops(Endless).OnStep(ClearTrail).OnComplete(EndMove);
        }
        else
        {
            if (Flight.isSwappedEnemy)
                enemy.SetHitBoxEnabled(false);
            if (Flight.protectedEne)
                enemy.SetShieldProtectedEnemy(true);
            entry.OnComplete(CheckMoveV2);
        }
        Track(entry);
    }

    /// <summary>Clears the trail, which would otherwise show the jump back to the first point.</summary>
    void ClearTrail()
    {
        enemy.ClearElemTrail();
        curClearTrailFrames = 3;
    }

    IEnumerator ComeFromDepth()
    {
        yield return Wait.Seconds(Flight.durationMove);
        enemy.SetHitBoxEnabled(false);
        Transform.Position = Flight.paths[^1];
        Transform.LocalScale = new Vector2(10);
        float size = GameManager.Instance is { isUniverseX: true } ? 0.9f : 1;
        // At this size the enemy would hide the field, and so would its marks, such as the ring of a power-up carrier.
        enemy.FadeIn(0.4f);
        enemy.ShowMarks(false);
        Transform
            .TweenScale(size, 0.4f)
            .OnComplete(() =>
            {
                enemy.ShowMarks(true);
                enemy.SetHitBoxEnabled(true);
                EndMove();
            });
    }

    IEnumerator TeleportIn()
    {
        yield return Wait.Seconds(Math.Max(0, Flight.durationMove - 1));
        BattleEffects.Spawn("FxEnemyTele", Flight.paths[^1]);
        yield return Wait.Seconds(0.2f);
        Transform.Position = Flight.paths[^1];
        EndMove();
    }

    void CheckMoveV2()
    {
        if (Flight.isMoveType2)
        {
            Invoke(nameof(MoveType2), Flight.durationTransit);
        }
        else
        {
            doneFly = true;
            EndMove();
        }
        if (isUniverseXMini)
            PoolUtils.Despawn(Transform);
    }

    /// <summary>Flies the second path. A looping flight then restarts with the first one.</summary>
    public void MoveType2()
    {
        KillMove();
        Track(Transform.TweenPosition(Flight.pathsV2[0], Flight.durationNextPointV2).Ease(Ease.Linear))
            .OnComplete(() =>
                Transform
                    .TweenPath(Flight.pathsV2, Flight.durationMove2, Curve)
                    .Ease(Ease.Linear)
                    .OnComplete(Flight.loopPath ? Move : EndMove)
            );
    }

    /// <summary>
    /// Called on arrival. Starts the enemy's special attack, or else the behaviour that its path asks for.
    /// </summary>
    void EndMove()
    {
        HasArrived = true;
        if (Flight.protectedEne)
            enemy.SetShieldProtectedEnemy(false);
        // Needed even if the enemy leaves the ring at once to attack: while it cannot be hit, the wave cannot end.
        if (Flight.isSwappedEnemy)
            enemy.SetHitBoxEnabled(true);
        enemy.BigEnemyAttack();
        if (!StartAttack())
            ScheduleNextMove();
    }

    bool StartAttack()
    {
        if (enemy.typeEnemy == Enemy.Sniper)
        {
            enemy.FireAimAttack();
            return true;
        }
        if (MathF.Abs(Transform.Position.X) > MaxAttackX)
            return false;
        if (PickAttack() is not { } attack)
            return false;
        // The return position stays in the formation while the enemy attacks.
        if (enemy.posReturn.IsAlive())
            enemy.posReturn.SetParent(Transform.Parent);
        attack();
        return true;
    }

    Action? PickAttack()
    {
        if (enemy.isFast)
            return enemy.StartFastAttack;
        if (enemy.isTeleAttack && !enemy.isShield)
            return enemy.StartTeleAttack;
        if (enemy.isFlyAttack)
            return enemy.StartFlyAttack;
        return null;
    }

    void ScheduleNextMove()
    {
        startCheckStun = true;
        if (Flight.moveToChar)
        {
            MoveToChar();
            return;
        }
        if (Flight.hitTofly)
            checkHit = true;
        else if (Flight.jumpToChar)
            Invoke(nameof(Jump), Flight.delayJump);
        else if (Flight.isSwapped)
            Invoke(nameof(Swapping), Flight.nextSwap + 2);
        else if (Flight.isMoveRound)
            Invoke(nameof(MoveAroundChar), Flight.delayStartMoveAround);
        else if (Flight.isSquidMove)
            Invoke(nameof(DoSquidMove), Flight.timeDelayMoveSquid);
        else if (Flight.isSwappedEnemy)
            JoinRing();
        if (Flight.flyEndless > 0)
            Invoke(nameof(Jump), Flight.flyEndless + 1);
    }
}
