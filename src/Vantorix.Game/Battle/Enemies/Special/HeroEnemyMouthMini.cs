/*
 * The value of typeMouth decides which endless routine starts on enabling: 1 runs Attack, 3 runs
 * Swell, and any other value runs neither. The mouth that spat it out calls BeDestroy on it when
 * it is disabled itself.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>A small mouth that hops about: one kind fires, one only bites, one swells with thorns.</summary>
public sealed class HeroEnemyMouthMini : Component
{
    const int Shooter = 1;
    const int Thorny = 3;

    public int typeMouth = Shooter;
    public BossMinimove? enemyRotate;
    public BossMoveRandom? enemyMove;
    public SkarvelShotCtrl? skarvelAim;
    public SkarvelShotCtrl? skarvelLinear;
    public Transform? ringFx;

    protected override void OnEnable()
    {
        if (typeMouth == Shooter)
            StartRoutine(Attack());
        if (typeMouth == Thorny)
            StartRoutine(Swell());
    }

    /// <summary>
    /// One round lasts 8 seconds: skarvelAim fires at 2 and 4 seconds with KeepStraight off,
    /// skarvelLinear at 6 with it on.
    /// </summary>
    IEnumerator Attack()
    {
        while (true)
        {
            enemyRotate?.KeepStraightOff();
            for (int shot = 0; shot < 2; shot++)
            {
                yield return Wait.Seconds(2);
                skarvelAim?.StartShotRoutine();
            }
            yield return Wait.Seconds(1);
            enemyRotate?.KeepStraightOn();
            yield return Wait.Seconds(1);
            skarvelLinear?.StartShotRoutine();
            yield return Wait.Seconds(2);
        }
    }

    IEnumerator Swell()
    {
        const float SwollenScale = 2;
        // A reused object may have been removed while swollen, so the ring starts from its normal
        // size. Kind 3 must have ringFx set.
        ringFx!.LocalScale = Vector2.One;
        while (true)
        {
            // The waits include the one-second tweens, so the ring stays fully swollen for 2
            // seconds.
            yield return Wait.Seconds(3);
            ringFx.TweenScale(SwollenScale, 1);
            yield return Wait.Seconds(3);
            ringFx.TweenScale(1, 1);
        }
    }

    /// <summary>Destroys it once the mouth that spat it out is gone.</summary>
    public void BeDestroy()
    {
        // The parent's list keeps mouths that are already gone; without this check, they would
        // explode and be despawned again.
        if (!this.IsAlive() || !GameObject.Active)
            return;
        BattleEffects.Spawn("EffDie", Transform.Position);
        enemyMove?.DisableRoutine();
        Pools.Despawn(GameObject);
    }
}
