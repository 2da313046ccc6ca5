using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Ship 4: one heavy bolt, and pairs of homing bullets that each seek a target on their own side. Some skins add
/// missiles.
/// </summary>
public partial class PlayerController
{
    const float Ship4SubDamage = 0.8f;
    const int ShotsPerMissile = 5;

    /// <summary>A pair of homing bullets: their sideways offset and their outward angle.</summary>
    readonly record struct SeekingPair(float X, float Turn);

    /// <summary>A bolt, whose size is from 0 to 3, and the homing bullets beside it.</summary>
    readonly record struct Ship4Volley(int Kind, float Damage, SeekingPair[] Pairs, int LargePairs = 0);

    static readonly SeekingPair[] NoPairs = [];
    static readonly SeekingPair[] OnePair = [new(0.35f, 15)];
    static readonly SeekingPair[] TwoPairs = [new(0.35f, 15), new(0.55f, 30)];
    static readonly SeekingPair[] ThreePairs = [new(0.35f, 5), new(0.45f, 15), new(0.55f, 30)];
    static readonly SeekingPair[] FourPairs = [.. ThreePairs, new(0.65f, 45)];

    static readonly Ship4Volley[] Ship4Volleys =
    [
        new(0, 1.5f, NoPairs),
        new(1, 2.2f, NoPairs),
        new(0, 2, OnePair),
        new(1, 2, OnePair),
        new(2, 3, OnePair),
        new(3, 4, OnePair),
        new(2, 3, TwoPairs),
        new(3, 4, TwoPairs),
        new(3, 5, TwoPairs),
        new(2, 4, ThreePairs),
        new(3, 5, ThreePairs),
        new(2, 4, FourPairs),
        new(3, 5, FourPairs),
        new(3, 6, FourPairs),
        new(3, 7, FourPairs, 1),
        new(3, 8, FourPairs, 2),
        new(3, 10, [.. FourPairs, new(0.65f, 60)]),
    ];

    /// <summary>Hit shapes of the main bolt, by size.</summary>
    static readonly int[] MainBoxes4 = [BulletBox.Spark, BulletBox.Needle, BulletBox.Needle, BulletBox.Dart];

    public float b4posY = 0.2f;
    public float[] ship4_bullMain_scale = [1 / 1.65f, 1 / 1.5f, 1 / 1.35f, 1 / 1.2f];
    public string ship4skin4_missileTrail = "SmokeTrail";
    public string ship4skin4_missileExp = "MissileExplosion4";
    public int _ship4skin4_launchSkip;
    public bool _ship4skin4_launchLeft;

    public void Fire4(int level)
    {
        if (level < 0 || level >= Ship4Volleys.Length)
            return;
        Ship4Volley volley = Ship4Volleys[level];
        Vector2 from = Transform.Position + MainShotOffset;
        float superFactor = level == SUPER_LEVEL_BULL ? dmgSuperWing : 1;
        Fire4_Main(from, 0, volley.Kind, volley.Damage * superFactor, 23, false);
        for (int i = 0; i < volley.Pairs.Length; i++)
        {
            SeekingPair pair = volley.Pairs[i];
            float scale = i < volley.LargePairs ? bullScaleSuper : 1;
            Fire4_Sub(from + new Vector2(pair.X, b4posY), -pair.Turn, FindNearestTarget(1, TopEdge), scale);
            Fire4_Sub(from + new Vector2(-pair.X, b4posY), pair.Turn, FindNearestTarget(-1, TopEdge), scale);
        }
    }

