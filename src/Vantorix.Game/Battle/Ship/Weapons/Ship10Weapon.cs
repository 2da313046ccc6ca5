using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 10: a heavy shell, which bursts into a fan of homing bullets, and a laser on each wing. Some skins add
/// lightning chains to the lasers.
/// </summary>
public sealed class Ship10Weapon(PlayerController controller) : ShipWeapon(controller, ship: 10)
{
    const float EvolveDamageFactor = 1.3125f;
    const float ShellDamageFactor = 1.65f;
    const float ShellSpeed = 40;
    const float HomingBulletSpeed = 15;
    const float LaserReach = 10;

    /// <summary>Factor on the damage of the lasers at power level 0, even in super mode.</summary>
    const float FirstLevelLaserFactor = 0.75f;

    // Minimum seconds between two lightning chains, usually and at the highest evolve stage.
    const float ChainInterval = 2;
    const float TopStageChainInterval = 1.6f;

    /// <summary>Damage bonus with skin 5, by the number of power levels collected beyond the cap.</summary>
    static readonly float[] ExtraPowerBonuses = JoinRows(
        [0, 0.150035f, 0.195142f, 0.237137f, 0.276022f, 0.311797f, 0.34446f, 0.374013f, 0.400454f],
        [0.423785f, 0.444006f, 0.461115f, 0.475114f, 0.486001f, 0.493778f, 0.498445f, 0.5f]
    );

    /// <summary>Chance that the ship with skin 5 blocks an opponent's attack, by power level.</summary>
    public static readonly float[] AttackBlockChances = JoinRows(
        [0.1f, 0.125776f, 0.149776f, 0.171998f, 0.192443f, 0.21111f, 0.227999f, 0.24311f],
        [0.256444f, 0.268f, 0.277778f, 0.285778f, 0.292f, 0.296444f, 0.299111f, 0.3f]
    );

    static readonly float[] ShellDamage = CreateDamageByPower(
        levels0To7: [2.5f, 5, 7.5f, 10, 12.5f, 15, 17.5f, 20],
        levels8To15: [22.5f, 25, 27.5f, 30, 32.5f, 35, 37.5f, 40],
        super: 50
    );

    static readonly float[] LaserDamage = CreateDamageByPower(
        levels0To7: [1.08f, 2.16f, 3.24f, 4.32f, 5.4f, 6.48f, 7.56f, 8.64f],
        levels8To15: [9.72f, 10.8f, 11.88f, 12.96f, 14.04f, 15.12f, 16.2f, 17.28f],
        super: 25.2f
    );

    /// <summary>The homing bullets into which a shell bursts.</summary>
    static readonly (float OffsetX, float Angle)[] HomingBullets =
    [
        (0.6f, -15),
        (-0.6f, 15),
        (0.7f, -30),
        (-0.7f, 30),
        (0.5f, -5),
        (-0.5f, 5),
        (0.8f, -45),
        (-0.8f, 45),
        (0.8f, -60),
        (-0.8f, 60),
    ];

    float lastChainTime;

    public override ShotSound Sound => new("shot-plasma", CutsOffLast: true, Volume: 0.8f);
    public override float ShotInterval => IsSuper ? 0.225f : 0.45f - 0.015f * TableLevel;
    public override bool HasLaser => true;
    public override bool HasHomingShots => true;
    public override bool CanOvercharge => Skin == 5;
    public override float DamageFactor => 0.6764f;
    public override float[] PowerFactors { get; } =
        CreateFactorsByPower(levels0To2: [1, 1, 1], levels11To15: [1, 1, 1, 0.98f, 0.88f], super: 0.95f);

    float EvolveFactor => Ship.IsEvolved ? EvolveDamageFactor : 1;
    bool IsInSecondLife => Ship.Ship10Guard is { IsSecondLife: true };

    /// <summary>Lightning chains are stronger while a player tries out the ship.</summary>
    static float TrialChainFactor => BattleManager.Instance.Mode.IsTrial ? 1.8f : 1;

    public override float GetFactorAgainst(Enemy target) => target.IsBossOrPart ? 0.9f : 1;

    public override bool ClearsAllBullets(PlayerBullet shot) => shot.BulletType == PlayerBulletType.Ship10GuardArrow;

    /// <summary>Returns the factor for power levels that were collected beyond the cap.</summary>
    public static float GetExtraPowerFactor(int levels) =>
        1 + ExtraPowerBonuses[Math.Min(levels, ExtraPowerBonuses.Length - 1)];

    public override void Prepare() => ResizeLasers();

    /// <summary>Every size has a value for level 0, and grows by the same amount with each level.</summary>
    public override void ResizeLasers()
    {
        int level = LaserSizeLevel;
        float muzzleGrowth = Ship.IsEvolved ? 0.06384f : 0.048f;
        foreach (ShipBeam beam in Beams)
        {
            beam.Width = 0.168f + 0.0196f * level;
            beam.MuzzleSize = 0.16f + muzzleGrowth * level;
            beam.ImpactSize = 0.3f + 0.036f * level;
        }
    }

    public override void StartEvolving(float seconds)
    {
        if (Ship.EvolveStage == 1)
            Ship.Ship10Guard?.ShowFullRing();
    }

    public override bool TryStartSecondLife(bool restartGuard) =>
        Ship.Ship10Guard is { } guard && guard.TryStartSecondLife(restartGuard);

    public override void ApplyPartnerSkill(float seconds)
    {
        Ship.Protection.ExtendShield(seconds);
        Ship.ShowShip10Shield(true);
        Ship.CallLater(() => Ship.ShowShip10Shield(false), seconds);
    }

    public override void Fire()
    {
        if (Ship.Ship10Guard is not { CanFire: true } guard)
            return;
        FireShell();
        FireLasers(guard);
    }

