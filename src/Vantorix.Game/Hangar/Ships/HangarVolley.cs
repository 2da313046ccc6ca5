using System.Numerics;

namespace Vantorix.Game;

/// <summary>Shows how the ship fires. A higher limit adds streams, and more power makes the shots larger.</summary>
public class HangarVolley : Component
{
    const int MaxBolts = 90;
    const int ShotsPerVolley = 9;
    const float ShotInterval = 0.11f;
    const float SecondsBetweenVolleys = 2.2f;
    const float BoltSpeed = 5.5f;
    const float BoltRange = 1.35f;

    /// <summary>
    /// How a ship fires: its main streams with their distance and spread, the shots at both sides, and the width of its
    /// laser.
    /// </summary>
    readonly record struct Weapon(
        Func<PlayerBulletLooks, SkinSprites>? Main = null,
        float Gap = 0.1f,
        float Fan = 0,
        int Streams = int.MaxValue,
        Func<PlayerBulletLooks, SkinSprites>? Side = null,
        float SideAt = 0.3f,
        float SideTurn = 0,
        float Beam = 0
    );

    /// <summary>Ship 1 first.</summary>
    [ByShip]
    static readonly Weapon[] Weapons =
    [
        new(static c => c.Ship1Sprites, 0.08f, 2),
        new(static c => c.Ship2Sprites, 0.06f, 7),
        new(static c => c.Ship3Sprites, 0.13f),
        new(static c => c.Ship4MainSprites, 0, 0, 1, static c => c.Ship4SideSprites, 0.3f, 22),
        new(Side: static c => c.Ship5SideSprites, SideTurn: 8, Beam: 0.3f),
        new(static c => c.Ship6MainSprites, 0, 0, 1, static c => c.Ship6SideSprites, 0.4f),
        new(static c => c.Ship7MainSprites, 0.05f, 11),
        new(static c => c.Ship8MainSprites, 0.07f, 0, Side: static c => c.Ship8SideSprites, SideAt: 0.42f),
        new(Side: static c => c.Ship9SideSprites, SideTurn: 18, Beam: 0.75f),
        new(static c => c.Ship10MainSprites, 0, 0, 1, Beam: 0.16f),
        new(static c => c.Ship11MainSprites, 0.06f, 0),
        new(
            static c => c.Ship12MainSprites,
            0.17f,
            0,
            Side: static c => c.Ship12MainSprites,
            SideAt: 0.5f,
            SideTurn: 9
        ),
        new(static c => c.Ship13MainSprites, 0, 0, 1, static c => c.Ship13SideSprites, 0.4f, 26),
        new(static c => c.Ship14LanceSprites, 0.1f, 2, 3, static c => c.Ship14MissileSprites, 0.4f, 20),
    ];

    readonly List<SpriteRenderer> boltPool = [];
    ShipSkin? ship;
    Weapon weapon;
    Sprite? mainSprite;
    Sprite? sideSprite;
    int streamCount;
    int shotsLeft;
    int lastReusedBolt;
    float secondsUntilShot;
    float boltScale;

    public void ArmShip(int shipNumber, int skin, ShipSkin shownShip)
    {
        int level = Ships.LimitLevel(shipNumber);
        ship = shownShip;
        weapon = Weapons[shipNumber - 1];
        ShotStrength strength = level switch
        {
            < 3 => ShotStrength.Weak,
            < 6 => ShotStrength.Medium,
            _ => ShotStrength.Strong,
        };
        mainSprite = weapon.Main?.Invoke(PlayerBulletLooks.Instance)[skin, strength];
        sideSprite = weapon.Side?.Invoke(PlayerBulletLooks.Instance)[skin, strength];
        streamCount = Math.Min(weapon.Streams, 3 + level);
        boltScale = 0.7f + 0.01f * Ships.PowerLevel(shipNumber);
        FireSoon(0.9f);
    }

    public void ArmDrone(int drone, int skin)
    {
        ship = null;
        sideSprite = null;
        weapon = new Weapon(Gap: 0.06f, Fan: 3.2f);
        mainSprite = PlayerBulletLooks.Instance.DroneSprites[DroneController.MainSpriteNumber(drone, skin)];
        streamCount = 1 + Drones.LevelOf(drone, 0) / 3;
        boltScale = 0.8f;
        FireSoon(0.9f);
    }

    public void FireSoon(float delay)
    {
        secondsUntilShot = delay;
        shotsLeft = ShotsPerVolley;
    }

    protected override void Update()
    {
        foreach (SpriteRenderer bolt in boltPool)
        {
            if (bolt.GameObject.IsActiveItself)
                MoveBolt(bolt);
        }
        secondsUntilShot -= Time.Delta;
        if (secondsUntilShot > 0)
            return;
        Fire();
        ShowBeams(shotsLeft > 1);
        secondsUntilShot = --shotsLeft > 0 ? ShotInterval : SecondsBetweenVolleys;
        if (shotsLeft <= 0)
            shotsLeft = ShotsPerVolley;
    }

    static void MoveBolt(SpriteRenderer bolt)
    {
        Transform transform = bolt.Transform;
        transform.LocalPosition += Angles.Direction(transform.LocalRotation + 90) * BoltSpeed * Time.Delta;
        float remaining = (BoltRange - transform.LocalPosition.Y) / BoltRange;
        bolt.Color = bolt.Color.WithAlpha(Math.Clamp(remaining * 3, 0, 1));
        bolt.GameObject.SetActive(remaining > 0);
    }

    /// <summary>Switches the lasers on or off. They burn as long as the other weapons fire.</summary>
    void ShowBeams(bool on)
    {
        if (!ship.IsAlive() || weapon.Beam == 0)
            return;
        foreach (ShipBeam beam in ship.Beams)
        {
            beam.Reach = BoltRange - 0.55f;
            beam.Width = weapon.Beam;
            beam.MuzzleSize = weapon.Beam + 0.2f;
        }
        ship.SetLasersActive(on);
    }

    void Fire()
    {
        if (ship.IsAlive())
            ship.MuzzleFlash?.Play();
        for (int i = 0; i < streamCount && mainSprite != null; i++)
        {
            float side = i - (streamCount - 1) / 2f;
            Launch(mainSprite, new Vector2(side * weapon.Gap, 0.5f - 0.02f * Math.Abs(side)), -side * weapon.Fan);
        }
        if (sideSprite == null || shotsLeft % 3 != 0)
            return;
        Launch(sideSprite, new Vector2(weapon.SideAt, 0.25f), -weapon.SideTurn);
        Launch(sideSprite, new Vector2(-weapon.SideAt, 0.25f), weapon.SideTurn);
    }

    void Launch(Sprite sprite, Vector2 position, float angle)
    {
        SpriteRenderer bolt = Next();
        bolt.Sprite = sprite;
        bolt.Transform.LocalPosition = position;
        bolt.Transform.LocalRotation = angle;
        bolt.Transform.LocalScale = new Vector2(boltScale);
        bolt.Color = Color.White;
        bolt.GameObject.SetActive(true);
    }

    SpriteRenderer Next()
    {
        if (boltPool.Count < MaxBolts)
        {
            SpriteRenderer bolt = ShipLooks.AddSprite(GameObject, "Bolt", "bullets/bolt-1", -30, additive: true);
            boltPool.Add(bolt);
            return bolt;
        }
        lastReusedBolt = (lastReusedBolt + 1) % MaxBolts;
        return boltPool[lastReusedBolt];
    }
}
