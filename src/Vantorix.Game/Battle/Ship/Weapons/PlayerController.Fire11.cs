using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 11: a volley of piercing waves every second, with rockets in every third one and frost or fire after ten. It
/// also fires a steady stream of small bullets.
/// </summary>
public partial class PlayerController
{
    const int VolleysBeforeSpecial = 10;

    public enum PosFireMain11
    {
        CENTER = 0,
        LEFT1 = 1,
        LEFT2 = 2,
        LEFT3 = 3,
        RIGHT1 = 4,
        RIGHT2 = 5,
        RIGHT3 = 6,
        CENTER_EVOLVE = 7,
    }

    /// <summary>Sideways offset of each barrel.</summary>
    static readonly float[] BarrelOffsets11 = [0, -0.4f, -0.55f, -0.7f, 0.4f, 0.55f, 0.7f, 0];

    static readonly PosFireMain11[] Centre11 = [PosFireMain11.CENTER];
    static readonly PosFireMain11[] InnerPair11 = [PosFireMain11.LEFT1, PosFireMain11.RIGHT1];
    static readonly PosFireMain11[] MiddlePair11 = [PosFireMain11.LEFT2, PosFireMain11.RIGHT2];
    static readonly PosFireMain11[] OuterPair11 = [PosFireMain11.LEFT3, PosFireMain11.RIGHT3];

    /// <summary>The waves of a volley in order, by the power level from which they apply.</summary>
    static readonly (int MinLevel, PosFireMain11[][] Waves)[] Volleys11 =
    [
        (16, [Centre11, InnerPair11, MiddlePair11, OuterPair11, MiddlePair11]),
        (15, [Centre11, InnerPair11, MiddlePair11, OuterPair11, Centre11]),
        (13, [Centre11, InnerPair11, MiddlePair11, OuterPair11]),
        (10, [InnerPair11, MiddlePair11, OuterPair11]),
        (8, [Centre11, InnerPair11, MiddlePair11]),
        (6, [InnerPair11, MiddlePair11]),
        (3, [Centre11, InnerPair11]),
        (0, [InnerPair11]),
    ];

    enum Special11
    {
        None,
        Frost,
        Fire,
    }

    readonly record struct Shot11(bool IsMain, PosFireMain11 From, float Damage, float Speed, float Scale);

    readonly record struct Rocket11(bool Left, float Angle, float Damage, Transform? Target);

    // Seconds until the second to the fifth wave of a volley.
    public float timeShotDelay11_2 = 0.1f;
    public float timeShotDelay11_3 = 0.2f;
    public float timeShotDelay11_4 = 0.3f;
    public float timeShotDelay11_5 = 0.4f;
    public Transform? posRocket11_left;
    public Transform? posRocket11_right;
    public GameObject? fxSpecialFrost11;
    public GameObject? fxSpecialFire11;

    /// <summary>Half the base damage of the current volley, for its bullets and rockets.</summary>
    public float dmgCurrent11;
    public int countSpecial11;

    /// <summary>Seconds of cooldown after a volley, and until a special attack takes effect.</summary>
    public float waitFireMain11 = 1;

    /// <summary>Whether the weapon is cooling down after a volley.</summary>
    public bool isFireMain11;

    DelayedShots<Shot11>? shots11;
    DelayedShots<Rocket11>? rockets11;
    float mainCooldown11;
    float specialDelay11;
    Special11 special11;
    int specialLevel11;

    public void Fire11(int level)
    {
        if (isFireMain11 || level > SUPER_LEVEL_BULL)
            return;
        isFireMain11 = true;
        mainCooldown11 = waitFireMain11;
        if (countSpecial11 >= VolleysBeforeSpecial)
        {
            countSpecial11 = 0;
            ChooseSpecial11(level);
            return;
        }
        countSpecial11++;
        dmgCurrent11 = dmgMain11[level] * 0.5f;
        if (countSpecial11 % 3 == 0)
            LaunchRockets11(level);
        FireVolley11(level);
    }

    void FireVolley11(int level)
    {
        float damage = dmgCurrent11 * (level == SUPER_LEVEL_BULL ? dmgSuperWing : 1);
        PosFireMain11[][] waves = Array.Find(Volleys11, volley => level >= volley.MinLevel).Waves;
        for (int wave = 0; wave < waves.Length; wave++)
        {
            foreach (PosFireMain11 barrel in waves[wave])
            {
                float speed = level switch
                {
                    <= 2 => 30,
                    >= 13 when barrel == PosFireMain11.CENTER => 40,
                    _ => 35,
                };
                Fire11_Main(1, barrel, damage, speed, DelayOfWave11(wave), 1);
            }
        }
    }

    float DelayOfWave11(int wave) =>
        wave switch
        {
            0 => 0,
            1 => timeShotDelay11_2,
            2 => timeShotDelay11_3,
            3 => timeShotDelay11_4,
            _ => timeShotDelay11_5,
        };

    void LaunchRockets11(int level)
    {
        int pairs = (level < 14 ? level / 2 : 6) / 2;
        for (int i = 0; i < pairs; i++)
        {
            RocketShip11(true, -25 - 15 * i, dmgCurrent11, 0.2f * i, FindNearestTarget(-1, TopEdge));
            RocketShip11(false, 25 + 15 * i, dmgCurrent11, 0.2f * i, FindNearestTarget(1, TopEdge));
        }
    }

