/*
 * Moves the dragon along its own up direction, with countdowns in Update that trigger beam hits
 * and bombs until its lifetime ends and it returns to the pool. Damage comes from the player's
 * current Ship14Weapon.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A dragon of light that flies across the field, fires the ship's main beam ahead and drops bombs.</summary>
public class Ship14Dragon : Component
{
    const float BeamHitInterval = 0.07f;

    public float MoveSpeed = 10;
    public float LifeSeconds = 3;
    public float BombInterval = 0.5f;

    float age;
    float secondsToBeamHit;
    float secondsToBomb;

    static Ship14Weapon Weapon => PlayerController.Instance.Weapons.Get<Ship14Weapon>();

    protected override void OnEnable()
    {
        // A pooled dragon can be enabled again, so all timers restart here. The beam hits on the
        // first update, while the first bomb waits a full interval.
        age = 0;
        secondsToBeamHit = 0;
        secondsToBomb = BombInterval;
    }

    protected override void Update()
    {
        float delta = Time.Delta;
        Transform.Position += Transform.Up * (MoveSpeed * delta);
        secondsToBeamHit -= delta;
        if (secondsToBeamHit <= 0)
        {
            // Adding the interval carries lateness over: at -0.02, the next hit is due in 0.05
            // seconds.
            secondsToBeamHit += BeamHitInterval;
            Weapon.FireMainBeam(Transform);
        }
        secondsToBomb -= delta;
        if (secondsToBomb <= 0)
        {
            secondsToBomb += BombInterval;
            DropBomb();
        }
        age += delta;
        if (age >= LifeSeconds)
            Pools.Despawn(GameObject);
    }

    public void DropBomb()
    {
        // The timer has already restarted, so a bomb due outside the field is skipped, not
        // postponed.
        if (!Battlefield.Contains(Transform.Position))
            return;
        PlayerRules settings = OperatorRules.Current;
        float baseDamage = DamageBonuses.Apply(Weapon.BaseDamage);
        PlayerBomb bomb = Pools.Spawn<PlayerBomb>("Ship14DragonBomb", Transform.Position);
        bomb.Damage = baseDamage * settings.Ship14BombDamageFactor;
        bomb.Radius = settings.Ship14BombRadius;
        // Converts a share to percent, so 0.02 becomes 2.
        bomb.BossHealthPercent = settings.Ship14BombBossHealthShare * 100;
        bomb.BossDamageFactor = settings.Ship14BombBossDamageFactor;
    }
}
