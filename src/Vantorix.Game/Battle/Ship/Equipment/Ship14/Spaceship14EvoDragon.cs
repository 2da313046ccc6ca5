/*
 * Moves an object along its own up direction and, from Update, runs two countdowns that fire the
 * ship's main shot and spawn bombs. OnEnable restarts the age and both countdowns, so an instance
 * reused from the pool begins afresh. Once the age reaches lifeTime, Update returns the object to
 * the pool.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>A dragon of light that flies across the field, fires the ship's main beam ahead and drops bombs.</summary>
public class Spaceship14EvoDragon : Component
{
    const float BeamGap = 0.07f;

    public float moveSpeed = 10;
    public float lifeTime = 3;
    public float bombGapTime = 0.5f;

    float age;
    float untilBeam;
    float untilBomb;

    static PlayerController Ship => PlayerController.Instance;

    protected override void OnEnable()
    {
        age = 0;
        // Zero makes the first beam fire in the first update, whereas the first bomb waits a full
        // bombGapTime.
        untilBeam = 0;
        untilBomb = bombGapTime;
    }

    protected override void Update()
    {
        float delta = Time.Delta;
        Transform.Position += Transform.Up * (moveSpeed * delta);
        untilBeam -= delta;
        if (untilBeam <= 0)
        {
            // Adding the gap keeps the overshoot: a countdown at -0.02 becomes 0.05, so the
            // average rate holds. At most one beam fires per update.
            untilBeam += BeamGap;
            Ship.Fire14_Main(-1, Transform);
        }
        untilBomb -= delta;
        if (untilBomb <= 0)
        {
            untilBomb += bombGapTime;
            SpawnBomb();
        }
        age += delta;
        if (age >= lifeTime)
            Pools.Despawn(GameObject);
    }

    public void SpawnBomb()
    {
        // The countdown has already been renewed by Update, so a bomb due off screen is skipped,
        // not postponed.
        if (!GameManager.IsInsideScreen(Transform.Position))
            return;
        ProfileCacheConfig config = UpdateProfileBehaviour.config;
        MGSimpleBombPlayer bomb = Pools.Spawn<MGSimpleBombPlayer>("Spaceship14Bomb", Transform.Position);
        bomb.damage = BulletController.WithDamageBonuses(Ship.GetDmg14(-1)) * config.s14bombD;
        bomb.radius = config.s14bombRad;
        bomb.bossHpPerc = config.s14bombBP * 100;
        bomb.bossDmgMult = config.s14bombBM2;
    }
}