    /// <summary>Queues bullets: a single large one of the volley, or several small ones.</summary>
    public void Fire11_Main(int count, PosFireMain11 barrel, float dmg, float speed, float delay, float scale)
    {
        shots11 ??= new(Release11);
        for (int i = 0; i < count; i++)
            shots11.Add(delay, new Shot11(count == 1, barrel, dmg, speed, scale));
    }

    public void Fire11_Sub(int level)
    {
        float delay = Rng.Range(0f, 0.1f);
        if (player.IsEvolving)
        {
            Fire11_Main(
                Math.Min(level + 12, 25),
                PosFireMain11.CENTER_EVOLVE,
                dmgMain11_2[level] * 0.5f,
                34,
                delay,
                1.2f
            );
            return;
        }
        int count = level == SUPER_LEVEL_BULL ? 11 : level / 2 + 4;
        Fire11_Main(count, PosFireMain11.CENTER, dmgMain11_2[level], 32, delay, 0.9f + 0.02f * level);
    }

    void Release11(Shot11 shot)
    {
        Vector2 muzzle = Transform.Position + new Vector2(BarrelOffsets11[(int)shot.From], 0);
        float damage = ShotDamage(11, shot.Damage);
        if (shot.IsMain)
        {
            BulletController wave = Pools.Spawn<BulletController>("BulletMain11", muzzle);
            wave.setBull(BulletBox.Bolt, damage, shot.Speed, type: BulletController.BULLET_MAIN_11);
            return;
        }
        // Random offsets make the bullets look like a shower instead of rows.
        float spread = shot.From switch
        {
            PosFireMain11.CENTER_EVOLVE => 0.8f,
            PosFireMain11.CENTER => 0.3f,
            _ => 0,
        };
        Vector2 offset = new(Rng.Range(-spread, spread), Rng.Range(0f, 1.4f));
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", muzzle + offset);
        bullet.setBullet(damage, shot.Speed, type: BulletController.BULLET_SUB_11);
        bullet.SetSprite(MGBulletConfig.instance.ship11_bullMain_sprites[ItemManager.SkinOf(11), shotStrength]);
        float scale = super ? bullScaleSuper : shot.Scale;
        if (scale != 1)
            bullet.SetScaleFade(1, scale);
    }

    public void RocketShip11(bool left, float rot, float dmg, float delay, Transform? target)
    {
        rockets11 ??= new(Release11);
        rockets11.Add(delay, new Rocket11(left, rot, dmg, target));
    }

    void Release11(Rocket11 rocket)
    {
        Transform muzzle = (rocket.Left ? posRocket11_left : posRocket11_right) ?? Transform;
        float damage = ShotDamage(11, rocket.Damage) * SuperWingDamageFactor;
        BulletController bullet = Pools.Spawn<BulletController>("BulletRocket11", muzzle.Position, rocket.Angle);
        bullet.setBull(BulletBox.Missile, damage, 10, rocket.Target, BulletController.BULLET_ROCKET_11);
    }

    void UpdateShip11(float delta)
    {
        shots11?.Step(delta);
        rockets11?.Step(delta);
        if (isFireMain11)
        {
            mainCooldown11 -= delta;
            isFireMain11 = mainCooldown11 > 0;
        }
        if (special11 == Special11.None)
            return;
        specialDelay11 -= delta;
        if (specialDelay11 <= 0)
            ReleaseSpecial11();
    }

    void ChooseSpecial11(int level)
    {
        bool isFrost = Rng.Range(0, 2) == 1;
        special11 = isFrost ? Special11.Frost : Special11.Fire;
        specialLevel11 = level;
        specialDelay11 = waitFireMain11;
        GameObject? effect = isFrost ? fxSpecialFrost11 : fxSpecialFire11;
        effect?.SetActive(true);
    }

    void ReleaseSpecial11()
    {
        bool isFrost = special11 == Special11.Frost;
        special11 = Special11.None;
        SoundManager.instance.PlaySoundFx(isFrost ? Sounds.SOUND_SHIP11_FROST : Sounds.SOUND_SHIP11_FIRE);
        if (isFrost)
        {
            FrostEnemies11();
        }
        else if (player.fxBurningWing != null)
        {
            MGBurningZone zone = Pools.Spawn<MGBurningZone>(player.fxBurningWing);
            zone.dmgPerSec = BulletController.WithDamageBonuses(dmgFireBurn11[specialLevel11]);
        }
    }

    /// <summary>Enemies keep the reduced bullet speed, and every frost reduces it again.</summary>
    void FrostEnemies11()
    {
        player.shieldPulseIce_ps?.Play();
        fxShield11?.SetActive(true);
        bool breaksShields = ItemManager.SkinOf(11) == 1;
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            if (!enemy.isBoss)
                enemy.speedBullet *= 0.7f;
            if (!breaksShields || enemy.objShield == null)
                continue;
            enemy.isShield = false;
            enemy.disableShield();
        }
    }

    void ResetShip11()
    {
        shots11?.Clear();
        rockets11?.Clear();
        isFireMain11 = false;
        special11 = Special11.None;
    }
}
