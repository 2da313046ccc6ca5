using System.Collections;

namespace Vantorix.Game;

/// <summary>A mini-boss that throws four rocks at a time, one to each corner around it.</summary>
public partial class MiniBossRockThrower : Component
{
    const float Side = 3.5f;

    public Animator? Animator;
    public Transform ThrowPoint = null!;
    public float SecondsBetweenThrows;
    public Enemy Enemy = null!;

    protected override void Wake() => Enemy ??= Get<Enemy>()!;

    protected override void OnEnable() => StartRoutine(ThrowRepeatedly());

    IEnumerator ThrowRepeatedly()
    {
        // The code that spawns the mini-boss sets its health first.
        yield return null;
        MiniBossHealth.ScaleToDifficulty(Enemy);
        while (true)
        {
            Animator?.SetBool("isAttack", false);
            yield return Wait.Seconds(SecondsBetweenThrows);
            Animator?.SetBool("isAttack", true);
            for (int corner = 0; corner < 4; corner++)
            {
                yield return Wait.Seconds(0.3f);
                Vector2 target = PickTarget(isLeft: corner < 2, isAbove: corner % 2 == 0);
                Pools.Spawn<ThrownRock>(ThrownRock.Template, ThrowPoint.Position).FlyTo(target);
            }
        }
    }

    /// <summary>Returns a random place in one of the four corners around the mini-boss.</summary>
    Vector2 PickTarget(bool isLeft, bool isAbove)
    {
        Vector2 center = Transform.Position;
        float x = isLeft ? GameRandom.Range(-Side, center.X - 1) : GameRandom.Range(center.X + 1, Side);
        float y = isAbove
            ? GameRandom.Range(center.Y + 0.5f, center.Y + 2)
            : GameRandom.Range(center.Y - 2, center.Y - 0.5f);
        return new Vector2(x, y);
    }
}
