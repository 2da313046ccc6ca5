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

    bool IsCircle => loopPath && !isMoveType2 && paths.Length > 1 && paths[0] == paths[^1];

    PathKind Curve => isCurve ? PathKind.CatmullRom : PathKind.Straight;

    void Move()
    {
        if (isTeleEnemy)
            StartRoutine(StartTeleportTour());
        else if (isNewAppear == 0 || loopPath)
            FlyPath();
        else if (isNewAppear == 2)
            StartRoutine(ComeFromDepth());
        else if (isNewAppear == 1)
            StartRoutine(TeleportIn());
    }

    void FlyPath()
    {
        KillMove();
        if (IsCircle && Transform.Position.Y > paths[0].Y + 1)
        {
            // The same duration for all enemies keeps them evenly spaced on the circle.
            Track(Transform.TweenPosition(paths[0], CircleDescentSeconds).Ease(Ease.OutQuad)).OnComplete(FlyPath);
            return;
        }
        Tween flight = Transform.TweenPath(paths, durationMove, Curve).Ease(Ease.Linear);
        if (loopPath && !isMoveType2)
        {
            flight.Loops(Endless).OnStep(ClearTrail).OnComplete(EndMove);
        }
        else
        {
            if (isSwappedEnemy)
                enemy.SetHitBoxEnabled(false);
            if (protectedEne)
                enemy.SetShieldProtectedEnemy(true);
            flight.OnComplete(CheckMoveV2);
        }
        Track(flight);
    }

    /// <summary>Clears the trail, which would otherwise show the jump back to the first point.</summary>
    void ClearTrail()
    {
        enemy.ClearElemTrail();
        curClearTrailFrames = 3;
    }

    IEnumerator ComeFromDepth()
    {
        yield return Wait.Seconds(durationMove);
        enemy.SetHitBoxEnabled(false);
        Transform.Position = paths[^1];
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
        yield return Wait.Seconds(Math.Max(0, durationMove - 1));
        BattleEffects.Spawn("FxEnemyTele", paths[^1]);
        yield return Wait.Seconds(0.2f);
        Transform.Position = paths[^1];
        EndMove();
    }

    void CheckMoveV2()
    {
        if (isMoveType2)
        {
            Invoke(nameof(MoveType2), durationTransit);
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
        Track(Transform.TweenPosition(pathsV2[0], durationNextPointV2).Ease(Ease.Linear))
            .OnComplete(() =>
                Transform
                    .TweenPath(pathsV2, durationMove2, Curve)
                    .Ease(Ease.Linear)
                    .OnComplete(loopPath ? Move : EndMove)
            );
    }

    /// <summary>
    /// Called on arrival. Starts the enemy's special attack, or else the behaviour that its path asks for.
    /// </summary>
    void EndMove()
    {
        HasArrived = true;
        if (protectedEne)
            enemy.SetShieldProtectedEnemy(false);
        // Needed even if the enemy leaves the ring at once to attack: while it cannot be hit, the wave cannot end.
        if (isSwappedEnemy)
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
        if (moveToChar)
        {
            MoveToChar();
            return;
        }
        if (hitTofly)
            checkHit = true;
        else if (jumpToChar)
            Invoke(nameof(Jump), delayJump);
        else if (isSwapped)
            Invoke(nameof(Swapping), nextSwap + 2);
        else if (isMoveRound)
            Invoke(nameof(MoveAroundChar), delayStartMoveAround);
        else if (isSquidMove)
            Invoke(nameof(DoSquidMove), timeDelayMoveSquid);
        else if (isSwappedEnemy)
            JoinRing();
        if (flyEndless > 0)
            Invoke(nameof(Jump), flyEndless + 1);
    }
}
