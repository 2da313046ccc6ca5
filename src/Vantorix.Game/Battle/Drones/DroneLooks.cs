using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the drones: hull, light and flame in the colours of their skin, and the weapon of each kind.
/// </summary>
static class DroneLooks
{
    /// <summary>Colour of the light around each kind, and the vertical position of its engine.</summary>
    static readonly (string Light, float Engine)[] Kinds =
    [
        ("#5FF0FF", -0.2f),
        ("#FFB347", -0.17f),
        ("#7DFFE6", -0.2f),
        ("#B48CFF", -0.2f),
        ("#8CB4FF", -0.2f),
        ("#A8F4FF", -0.2f),
        ("#C8FF8A", -0.2f),
        ("#FF8CF4", -0.2f),
        ("#FFD27A", -0.2f),
        ("#7DE8FF", -0.2f),
    ];

    public static Color LightOf(int drone, int skin) => ShipLooks.GlowColorOf(Kinds[drone - 1].Light, skin);

    public static void Register()
    {
        for (int drone = 1; drone <= GameNumbers.MAX_DRONE; drone++)
        {
            int kind = drone;
            Templates.Register("Drone" + kind, root => BuildDrone(root, kind));
        }
        Templates.Register("BombDrone9", Bomb);
        Templates.Register("BombDrone9Explose", Explosion);
        Templates.Register("BulletDrone10", DivingDrone);
        Templates.Register("DroneWings", Wings);
    }

    static void BuildDrone(GameObject root, int kind)
    {
        MiniShipController drone = root.Add<MiniShipController>();
        drone.typeMiniShip = kind;
        DroneLook look = root.Add<DroneLook>();
        drone.look = look;
        look.body = ShipLooks.AddChild(root, "Body").Transform;
        look.halo = ShipLooks.AddSprite(look.body.GameObject, "Halo", "effects/glow", -32, additive: true);
        SpriteRenderer flame = ShipLooks.AddSprite(look.body.GameObject, "Flame", "ships/flame", -31, additive: true);
        flame.Transform.LocalPosition = new Vector2(0, Kinds[kind - 1].Engine);
        flame.GameObject.Add<EngineFlame>().size = 0.32f;
        look.hull = ShipLooks.AddSprite(look.body.GameObject, "Hull", $"drones/drone-{kind:00}", -30);
        look.life = ShipLooks.AddChild(root, "Life").Add<ArcBar>();
        look.life.radius = 0.52f;
        look.life.halfAngle = 42;
        look.life.width = 0.04f;
        look.signal = ShipLooks.AddEffect(root, "Signal", "Drones/Signal", Vector2.Zero);
        look.ring = ShipLooks.AddEffect(root, "Arrival", "Drones/Arrival", Vector2.Zero);
    }

    /// <summary>Applies a skin to the drone's hull, lights and weapon.</summary>
    public static void ApplySkin(MiniShipController drone, int skin)
    {
        int kind = drone.typeMiniShip;
        DroneLook look = drone.look;
        Color light = LightOf(kind, skin);
        look.hull.Sprite = Sprite.Load($"drones/drone-{kind:00}", ShipLooks.PaletteOf(skin));
        look.halo.Color = light.WithAlpha(0.42f);
        look.signal.StartColor = look.ring.StartColor = light;
        drone.Transform.Find("Weapon")?.GameObject.DestroyNow();
        GameObject weapon = new("Weapon", active: false, drone.Transform);
        switch (kind)
        {
            case MiniShipController.Laser:
                drone.laserObj = [Beam(weapon, skin), Beam(weapon, skin)];
                break;
            case MiniShipController.Thunder:
                drone.thunders = [Thunder(weapon, light), Thunder(weapon, light), Thunder(weapon, light)];
                break;
            case MiniShipController.SelfDestructor:
                AddSweepingBeam(drone, weapon, skin);
                break;
        }
        weapon.SetActive(true);
    }

    static ShipBeam Beam(GameObject parent, int skin)
    {
        ShipBeam beam = BeamLooks.AddSmallBeam(parent, new Vector2(0, 0.25f), 12.8f, ShotColor.Indigo, skin);
        beam.GameObject.SetActive(false);
        return beam;
    }

