using System.Collections;

namespace Vantorix.Game;

// How it comes.
public partial class EnemyFly
{
    const int Endless = 1000;
    const float SideForAttacks = 3.5f;

    /// <summary>Who circles for ever comes in from above first.</summary>
    const float Above = 7.4f, WayDown = 0.9f;

    bool IsCircle => loopPath && !isMoveType2 && paths.Length > 1 && paths[0] == paths[^1];

    PathKind Curve => isCurve ? PathKind.CatmullRom : PathKind.Straight;

    void Move()
    {
        if (isTeleEnemy)
            StartRoutine(BeginTour());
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
            // The same for all, so that nobody is late for his place in the circle.
            Track(Transform.TweenPosition(paths[0], WayDown).Ease(Ease.OutQuad)).OnComplete(FlyPath);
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
                enemy.SwitchBox(false);
            if (protectedEne)
                enemy.SetShieldProtectedEnemy(true);
            flight.OnComplete(CheckMoveV2);
        }
        Track(flight);
    }

    /// <summary>A trail must not show the leap back to the first point.</summary>
    void ClearTrail()
    {
        enemy.ClearElemTrail();
        curClearTrailFrames = 3;
    }

    IEnumerator ComeFromDepth()
    {
        yield return Wait.Seconds(durationMove);
        enemy.SwitchBox(false);
        Transform.Position = paths[^1];
        Transform.LocalScale = new Vector2(10);
        float size = GameManager.Instance is { isUniverseX: true } ? 0.9f : 1;
        // So large it would hide the field, and so would the ring around who carries power.
        enemy.FadeIn(0.4f);
        enemy.ShowMarks(false);
        Transform.TweenScale(size, 0.4f).OnComplete(() =>
        {
            enemy.ShowMarks(true);
            enemy.SwitchBox(true);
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

    /// <summary>The second path; a looping flight then begins anew with the first.</summary>
    public void MoveType2()
    {
        KillMove();
        Track(Transform.TweenPosition(pathsV2[0], durationNextPointV2).Ease(Ease.Linear)).OnComplete(() =>
            Transform.TweenPath(pathsV2, durationMove2, Curve).Ease(Ease.Linear).OnComplete(loopPath ? Move : EndMove));
    }

    /// <summary>It has arrived: its special attacks come first, then what its path asks for.</summary>
    void EndMove()
    {
        IsThere = true;
        if (protectedEne)
            enemy.SetShieldProtectedEnemy(false);
        // Also who leaves the ring at once for an attack: nobody could end a wave that he is in.
        if (isSwappedEnemy)
            enemy.SwitchBox(true);
        enemy.BigEnemyAttack();
        if (!StartAttack())
            Settle();
    }

    bool StartAttack()
    {
        if (enemy.typeEnemy == 12)
        {
            enemy.FireAimAttack();
            return true;
        }
        if (MathF.Abs(Transform.Position.X) > SideForAttacks)
            return false;
        Action? attack = enemy.isFast ? enemy.StartFastAttack
            : !enemy.isShield && enemy.isTeleAttack ? enemy.StartTeleAttack
            : enemy.isFlyAttack ? enemy.StartFlyAttack : null;
        if (attack == null)
            return false;
        // Its place in the formation stays behind.
        if (enemy.posReturn.IsAlive())
            enemy.posReturn.SetParent(Transform.Parent);
        attack();
        return true;
    }

    void Settle()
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
            TakeSlot();
        if (flyEndless > 0)
            Invoke(nameof(Jump), flyEndless + 1);
    }
}
