using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 11: a volley of piercing shots every second, and a steady stream of small bullets. Rockets accompany every
/// third volley. After ten volleys, a special attack follows: frost slows down the bullets of all enemies, or fire
/// burns the whole field.
/// </summary>
public partial class PlayerController
{
    const int VolleysBeforeSpecial11 = 10;
    const int Ship11VolleysPerRocketLaunch = 3;

    public enum Barrel11
    {
        Centre,
        InnerLeft,
        MiddleLeft,
        OuterLeft,
        InnerRight,
        MiddleRight,
        OuterRight,
        EvolvedCentre,
    }

    /// <summary>Sideways offsets, by <see cref="Barrel11"/>.</summary>
    static readonly float[] BarrelOffsets11 = [0, -0.4f, -0.55f, -0.7f, 0.4f, 0.55f, 0.7f, 0];

    static readonly Barrel11[] Centre11 = [Barrel11.Centre];
    static readonly Barrel11[] InnerPair11 = [Barrel11.InnerLeft, Barrel11.InnerRight];
    static readonly Barrel11[] MiddlePair11 = [Barrel11.MiddleLeft, Barrel11.MiddleRight];
    static readonly Barrel11[] OuterPair11 = [Barrel11.OuterLeft, Barrel11.OuterRight];

    /// <summary>
    /// A volley consists of several salvos, one shortly after the other, and each salvo of one or two shots. The first
    /// row whose power level the ship has reached applies.
    /// </summary>
    static readonly (int MinLevel, Barrel11[][] Salvos)[] Volleys11 =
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

    /// <summary>A shot that is fired after a delay.</summary>
    /// <param name="IsMain">Whether this is a piercing shot of a volley, not a small bullet.</param>
    readonly record struct Shot11(bool IsMain, Barrel11 Barrel, float Damage, float Speed, float Scale);

    /// <summary>A rocket that is launched after a delay.</summary>
    readonly record struct Rocket11(bool IsLeft, float Angle, float Damage, Transform? Target);

    // Seconds between the start of a volley and each of its salvos.
    public float SecondWaveDelay11 = 0.1f;
    public float ThirdWaveDelay11 = 0.2f;
    public float FourthWaveDelay11 = 0.3f;
    public float FifthWaveDelay11 = 0.4f;
    public Transform? LeftRocketMuzzle11;
    public Transform? RightRocketMuzzle11;
    public GameObject? FrostChosenEffect11;
    public GameObject? FireChosenEffect11;

    /// <summary>
    /// Damage of each piercing shot and rocket of the current volley, before all factors and bonuses.
    /// </summary>
    public float VolleyDamage11;
    public int VolleysSinceSpecial11;

    /// <summary>Seconds between two volleys. A special attack takes effect after the same time.</summary>
    public float VolleyCooldown11 = 1;
    public bool IsCoolingDown11;

    DelayedShots<Shot11>? shots11;
    DelayedShots<Rocket11>? rockets11;
    float cooldownSecondsLeft11;

    /// <summary>The special attack that is about to take effect.</summary>
    Special11 chosenSpecial11;
    float secondsToSpecial11;
    int specialPower11;

    /// <summary>Starts the next volley or special attack, once a second.</summary>
    public void FireShip11(int level)
    {
        if (IsCoolingDown11 || level > SuperModePower)
            return;
        IsCoolingDown11 = true;
        cooldownSecondsLeft11 = VolleyCooldown11;
        if (VolleysSinceSpecial11 >= VolleysBeforeSpecial11)
        {
            VolleysSinceSpecial11 = 0;
            ChooseSpecial11(level);
            return;
        }
        VolleysSinceSpecial11++;
        VolleyDamage11 = Ship11MainDamage[level] * 0.5f;
        if (VolleysSinceSpecial11 % Ship11VolleysPerRocketLaunch == 0)
            LaunchRockets11(level);
        FireVolley11(level);
    }

    void FireVolley11(int level)
    {
        float damage = VolleyDamage11 * (level == SuperModePower ? WingDamageFactorInSuper : 1);
        Barrel11[][] salvos = Array.Find(Volleys11, volley => level >= volley.MinLevel).Salvos;
        for (int salvo = 0; salvo < salvos.Length; salvo++)
        {
            foreach (Barrel11 barrel in salvos[salvo])
            {
                float speed = level switch
                {
                    <= 2 => 30,
                    >= 13 when barrel == Barrel11.Centre => 40,
                    _ => 35,
                };
                QueueShot11(DelayOfWave11(salvo), new Shot11(IsMain: true, barrel, damage, speed, Scale: 1));
            }
        }
    }

    void QueueShot11(float delay, Shot11 shot)
    {
        shots11 ??= new(SpawnQueued11);
        shots11.Add(delay, shot);
    }

    float DelayOfWave11(int salvo) =>
        salvo switch
        {
            0 => 0,
            1 => SecondWaveDelay11,
            2 => ThirdWaveDelay11,
            3 => FourthWaveDelay11,
            _ => FifthWaveDelay11,
        };

    /// <summary>
    /// Launches pairs of rockets, one shortly after the other. The further apart they fly, the later.
    /// </summary>
    void LaunchRockets11(int level)
    {
        int rockets = level < 14 ? level / 2 : 6;
        int pairs = rockets / 2;
        for (int i = 0; i < pairs; i++)
        {
            float outwardAngle = 25 + 15 * i;
            float delay = 0.2f * i;
            QueueRocket11(isLeft: true, -outwardAngle, VolleyDamage11, delay, FindTargetOnLeft());
            QueueRocket11(isLeft: false, outwardAngle, VolleyDamage11, delay, FindTargetOnRight());
        }
    }