    static void AddSweepingBeam(MiniShipController drone, GameObject weapon, int skin)
    {
        const float Length = 12;
        const float Width = 0.3f;
        GameObject area = ShipLooks.AddChild(weapon, "Sweep", new Vector2(0, 0.2f));
        area.Tag = "bullDrone8";
        area.Layer = Layers.PlayerBullet;
        BoxCollider shape = area.Add<BoxCollider>();
        shape.Offset = new Vector2(0, Length / 2);
        shape.Size = new Vector2(Width, Length);
        drone.laserFire = area.Add<BulletDrone8>();
        drone.laser81 =
        [
            AddPiercingBeam(area, 0, skin),
            AddPiercingBeam(area, -0.16f, skin),
            AddPiercingBeam(area, 0.16f, skin),
        ];
        area.SetActive(false);
        drone.trailFx = ShipLooks.AddEffect(weapon, "Trail", "Drones/LastFlight", Vector2.Zero);
    }

    static ShipBeam AddPiercingBeam(GameObject area, float x, int skin)
    {
        ShipBeam beam = BeamLooks.AddSmallBeam(area, new Vector2(x, 0), 12, ShotColor.Violet, skin);
        beam.pierces = true;
        return beam;
    }

    static ThunderEffect Thunder(GameObject parent, Color light)
    {
        GameObject effect = ShipLooks.AddChild(parent, "Thunder");
        effect.SetActive(false);
        ThunderEffect thunder = effect.Add<ThunderEffect>();
        Color core = Color.Lerp(light, Color.White, 0.7f);
        thunder.halo = Line(effect, 30, 0.7f, light.WithAlpha(0.55f));
        thunder.core = Line(effect, 32, 0.24f, core);
        thunder.sideBolt = Line(effect, 31, 0.12f, core.WithAlpha(0.7f));
        thunder.source = Spot(effect, light);
        thunder.impact = Spot(effect, light);
        return thunder;
    }

    static LineRenderer Line(GameObject parent, int order, float width, Color color)
    {
        LineRenderer line = ShipLooks.AddChild(parent, "Line").Add<LineRenderer>();
        line.WorldSpace = true;
        line.Additive = true;
        line.SortingLayer = "PlayerBullets";
        line.Order = order;
        line.Texture = Sprite.Load("effects/beam-wide");
        line.StartWidth = line.EndWidth = width;
        line.StartColor = line.EndColor = color;
        return line;
    }

    static SpriteRenderer Spot(GameObject parent, Color light)
    {
        SpriteRenderer spot = ShipLooks.AddSprite(parent, "Spot", "effects/glow", 33, additive: true);
        spot.SortingLayer = "PlayerBullets";
        spot.Color = Color.Lerp(light, Color.White, 0.4f);
        return spot;
    }

    static void Bomb(GameObject root)
    {
        BombDrone9 bomb = root.Add<BombDrone9>();
        bomb.imgBullet = ShipLooks.AddSprite(root, "Bomb", "drones/bomb", 0);
        bomb.lamp = ShipLooks.AddSprite(root, "Lamp", "effects/glow", 1, additive: true);
        bomb.lamp.Color = Color.Hex("#7DE8FF");
        bomb.imgBullet.SortingLayer = bomb.lamp.SortingLayer = "PlayerBullets";
        root.Add<MGSpin>().speed = 140;
    }

    static void Explosion(GameObject root)
    {
        const float Reach = 1.5f;
        BombDrone9Explose blast = root.Add<BombDrone9Explose>();
        blast.shape = TemplateParts.Circle(root, Reach, "BombDrone9Explose", Layers.PlayerBullet);
        ImpactTemplates.AddParticles(root, "Drones/BombBlast", playNow: true);
    }

    static void DivingDrone(GameObject root)
    {
        TemplateParts.Circle(root, 0.42f, "BulletDrone10", Layers.PlayerBullet);
        BulletDrone10 dive = root.Add<BulletDrone10>();
        dive.picture = ShipLooks.AddSprite(root, "Drone", "drones/drone-10", 4);
        dive.trail = root.Add<TrailRenderer>();
        dive.trail.Seconds = 0.35f;
        dive.trail.StartWidth = 0.5f;
        dive.trail.Additive = true;
        dive.trail.SortingLayer = "PlayerBullets";
        ImpactTemplates.AddParticles(root, "Drones/Dive", playNow: true, "PlayerBullets");
    }

    static void Wings(GameObject root)
    {
        root.Name = "blocker_noOffset";
        root.Tag = "shield";
        root.Layer = Layers.PlayerBullet;
        DroneWings wings = root.Add<DroneWings>();
        wings.box = root.Add<BoxCollider>();
        wings.box.Size = new Vector2(2.4f, 0.4f);
        wings.light = ShipLooks.AddSprite(root, "Light", "effects/glow", -3, additive: true);
        wings.sprLeft = ShipLooks.AddSprite(root, "LeftWing", "drones/guard-wing", 0);
        wings.sprRight = ShipLooks.AddSprite(root, "RightWing", "drones/guard-wing", 0);
    }
}
