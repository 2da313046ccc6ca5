using System.Numerics;

namespace Vantorix.Game;

/// <summary>Shows how the ship fires. A higher limit adds streams, and more power makes the shots larger.</summary>
public class HangarVolley : Component
{
    const int MaxBolts = 90;
    const int ShotsPerVolley = 9;
    const float ShotInterval = 0.11f;
    const float PauseSeconds = 2.2f;
    const float Speed = 5.5f;
    const float Reach = 1.35f;

    /// <summary>
    /// How a ship fires: its main streams with their distance and spread, the shots at both sides, and the width of its
    /// laser.
    /// </summary>
    readonly record struct Weapon(
        Func<MGBulletConfig, SkinSprites>? Main = null,
        float Gap = 0.1f,
        float Fan = 0,
        int Streams = int.MaxValue,
        Func<MGBulletConfig, SkinSprites>? Side = null,
        float SideAt = 0.3f,
        float SideTurn = 0,
        float Beam = 0
    );

    /// <summary>Ship 1 first.</summary>
    [ByShip]
    static readonly Weapon[] Weapons =
    [
        new(static c => c.ship1_bull_sprites, 0.08f, 2),
        new(static c => c.ship2_bull_sprites, 0.06f, 7),
        new(static c => c.ship3_bull_sprites, 0.13f),
        new(static c => c.ship4_bullMain_sprites, 0, 0, 1, static c => c.ship4_bullSub_sprites, 0.3f, 22),
        new(Side: static c => c.ship5_bullSub_sprites, SideTurn: 8, Beam: 0.3f),
        new(static c => c.ship6_bullMain_sprites, 0, 0, 1, static c => c.ship6_bullSub_sprites, 0.4f),
        new(static c => c.ship7_bullMain_sprites, 0.05f, 11),
        new(static c => c.ship8_bullMain_sprites, 0.07f, 0, Side: static c => c.ship8_bullSub_sprites, SideAt: 0.42f),
        new(Side: static c => c.ship9_bullSub_sprites, SideTurn: 18, Beam: 0.75f),
        new(static c => c.ship10_bullMain1_sprites, 0, 0, 1, Beam: 0.16f),
        new(static c => c.ship11_bullMain_sprites, 0.06f, 0),
        new(
            static c => c.ship12_bullMain_sprites,
            0.17f,
            0,
            Side: static c => c.ship12_bullMain_sprites,
            SideAt: 0.5f,
            SideTurn: 9
        ),
        new(static c => c.ship13_bullMain_sprites, 0, 0, 1, static c => c.ship13_bullSub_sprites, 0.4f, 26),
        new(static c => c.ship14_bullSide_sprites, 0.1f, 2, 3, static c => c.ship14_missile_sprites, 0.4f, 20),
    ];

    readonly List<SpriteRenderer> bolts = [];
    MGShipSkin? ship;
    Weapon weapon;
    Sprite? look;
    Sprite? sideLook;
    int barrels;
    int shotsLeft;
    int last;
    float wait;
    float size;

    public void Arm(int shipNumber, int skin, MGShipSkin shownShip)
    {
        int level = Ships.Limit(shipNumber);
        ship = shownShip;
        weapon = Weapons[shipNumber - 1];
        ShotStrength strength = level switch
        {
            < 3 => ShotStrength.Weak,
            < 6 => ShotStrength.Middling,
            _ => ShotStrength.Strong,
        };
        look = weapon.Main?.Invoke(MGBulletConfig.instance)[skin, strength];
        sideLook = weapon.Side?.Invoke(MGBulletConfig.instance)[skin, strength];
        barrels = Math.Min(weapon.Streams, 3 + level);
        size = 0.7f + 0.01f * Ships.Power(shipNumber);
        FireSoon(0.9f);
    }

    public void ArmDrone(int drone, int skin)
    {
        ship = null;
        sideLook = null;
        weapon = new Weapon(Gap: 0.06f, Fan: 3.2f);
        look = MGBulletConfig.instance.imageBullMini[MiniShipController.MainSpriteNumber(drone, skin)];
        barrels = 1 + Drones.Level(drone, 0) / 3;
        size = 0.8f;
        FireSoon(0.9f);
    }

    public void FireSoon(float delay)
    {
        wait = delay;
        shotsLeft = ShotsPerVolley;
    }

    protected override void Update()
    {
        foreach (SpriteRenderer bolt in bolts)
        {
            if (bolt.GameObject.ActiveSelf)
                Fly(bolt);
        }
        wait -= Time.Delta;
        if (wait > 0)
            return;
        Fire();
        ShowBeams(shotsLeft > 1);
        wait = --shotsLeft > 0 ? ShotInterval : PauseSeconds;
        if (shotsLeft <= 0)
            shotsLeft = ShotsPerVolley;
    }

    static void Fly(SpriteRenderer bolt)
    {
        Transform transform = bolt.Transform;
        transform.LocalPosition += Angles.Direction(transform.LocalRotation + 90) * Speed * Time.Delta;
        float remaining = (Reach - transform.LocalPosition.Y) / Reach;
        bolt.Color = bolt.Color.WithAlpha(Math.Clamp(remaining * 3, 0, 1));
        bolt.GameObject.SetActive(remaining > 0);
    }

    /// <summary>Switches the lasers on or off. They burn as long as the other weapons fire.</summary>
    void ShowBeams(bool on)
    {
        if (!ship.IsAlive() || weapon.Beam == 0)
            return;
        foreach (ShipBeam beam in ship.beams)
        {
            beam.reach = Reach - 0.55f;
            beam.width = weapon.Beam;
            beam.muzzleSize = weapon.Beam + 0.2f;
        }
        ship.ActivateLasers(on);
    }

    void Fire()
    {
        if (ship.IsAlive())
            ship.muzzle?.Play();
        for (int i = 0; i < barrels && look != null; i++)
        {
            float side = i - (barrels - 1) / 2f;
            Launch(look, new Vector2(side * weapon.Gap, 0.5f - 0.02f * Math.Abs(side)), -side * weapon.Fan);
        }
        if (sideLook == null || shotsLeft % 3 != 0)
            return;
        Launch(sideLook, new Vector2(weapon.SideAt, 0.25f), -weapon.SideTurn);
        Launch(sideLook, new Vector2(-weapon.SideAt, 0.25f), weapon.SideTurn);
    }

    void Launch(Sprite sprite, Vector2 position, float angle)
    {
        SpriteRenderer bolt = Next();
        bolt.Sprite = sprite;
        bolt.Transform.LocalPosition = position;
        bolt.Transform.LocalRotation = angle;
        bolt.Transform.LocalScale = new Vector2(size);
        bolt.Color = Color.White;
        bolt.GameObject.SetActive(true);
    }

    SpriteRenderer Next()
    {
        if (bolts.Count < MaxBolts)
        {
            SpriteRenderer bolt = ShipLooks.AddSprite(GameObject, "Bolt", "bullets/bolt-1", -30, additive: true);
            bolts.Add(bolt);
            return bolt;
        }
        last = (last + 1) % MaxBolts;
        return bolts[last];
    }
}
