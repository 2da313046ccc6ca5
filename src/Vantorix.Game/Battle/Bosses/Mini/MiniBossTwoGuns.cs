using System.Collections;

namespace Vantorix.Game;

/// <summary>A small boss with two guns, which fire in turn.</summary>
public class MiniBossTwoGuns : Component
{
    public Transform posStart = null!;
    public float delaySpawn;
    public float delayAttack = 2;
    public SkarvelShotCtrl gun1 = null!;
    public SkarvelShotCtrl gun2 = null!;
    public Animator? animBoss;

    /// <summary>Number of the gun that fired last.</summary>
    public int stepAttack = 1;

    protected override void Start()
    {
        if (Get<Enemy>() is { } enemy)
            MiniBoss.ScaleHealth(enemy);
        StartRoutine(Attack());
    }

    IEnumerator Attack()
    {
        yield return Wait.Seconds(delaySpawn);
        Transform.TweenPosition(posStart.Position, 1.5f);
        while (true)
        {
            yield return Wait.Seconds(delayAttack);
            animBoss?.SetBool("isAttack", true);
            yield return Wait.Seconds(1.2f);
            (stepAttack == 1 ? gun2 : gun1).StartShotRoutine();
            stepAttack = 3 - stepAttack;
            yield return Wait.Seconds(0.5f);
            animBoss?.SetBool("isAttack", false);
        }
    }
}
