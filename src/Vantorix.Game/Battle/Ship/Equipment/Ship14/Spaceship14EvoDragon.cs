using System.Numerics;

namespace Vantorix.Game;

/// <summary>A dragon of light that flies across the field, fires the ship's main beam ahead and drops bombs.</summary>
public class Spaceship14EvoDragon : Component
{
    const float BeamGap = 0.07f;

    public float moveSpeed = 10;
    public float lifeTime = 3;
    public float bombGapTime = 0.5f;

    float age,
        untilBeam,
        untilBomb;

    static PlayerController Ship => PlayerController.Instance;

    protected override void OnEnable() => (age, untilBeam, untilBomb) = (0, 0, bombGapTime);

    protected override void Update()
    {
        float delta = Time.Delta;
        Transform.Position += Transform.Up * (moveSpeed * delta);
        if ((untilBeam -= delta) <= 0)
        {
            untilBeam += BeamGap;
            Ship.Fire14_Main(-1, Transform);
        }
        if ((untilBomb -= delta) <= 0)
        {
            untilBomb += bombGapTime;
            SpawnBomb();
        }
        if ((age += delta) >= lifeTime)
            Pools.Despawn(GameObject);
    }

    public void SpawnBomb()
    {
        if (!GameManager.IsInsideScreen(Transform.Position))
            return;
        ProfileCacheConfig tuning = UpdateProfileBehaviour.config;
        MGSimpleBombPlayer bomb = Pools.Spawn<MGSimpleBombPlayer>("Spaceship14Bomb", Transform.Position);
        bomb.damage = BulletController.WithDamageBonuses(Ship.GetDmg14(-1)) * tuning.s14bombD;
        bomb.radius = tuning.s14bombRad;
        bomb.bossHpPerc = tuning.s14bombBP * 100;
        bomb.bossDmgMult = tuning.s14bombBM2;
    }
}
