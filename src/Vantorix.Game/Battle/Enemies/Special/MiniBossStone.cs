using System.Collections;

namespace Vantorix.Game;

/// <summary>A mini-boss that throws four rocks at a time, one to each corner around it.</summary>
public partial class MiniBossStone : Component
{
    const float Side = 3.5f;

    public Animator? anim;
    public Transform posMini = null!;
    public float cooldownAtt;
    public Enemy enemy = null!;

    protected override void Wake() => enemy ??= Get<Enemy>()!;

    protected override void OnEnable() => StartRoutine(Throw());

    IEnumerator Throw()
    {
        // The code that spawns the mini-boss sets its health first.
        yield return null;
        MiniBoss.ScaleHealth(enemy);
        while (true)
        {
            anim?.SetBool("isAttack", false);
            yield return Wait.Seconds(cooldownAtt);
            anim?.SetBool("isAttack", true);
            for (int corner = 0; corner < 4; corner++)
            {
                yield return Wait.Seconds(0.3f);
                Vector2 target = PickTarget(isLeft: corner < 2, isAbove: corner % 2 == 0);
                Pools.Spawn<StoneBullet>("StoneBullet", posMini.Position).StartMove(target);
            }
        }
    }

    /// <summary>Returns a random place in one of the four corners around the mini-boss.</summary>
    Vector2 PickTarget(bool isLeft, bool isAbove)
    {
        Vector2 center = Transform.Position;
        float x = isLeft ? Rng.Range(-Side, center.X - 1) : Rng.Range(center.X + 1, Side);
        float y = isAbove ? Rng.Range(center.Y + 0.5f, center.Y + 2) : Rng.Range(center.Y - 2, center.Y - 0.5f);
        return new Vector2(x, y);
    }
}