    /// <summary>Fires a shower of small bullets. That of the evolved ship is denser and wider.</summary>
    public void FireSmallShots11(int level)
    {
        float delay = GameRandom.Range(0f, 0.1f);
        float damage = Ship11SmallShotDamage[level];
        if (Ship.IsEvolved)
        {
            int evolvedCount = Math.Min(level + 12, 25);
            QueueShots11(evolvedCount, Barrel11.EvolvedCentre, damage * 0.5f, speed: 34, delay, scale: 1.2f);
            return;
        }
        int count = level == SuperModePower ? 11 : level / 2 + 4;
        QueueShots11(count, Barrel11.Centre, damage, speed: 32, delay, scale: 0.9f + 0.02f * level);
    }

    /// <summary>Queues several small bullets at once.</summary>
    public void QueueShots11(int count, Barrel11 barrel, float damage, float speed, float delay, float scale)
    {
        for (int i = 0; i < count; i++)
            QueueShot11(delay, new Shot11(IsMain: false, barrel, damage, speed, scale));
    }

    void SpawnQueued11(Shot11 shot)
    {
        Vector2 muzzle = Transform.Position + new Vector2(BarrelOffsets11[(int)shot.Barrel], 0);
        float damage = ShotDamage(11, shot.Damage);
        if (shot.IsMain)
        {
            PlayerBullet piercingShot = Pools.Spawn<PlayerBullet>("BulletMain11", muzzle);
            piercingShot.Initialise(BulletHitShape.Bolt, damage, shot.Speed, type: PlayerBullet.PiercingWave11);
            return;
        }
        // Random offsets make the bullets look like a shower instead of rows.
        float spread = shot.Barrel switch
        {
            Barrel11.EvolvedCentre => 0.8f,
            Barrel11.Centre => 0.3f,
            _ => 0,
        };
        Vector2 offset = new(GameRandom.Range(-spread, spread), GameRandom.Range(0f, 1.4f));
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BullPlayer", muzzle + offset);
        bullet.InitialiseWithTurnLimit(damage, shot.Speed, type: PlayerBullet.StunningBullet11);
        bullet.SetSprite(PlayerBulletLooks.Instance.Ship11MainSprites[BattleSkins.OfShip(11), ShotStrength]);
        float scale = IsSuper ? LargeBulletScale : shot.Scale;
        if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    public void QueueRocket11(bool isLeft, float angle, float damage, float delay, Transform? target)
    {
        rockets11 ??= new(LaunchRocket);
        rockets11.Add(delay, new Rocket11(isLeft, angle, damage, target));
    }

    void LaunchRocket(Rocket11 rocket)
    {
        Transform muzzle = (rocket.IsLeft ? LeftRocketMuzzle11 : RightRocketMuzzle11) ?? Transform;
        float damage = ShotDamage(11, rocket.Damage) * SuperWingDamageFactor;
        PlayerBullet bullet = Pools.Spawn<PlayerBullet>("BulletRocket11", muzzle.Position, rocket.Angle);
        bullet.Initialise(
            BulletHitShape.Missile,
            damage,
            bulletSpeed: 10,
            rocket.Target,
            PlayerBullet.FreezingRocket11
        );
    }

    void UpdateShip11(float delta)
    {
        shots11?.ReleaseDueShots(delta);
        rockets11?.ReleaseDueShots(delta);
        if (IsCoolingDown11)
        {
            cooldownSecondsLeft11 -= delta;
            IsCoolingDown11 = cooldownSecondsLeft11 > 0;
        }
        if (chosenSpecial11 == Special11.None)
            return;
        secondsToSpecial11 -= delta;
        if (secondsToSpecial11 <= 0)
            ReleaseSpecial11();
    }

    /// <summary>Chooses frost or fire at random, and announces it with an effect before it begins.</summary>
    void ChooseSpecial11(int level)
    {
        bool isFrost = GameRandom.Range(0, 2) == 1;
        chosenSpecial11 = isFrost ? Special11.Frost : Special11.Fire;
        specialPower11 = level;
        secondsToSpecial11 = VolleyCooldown11;
        GameObject? effect = isFrost ? FrostChosenEffect11 : FireChosenEffect11;
        effect?.SetActive(true);
    }

    void ReleaseSpecial11()
    {
        bool isFrost = chosenSpecial11 == Special11.Frost;
        chosenSpecial11 = Special11.None;
        SoundManager.SharedInstance.PlayEffect(isFrost ? Sounds.Ship11Frost : Sounds.Ship11Fire);
        if (isFrost)
        {
            FrostEnemies11();
        }
        else if (Ship.BurningFieldTemplate != null)
        {
            BurningZone zone = Pools.Spawn<BurningZone>(Ship.BurningFieldTemplate);
            zone.DamagePerSecond = PlayerBullet.WithDamageBonuses(Ship11BurnDamagePerSecond[specialPower11]);
        }
    }

    /// <summary>Slows down the bullets of all enemies. The effect lasts, and every frost adds to it.</summary>
    void FrostEnemies11()
    {
        Ship.IcePulseEffect?.Play();
        FrostPulseEffect?.SetActive(true);
        bool breaksShields = BattleSkins.OfShip(11) == 1;
        foreach (Enemy enemy in BattleManager.AliveEnemies)
        {
            if (!enemy.IsBoss)
                enemy.BaseBulletSpeed *= 0.7f;
            if (breaksShields && enemy.ShieldBubble != null)
            {
                enemy.HasShieldCycle = false;
                enemy.TurnShieldOff();
            }
        }
    }

    void ResetShip11()
    {
        shots11?.Clear();
        rockets11?.Clear();
        IsCoolingDown11 = false;
        chosenSpecial11 = Special11.None;
    }
}