    /// <summary>Fires a shell. Its damage and its size depend on the power level.</summary>
    void FireShell()
    {
        float damage = CalculateDamage(ShellDamage[TableLevel] * EvolveFactor, ShellDamageFactor) * SuperWingFactor;
        int size = TableLevel switch
        {
            <= 2 => 0,
            <= 4 => 1,
            <= 6 => 2,
            <= 8 => 3,
            _ => 4,
        };
        PlayerBulletLooks looks = PlayerBulletLooks.Instance;
        SkinSprites sprites = IsInSecondLife ? looks.Ship10SecondLifeMainSprites : looks.Ship10MainSprites;
        PlayerBullet shell = Pools.Spawn<PlayerBullet>("PlayerBullet", Transform.Position + NosePosition);
        shell.Initialise(BulletHitShape.LargeShell, damage, ShellSpeed, type: PlayerBulletType.Ship10FirstShell);
        shell.SetSprite(sprites[Skin, ShotStrength]);
        shell.SetAlphaAndScale(1, looks.Ship10ShellScales[size]);
    }

    /// <summary>Bursts a shell into homing bullets. Each half of them homes on a target on its own side.</summary>
    public void BurstShell(PlayerBullet shell)
    {
        SoundManager.Instance.PlayEffect(Sounds.Ship10Burst);
        Vector2 position = shell.Transform.Position;
        Transform? rightTarget = ShotTargets.FindNearest(shell.Transform, preferredSide: 1);
        Transform? leftTarget = ShotTargets.FindNearest(shell.Transform, preferredSide: -1);
        foreach ((float offsetX, float angle) in HomingBullets)
            FireHomingBullet(position + new Vector2(offsetX, 0), angle, offsetX > 0 ? rightTarget : leftTarget);
    }

    /// <summary>Fires a homing bullet. Every ten upgrades raise its damage, but the power level does not.</summary>
    void FireHomingBullet(Vector2 position, float angle, Transform? target)
    {
        PlayerBulletLooks looks = PlayerBulletLooks.Instance;
        SkinSprites sprites = IsInSecondLife ? looks.Ship10SecondLifeSideSprites : looks.Ship10SideSprites;
        float damage =
            (1 + Controller.Damage.GetEffectiveUpgrades(10) / 10) * ShotDamage.GetServerFactor(10) * SkinFactor;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("PlayerBullet", position, angle);
        bullet.Initialise(BulletHitShape.Needle, damage, HomingBulletSpeed, target);
        bullet.SetSprite(sprites[Skin, ShotStrength]);
    }

    /// <summary>Damages what the two wing lasers hit.</summary>
    void FireLasers(Ship10Guard guard)
    {
        ResizeLasers();
        float damage = DamageBonuses.Apply(CalculateDamage(LaserDamage[TableLevel])) * SuperWingFactor * EvolveFactor;
        if (PowerLevel == 0)
            damage *= FirstLevelLaserFactor;
        FireWingLaser(guard.LeftLaserStart, guard.LeftLaserEnd, damage);
        FireWingLaser(guard.RightLaserStart, guard.RightLaserEnd, damage);
    }

    /// <summary>Casts three parallel rays, so that a wide target is hit three times.</summary>
    void FireWingLaser(Transform? start, Transform? end, float damage)
    {
        if (start == null || end == null)
            return;
        Vector2 from = start.Position;
        Vector2 direction = Vector2.Normalize(end.Position - from);
        float offset = 0.1f + 0.02f * PowerLevel;
        CastRay(from);
        CastRay(from + new Vector2(-offset, 1));
        CastRay(from + new Vector2(offset, 1));

        void CastRay(Vector2 rayStart) =>
            DamageWithLaser(ShotTargets.FindFirst(rayStart, radius: 0, direction, LaserReach), damage);
    }

    /// <summary>
    /// Damages the target that a ray has hit, if any. With some skins, lightning follows from time to time.
    /// </summary>
    void DamageWithLaser(CastHit? hit, float damage)
    {
        if (hit is not { } impact || !ShotTargets.TryDamage(impact.Object, damage))
            return;
        float chainInterval = Ship.EvolveStage >= 3 ? TopStageChainInterval : ChainInterval;
        if (HasSkinAbility && Time.Now >= lastChainTime + chainInterval)
        {
            FireSkinChain(impact.Object.Transform, 2 * damage);
            lastChainTime = (float)Time.Now;
        }
        ImpactEffects.Spawn("BlueHit", impact.Point);
    }

    /// <summary>
    /// Fires the lightning chain that some skins add to the lasers. It starts at the target they hit.
    /// </summary>
    void FireSkinChain(Transform start, float damage)
    {
        int jumps = Ship.EvolveStage >= 3 ? 4 : 3;
        damage *= TrialChainFactor;
        ChainBullet? chain = ChainBullet.Spawn("ChainBullet", start.Position, damage, jumps);
        if (chain == null)
            return;
        chain.Bullet!.DamageType = DamageType.Chain;
        chain.Shoot(start.Position, start);
    }

    /// <summary>Fires the lightning chain that starts at an enemy when a ball of the guard rams it.</summary>
    public void FireGuardChain(Vector2 position, float baseDamage)
    {
        float damage = (PowerLevel * 1.35f + baseDamage) * TrialChainFactor;
        int jumps = Math.Clamp(PowerLevel / 3, 2, 4) + 1;
        ChainBullet.Spawn("EmpChainBullet", position, damage, jumps)?.Shoot(position, null);
    }

    /// <summary>Joins the rows of a table that is too long for one line.</summary>
    static float[] JoinRows(params float[][] rows) => [.. rows.SelectMany(static row => row)];
}
