using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Shows how the ship or drone on display fires, in volleys of nine shots. Upgrades are visible: a higher limit level
/// adds streams of shots, and a higher power level makes the shots larger.
/// </summary>
public class HangarVolley : Component
{
    const int MaxBolts = 90;
    const int ShotsPerVolley = 9;
    const float ShotInterval = 0.11f;
    const float SecondsBetweenVolleys = 2.2f;
    const float BoltSpeed = 5.5f;
    const float BoltRange = 1.35f;

    /// <summary>How a ship fires.</summary>
    /// <param name="Main">The shots of the main weapon, which fires several streams.</param>
    /// <param name="StreamDistance">The distance between two streams.</param>
    /// <param name="StreamAngle">The angle between two streams.</param>
    /// <param name="MaxStreams">The maximum number of streams.</param>
    /// <param name="Side">The shots of the two weapons at the sides.</param>
    /// <param name="SideDistance">How far the side weapons are from the middle.</param>
    /// <param name="SideAngle">The angle by which the side weapons aim outwards.</param>
    /// <param name="LaserWidth">0 for no laser.</param>
    readonly record struct Weapon(
        Func<PlayerBulletLooks, SkinSprites>? Main = null,
        float StreamDistance = 0.1f,
        float StreamAngle = 0,
        int MaxStreams = int.MaxValue,
        Func<PlayerBulletLooks, SkinSprites>? Side = null,
        float SideDistance = 0.3f,
        float SideAngle = 0,
        float LaserWidth = 0
    );

    [ByShip]
    static readonly ShipTable<Weapon> Weapons =
    [
        new(static looks => looks.Ship1Sprites, StreamDistance: 0.08f, StreamAngle: 2),
        new(static looks => looks.Ship2Sprites, StreamDistance: 0.06f, StreamAngle: 7),
        new(static looks => looks.Ship3Sprites, StreamDistance: 0.13f),
        new(
            static looks => looks.Ship4MainSprites,
            MaxStreams: 1,
            Side: static looks => looks.Ship4SideSprites,
            SideAngle: 22
        ),
        new(Side: static looks => looks.Ship5SideSprites, SideAngle: 8, LaserWidth: 0.3f),
        new(
            static looks => looks.Ship6MainSprites,
            MaxStreams: 1,
            Side: static looks => looks.Ship6SideSprites,
            SideDistance: 0.4f
        ),
        new(static looks => looks.Ship7MainSprites, StreamDistance: 0.05f, StreamAngle: 11),
        new(
            static looks => looks.Ship8MainSprites,
            StreamDistance: 0.07f,
            Side: static looks => looks.Ship8SideSprites,
            SideDistance: 0.42f
        ),
        new(Side: static looks => looks.Ship9SideSprites, SideAngle: 18, LaserWidth: 0.75f),
        new(static looks => looks.Ship10MainSprites, MaxStreams: 1, LaserWidth: 0.16f),
        new(static looks => looks.Ship11MainSprites, StreamDistance: 0.06f),
        new(
            static looks => looks.Ship12MainSprites,
            StreamDistance: 0.17f,
            Side: static looks => looks.Ship12MainSprites,
            SideDistance: 0.5f,
            SideAngle: 9
        ),
        new(
            static looks => looks.Ship13MainSprites,
            MaxStreams: 1,
            Side: static looks => looks.Ship13SideSprites,
            SideDistance: 0.4f,
            SideAngle: 26
        ),
        new(
            static looks => looks.Ship14LanceSprites,
            StreamAngle: 2,
            MaxStreams: 3,
            Side: static looks => looks.Ship14MissileSprites,
            SideDistance: 0.4f,
            SideAngle: 20
        ),
    ];

    readonly List<SpriteRenderer> boltPool = [];
    ShipSkin? ship;
    Weapon weapon;
    Sprite? mainSprite;
    Sprite? sideSprite;
    int streamCount;

    /// <summary>Shots left in this volley, including the next one.</summary>
    int shotsLeft;
    int lastReusedBolt;
    float secondsUntilShot;
    float boltScale;

