using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 13: heavy shots, which its left and right gun fire in turn. When one hits an enemy, it bursts into a fan of
/// small bullets. Small rockets accompany the shots from power level 2 on.
/// </summary>
public sealed class Ship13Weapon : ShipWeapon
{
    /// <summary>Chance that the ship gains an extra life when it evolves at the highest level.</summary>
    const float ExtraLifePercent = 8;
    const float EvolveDamageFactor = 1.2f;

    static readonly float[] MainDamage = CreateDamageByPower(
        levels0To7: [10, 12, 14, 16, 18, 20, 22, 24],
        levels8To15: [26, 28, 30, 32, 35, 38, 42, 46],
        super: 55
    );

    static readonly float[] FanDamage = CreateDamageByPower(
        levels0To7: [1, 1.5f, 2, 2.5f, 3, 3.5f, 4, 4.5f],
        levels8To15: [5, 5.5f, 6, 7.5f, 8, 9, 10, 12],
        super: 15
    );

    /// <summary>
    /// Angles of the bullets into which a heavy shot bursts, from straight sideways to nearly upwards. Smaller fans use
    /// only the first ones.
    /// </summary>
    static readonly int[] FanAngles = [90, 80, 70, 60, 50, 40, 30, 20, 10];

    /// <summary>Angles of the pairs of rockets. Weaker ships use only the first ones.</summary>
    static readonly int[] RocketAngles = [50, 40, 35, 30, 25, 20, 15, 10, 5, 0];

    public readonly Ship13Blades Blades;
    public Transform? LeftMuzzle;
    public Transform? RightMuzzle;

    bool wasLastShotLeft;

    public Ship13Weapon(PlayerController controller)
        : base(controller, ship: 13) => Blades = new Ship13Blades(controller, this);

    public override ShotSound Sound => new("shot-blade");
    public override float ShotInterval => IsSuper ? 0.1f : 0.15f - 0.003f * TableLevel;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(levels0To2: [1, 1, 1], levels11To15: [1, 1, 0.9548f, 0.926156f, 0.8f], super: 0.935704f);

    public override void StartEvolving(float seconds)
    {
        if (Ship.EvolveStage == 3 && GameRandom.RollChance(ExtraLifePercent))
            Ship.SafeZone.GrantExtraLife();
    }

    public override void EndSuperMode() => Blades.UpdateVisibility(isFiring: false, PowerLevel);

    public override void PutAway(ShipWeapon next) => Blades.Hide();

    public override void Reset() => Blades.Hide();

    public override void Fire()
    {
        FireHeavyShot();
        Blades.UpdateVisibility(isFiring: true, TableLevel);
        if (TableLevel > 1)
            FireRockets();
        Blades.StartAttackIfShown(TableLevel);
    }

    float EvolveFactor => Ship.IsEvolved ? EvolveDamageFactor : 1;

    /// <summary>Fires a heavy shot from the gun whose turn it is.</summary>
    void FireHeavyShot()
    {
        wasLastShotLeft = !wasLastShotLeft;
        bool isLeft = wasLastShotLeft;
        float damage = CalculateDamage(MainDamage[TableLevel] * SuperWingFactor);
        float speed = (TableLevel + 30) * (Ship.IsEvolved ? 1.3f : 1);
        Transform muzzle = (isLeft ? LeftMuzzle : RightMuzzle) ?? Transform;
        Vector2 from = muzzle.Position + new Vector2(isLeft ? -0.1f : 0.1f, 0);
        string template = isLeft ? "Ship13MainBulletLeft" : "Ship13MainBulletRight";
        int type = isLeft ? PlayerBulletType.Ship13LeftHeavyShot : PlayerBulletType.Ship13RightHeavyShot;
        PlayerBullet shot = Pools.Spawn<PlayerBullet>(template, from);
        shot.Initialise(BulletHitShape.Bolt, damage, speed, type: type);
        shot.SetSprite(PlayerBulletLooks.Instance.Ship13MainSprites[Skin, ShotStrength]);
    }

    /// <summary>Called when a heavy shot hits an enemy. It bursts into a fan of small bullets.</summary>
    public void FireFan(bool isLeft, Transform heavyShot)
    {
        float damage = CalculateDamage(GetValueAtPower(FanDamage) * SuperWingFactor * EvolveFactor);
        int side = isLeft ? -1 : 1;
        Vector2 from = heavyShot.Position + new Vector2(0.2f * side, 0.2f);
        float speed = 0.5f * PowerLevel + 15;
        int count = CountBullets(levelsPerBullet: 3, FanAngles);
        for (int i = 0; i < count; i++)
            SpawnSmallBullet(from, -side * FanAngles[i], damage, speed, target: null);
    }

    /// <summary>
    /// Returns the number of bullets, which grows with the power level. There is at most one per angle.
    /// </summary>
    int CountBullets(int levelsPerBullet, int[] angles)
    {
        int extraBullets = Ship.IsEvolved ? Ship.EvolveStage : 0;
        return Math.Min(angles.Length, 1 + PowerLevel / levelsPerBullet + extraBullets);
    }

    /// <summary>Fires pairs of homing rockets. Each looks for a target on its own side.</summary>
    void FireRockets()
    {
        float damage = CalculateDamage(GetValueAtPower(FanDamage) / 5 * SuperWingFactor * EvolveFactor);
        float speed = 0.5f * PowerLevel + 12;
        Vector2 ship = Transform.Position;
        int count = CountBullets(levelsPerBullet: 5, RocketAngles);
        for (int i = 0; i < count; i++)
        {
            SpawnSmallBullet(
                ship + new Vector2(-0.5f, GameRandom.Range(-0.5f, 0.5f)),
                RocketAngles[i],
                damage,
                speed,
                FindTargetOnLeft()
            );
            SpawnSmallBullet(
                ship + new Vector2(0.5f, GameRandom.Range(-0.5f, 0.5f)),
                -RocketAngles[i],
                damage,
                speed,
                FindTargetOnRight()
            );
        }
    }

    void SpawnSmallBullet(Vector2 position, float angle, float damage, float speed, Transform? target)
    {
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("Ship13SmallBullet", position, angle);
        bullet.Initialise(BulletHitShape.Bolt, damage, speed, target);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship13SideSprites[Skin, ShotStrength]);
    }

    /// <summary>Throws a blade. Its upgrades count even in modes that make all players equal.</summary>
    internal void ThrowBlade(Vector2 position)
    {
        // CalculateDamage includes only the upgrades that count in this mode. This replaces their factor with the full
        // one.
        float upgradeFactor = Controller.Damage.GetFullUpgradeFactor(13) / Controller.Damage.GetUpgradeFactor(13);
        float baseDamage = GetValueAtPower(MainDamage) * 2.5f * SuperWingFactor * EvolveFactor;
        PlayerBullet blade = Pools.Spawn<PlayerBullet>("Ship13ThrownBlade", position);
        blade.Initialise(
            BulletHitShape.Blade,
            CalculateDamage(baseDamage, upgradeFactor),
            bulletSpeed: PowerLevel == SuperLevel ? 30 : 25,
            type: PlayerBulletType.Ship13ThrownBlade
        );
        blade.SetSprite(PlayerBulletLooks.Instance.Ship13MainSprites[Skin, ShotStrength.Strong]);
        SoundManager.Instance.PlayEffect("blade");
    }
}