    /// <summary>The evolved ship fires each bolt as two halves.</summary>
    public void Fire4_Main(Vector2 posFire, float rot, int size, float dmg, float speed, bool isSplit)
    {
        bool evolving = player.IsEvolving;
        if (evolving && !isSplit)
        {
            Fire4_Main(posFire - new Vector2(0.25f, 0), 2, size, dmg * 0.5f, speed, true);
            Fire4_Main(posFire + new Vector2(0.25f, 0), -2, size, dmg * 0.5f, speed, true);
            return;
        }
        int skin = ItemManager.SkinOf(4);
        float damage = ShotDamage(4, dmg, DMGMULT_4_MAIN);
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        bullet.setBull(MainBoxes4[size], damage, speed);
        bullet.SetSprite(MGBulletConfig.instance.ship4_bullMain_sprites[skin, shotStrength]);
        float levelFactor = tableLevel switch
        {
            0 => 1.05f,
            1 => 1.1f,
            _ => 1,
        };
        bullet.SetScaleFade(1, ship4_bullMain_scale[size] * levelFactor);
        if (!evolving && Skins.HasExtras(skin))
            LaunchMissileIfDue(damage);
    }

    void LaunchMissileIfDue(float damage)
    {
        if (_ship4skin4_launchSkip > 0)
        {
            _ship4skin4_launchSkip--;
            return;
        }
        _ship4skin4_launchSkip = ShotsPerMissile - 1;
        LaunchMissile4(damage);
    }

    void LaunchMissile4(float damage)
    {
        int side = _ship4skin4_launchLeft ? 1 : -1;
        _ship4skin4_launchLeft = !_ship4skin4_launchLeft;
        BulletController missile = Pools.Spawn<BulletController>(
            "BullPlayer",
            Transform.Position + new Vector2(0.7f * side, 0)
        );
        missile.setBull(BulletBox.Missile, damage, 7, FindNearestTarget(side, TopEdge));
        missile.SetSprite(MGBulletConfig.instance.ship4_missile);
        missile.AttachObject(ship4skin4_missileTrail);
        missile.tempImpactCallback = ExplodeMissile4;
        MGShipSkin_4.ship4Instance?.ShowLauncher(right: side > 0);
    }

    static void ExplodeMissile4(BulletController missile, GameObject target)
    {
        PlayerController ship = Instance;
        MGBombExplosion blast = Pools.Spawn<MGBombExplosion>(ship.ship4skin4_missileExp, missile.Transform.Position);
        if (blast.bulletCtrl != null)
            blast.bulletCtrl.dmg = missile.dmg * ship.ship4skin4_expDmgMult;
    }

    public void Fire4_Sub(Vector2 posFire, float rot, Transform? target, float scale)
    {
        float damage = Ship4SubDamage * SuperWingDamageFactor;
        if (player.IsEvolving)
            damage *= bull4evolve_dmgMult[player.evolveLevel];
        BulletController bullet = Pools.Spawn<BulletController>("BullPlayer", posFire, rot);
        bullet.setBull(BulletBox.Missile, ShotDamage(4, damage, DMGMULT_4_SUB), 15, target);
        bullet.SetSprite(MGBulletConfig.instance.ship4_bullSub_sprites[ItemManager.SkinOf(4), shotStrength]);
        if (super)
            scale = bullScaleSuper;
        if (scale != 1)
            bullet.SetScaleFade(1, scale);
    }

    /// <summary>
    /// Returns the nearest live enemy: left of the ship for -1, right of it for 1, on either side for 0.
    /// </summary>
    public Enemy? GetClosestEnemy(int leftMidRight, bool insideScreen)
    {
        Enemy? closest = null;
        float closestSquared = float.MaxValue;
        Vector2 ship = Transform.Position;
        foreach (Enemy enemy in GameManager.aliveEnemies)
        {
            if (!enemy.IsTargetable || (insideScreen && !enemy.isInsideScreen))
                continue;
            Vector2 offset = enemy.Transform.Position - ship;
            bool isOnOtherSide = offset.X * leftMidRight < 0;
            float distanceSquared = offset.LengthSquared();
            if (isOnOtherSide || distanceSquared >= closestSquared)
                continue;
            closest = enemy;
            closestSquared = distanceSquared;
        }
        return closest;
    }
}