    public void ArmShip(int shipNumber, int skin, ShipSkin shownShip)
    {
        int limitLevel = Ships.GetLimitLevel(shipNumber);
        ship = shownShip;
        weapon = Weapons[shipNumber];
        ShotStrength strength = limitLevel switch
        {
            < 3 => ShotStrength.Weak,
            < 6 => ShotStrength.Medium,
            _ => ShotStrength.Strong,
        };
        mainSprite = weapon.Main?.Invoke(PlayerBulletLooks.Instance)[skin, strength];
        sideSprite = weapon.Side?.Invoke(PlayerBulletLooks.Instance)[skin, strength];
        streamCount = Math.Min(weapon.MaxStreams, 3 + limitLevel);
        boltScale = 0.7f + 0.01f * Ships.GetPowerLevel(shipNumber);
        FireSoon(0.9f);
    }

    public void ArmDrone(int drone, int skin)
    {
        ship = null;
        sideSprite = null;
        weapon = new Weapon(StreamDistance: 0.06f, StreamAngle: 3.2f);
        mainSprite = PlayerBulletLooks.Instance.DroneSprites.GetSprite(DroneKind.Of(drone).Shot, skin);
        streamCount = 1 + Drones.GetLevel(drone, 0) / 3;
        boltScale = 0.8f;
        FireSoon(0.9f);
    }

    /// <summary>Starts a new volley after a delay.</summary>
    public void FireSoon(float delay)
    {
        secondsUntilShot = delay;
        shotsLeft = ShotsPerVolley;
    }

    protected override void Update()
    {
        foreach (SpriteRenderer bolt in boltPool)
        {
            if (bolt.GameObject.IsActiveSelf)
                MoveBolt(bolt);
        }
        secondsUntilShot -= Time.Delta;
        if (secondsUntilShot <= 0)
            FireNextShot();
    }

    void FireNextShot()
    {
        FireMainWeapon();
        // The side weapons fire only every third time.
        if (shotsLeft % 3 == 0)
            FireSideWeapons();
        // The lasers burn without a break, and go out with the last shot.
        bool isLastShot = shotsLeft == 1;
        ShowLasers(!isLastShot);
        if (isLastShot)
        {
            FireSoon(SecondsBetweenVolleys);
            return;
        }
        shotsLeft--;
        secondsUntilShot = ShotInterval;
    }

    static void MoveBolt(SpriteRenderer bolt)
    {
        Transform transform = bolt.Transform;
        transform.LocalPosition += Angles.ToDirection(transform.LocalRotation + 90) * BoltSpeed * Time.Delta;
        // The bolt fades out in the last third of its way.
        float remainingShare = (BoltRange - transform.LocalPosition.Y) / BoltRange;
        bolt.Color = bolt.Color.WithAlpha(Math.Clamp(remainingShare * 3, 0, 1));
        bolt.GameObject.SetActive(remainingShare > 0);
    }

    void ShowLasers(bool isOn)
    {
        if (!ship.Exists() || weapon.LaserWidth == 0)
            return;
        foreach (ShipBeam beam in ship.Beams)
        {
            beam.Reach = BoltRange - 0.55f;
            beam.Width = weapon.LaserWidth;
            beam.MuzzleSize = weapon.LaserWidth + 0.2f;
        }
        ship.SetLasersActive(isOn);
    }

    void FireMainWeapon()
    {
        if (ship.Exists())
            ship.MuzzleFlash?.Play();
        for (int i = 0; i < streamCount && mainSprite != null; i++)
        {
            // 0 in the middle, negative on the left and positive on the right.
            float place = i - (streamCount - 1) / 2f;
            Launch(
                mainSprite,
                new Vector2(place * weapon.StreamDistance, 0.5f - 0.02f * Math.Abs(place)),
                -place * weapon.StreamAngle
            );
        }
    }

    void FireSideWeapons()
    {
        if (sideSprite == null)
            return;
        Launch(sideSprite, new Vector2(weapon.SideDistance, 0.25f), -weapon.SideAngle);
        Launch(sideSprite, new Vector2(-weapon.SideDistance, 0.25f), weapon.SideAngle);
    }

    void Launch(Sprite sprite, Vector2 position, float angle)
    {
        SpriteRenderer bolt = GetNextBolt();
        bolt.Sprite = sprite;
        bolt.Transform.LocalPosition = position;
        bolt.Transform.LocalRotation = angle;
        bolt.Transform.LocalScale = new Vector2(boltScale);
        bolt.Color = Color.White;
        bolt.GameObject.SetActive(true);
    }

    /// <summary>Returns a new bolt, or the oldest one if there are enough.</summary>
    SpriteRenderer GetNextBolt()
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
