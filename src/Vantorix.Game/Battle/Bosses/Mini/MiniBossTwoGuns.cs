/*
 * Flies to its start point and then fires its two guns alternately in an endless routine, each
 * volley preceded by 1.2 seconds of attack animation.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A small boss with two guns, which fire in turn.</summary>
public class MiniBossTwoGuns : Component
{
    public Transform StartPoint = null!;
    public float ArrivalDelay;
    public float AttackInterval = 2;
    public PatternGun Gun1 = null!;
    public PatternGun Gun2 = null!;
    public Animator? Animator;

    /// <summary>Number of the gun that fired last.</summary>
    public int LastGunNumber = 1;

    protected override void Start()
    {
        if (Get<Enemy>() is { } enemy)
            MiniBossHealth.ScaleToDifficulty(enemy);
        StartRoutine(ArriveThenAttack());
    }

    IEnumerator ArriveThenAttack()
    {
        yield return Wait.Seconds(ArrivalDelay);
        // The flight is not waited for: at the default interval the first volley comes 3.2 seconds
        // from here, 1.7 after arrival.
        Transform.TweenPosition(StartPoint.Position, 1.5f);
        while (true)
        {
            yield return Wait.Seconds(AttackInterval);
            Animator?.SetBool("isAttack", true);
            yield return Wait.Seconds(1.2f);
            // Switches before firing, so the initial 1 makes Gun2 fire first.
            LastGunNumber = LastGunNumber == 1 ? 2 : 1;
            (LastGunNumber == 1 ? Gun1 : Gun2).StartShooting();
            yield return Wait.Seconds(0.5f);
            Animator?.SetBool("isAttack", false);
        }
    }
}
