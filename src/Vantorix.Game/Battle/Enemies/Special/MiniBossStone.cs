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
                Vector2 at = Transform.Position;
                float x = corner < 2 ? Rng.Range(-Side, at.X - 1) : Rng.Range(at.X + 1, Side);
                float y = corner % 2 == 0 ? Rng.Range(at.Y + 0.5f, at.Y + 2) : Rng.Range(at.Y - 2, at.Y - 0.5f);
                Pools.Spawn<StoneBullet>("StoneBullet", posMini.Position).StartMove(new Vector2(x, y));
            }
        }
    }
}
