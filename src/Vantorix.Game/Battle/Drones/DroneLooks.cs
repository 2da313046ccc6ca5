using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the drones: hull, light and flame in the colours of their skin, and the weapon of each kind.
/// </summary>
static class DroneLooks
{
    public static Color GetLightColor(int drone, int skin) =>
        ShipLooks.GetGlowColor(DroneKind.Of(drone).LightColor, skin);

    public static void Register()
    {
        for (int kind = 1; kind <= GameNumbers.DroneCount; kind++)
            RegisterDrone(kind);
        Templates.Register("BombDrone9", BuildBomb);
        Templates.Register("BombDrone9Explose", BuildExplosion);
        Templates.Register("BulletDrone10", BuildDivingDrone);
        Templates.Register("DroneWings", BuildWings);
    }

    static void RegisterDrone(int kind) => Templates.Register("Drone" + kind, root => BuildDrone(root, kind));

    static void BuildDrone(GameObject root, int kind)
    {
        DroneController drone = root.Add<DroneController>();
        drone.SetKind(kind);
        DroneLook look = root.Add<DroneLook>();
        drone.Look = look;
        look.Body = ShipLooks.AddChild(root, "Body").Transform;
        look.Halo = ShipLooks.AddSprite(look.Body.GameObject, "Halo", "effects/glow", -32, additive: true);
        SpriteRenderer flame = ShipLooks.AddSprite(look.Body.GameObject, "Flame", "ships/flame", -31, additive: true);
        flame.Transform.LocalPosition = new Vector2(0, drone.Kind.EngineY);
        flame.GameObject.Add<EngineFlame>().Size = 0.32f;
        look.Hull = ShipLooks.AddSprite(look.Body.GameObject, "Hull", $"drones/drone-{kind:00}", -30);
        look.TimeBar = ShipLooks.AddChild(root, "Life").Add<ArcBar>();
        look.TimeBar.Radius = 0.52f;
        look.TimeBar.HalfAngle = 42;
        look.TimeBar.Width = 0.04f;
        look.SignalEffect = ShipLooks.AddEffect(root, "Signal", "Drones/Signal", Vector2.Zero);
        look.ArrivalRing = ShipLooks.AddEffect(root, "Arrival", "Drones/Arrival", Vector2.Zero);
    }

    /// <summary>Applies a skin to the drone's hull, lights and weapon.</summary>
    public static void ApplySkin(DroneController drone, int skin)
    {
        int kind = drone.DroneNumber;
        DroneLook look = drone.Look;
        Color light = GetLightColor(kind, skin);
        look.Hull.Sprite = Sprite.Load($"drones/drone-{kind:00}", ShipLooks.GetPalette(skin));
        look.Halo.Color = light.WithAlpha(0.42f);
        look.SignalEffect.StartColor = look.ArrivalRing.StartColor = light;
        drone.Transform.Find("Weapon")?.GameObject.DestroyNow();
        GameObject weapon = new("Weapon", active: false, drone.Transform);
        switch (drone.Weapon)
        {
            case LaserDroneWeapon laser:
                laser.Beams = [AddBeam(weapon, skin), AddBeam(weapon, skin)];
                break;
            case ThunderDroneWeapon thunder:
                thunder.Lightning = [AddThunder(weapon, light), AddThunder(weapon, light), AddThunder(weapon, light)];
                break;
            case SelfDestructorDroneWeapon sweeper:
                AddSweepingBeam(sweeper, weapon, skin);
                break;
        }
        weapon.SetActive(true);
    }

    static ShipBeam AddBeam(GameObject parent, int skin)
    {
        ShipBeam beam = BeamLooks.AddSmallBeam(parent, new Vector2(0, 0.25f), 12.8f, ShotColor.Indigo, skin);
        beam.GameObject.SetActive(false);
        return beam;
    }

    static void AddSweepingBeam(SelfDestructorDroneWeapon sweeper, GameObject weapon, int skin)
    {
        const float Length = 12;
        const float Width = 0.3f;
        GameObject area = ShipLooks.AddChild(weapon, "Sweep", new Vector2(0, 0.2f));
        area.Tag = "bullDrone8";
        area.Layer = CollisionLayers.PlayerBullet;
        BoxCollider shape = area.Add<BoxCollider>();
        shape.Offset = new Vector2(0, Length / 2);
        shape.Size = new Vector2(Width, Length);
        sweeper.Beam = area.Add<DroneSweepingBeam>();
        sweeper.BeamLooks =
        [
            AddPiercingBeam(area, 0, skin),
            AddPiercingBeam(area, -0.16f, skin),
            AddPiercingBeam(area, 0.16f, skin),
        ];
        area.SetActive(false);
        sweeper.LastFlightTrail = ShipLooks.AddEffect(weapon, "Trail", "Drones/LastFlight", Vector2.Zero);
    }

    static ShipBeam AddPiercingBeam(GameObject area, float x, int skin)
    {
        ShipBeam beam = BeamLooks.AddSmallBeam(area, new Vector2(x, 0), 12, ShotColor.Violet, skin);
        beam.CanPierce = true;
        return beam;
    }

    static ThunderEffect AddThunder(GameObject parent, Color light)
    {
        GameObject effect = ShipLooks.AddChild(parent, "Thunder");
        effect.SetActive(false);
        ThunderEffect thunder = effect.Add<ThunderEffect>();
        Color core = Color.Lerp(light, Color.White, 0.7f);
        thunder.Halo = AddLine(effect, 30, 0.7f, light.WithAlpha(0.55f));
        thunder.Core = AddLine(effect, 32, 0.24f, core);
        thunder.SideBolt = AddLine(effect, 31, 0.12f, core.WithAlpha(0.7f));
        thunder.Source = AddSpot(effect, light);
        thunder.Impact = AddSpot(effect, light);
        return thunder;
    }

    static LineRenderer AddLine(GameObject parent, int order, float width, Color color)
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

    static SpriteRenderer AddSpot(GameObject parent, Color light)
    {
        SpriteRenderer spot = ShipLooks.AddSprite(parent, "Spot", "effects/glow", 33, additive: true);
        spot.SortingLayer = "PlayerBullets";
        spot.Color = Color.Lerp(light, Color.White, 0.4f);
        return spot;
    }

    static void BuildBomb(GameObject root)
    {
        DroneBomb bomb = root.Add<DroneBomb>();
        bomb.BombSprite = ShipLooks.AddSprite(root, "Bomb", "drones/bomb", 0);
        bomb.Lamp = ShipLooks.AddSprite(root, "Lamp", "effects/glow", 1, additive: true);
        bomb.Lamp.Color = Color.FromHex("#7DE8FF");
        bomb.BombSprite.SortingLayer = bomb.Lamp.SortingLayer = "PlayerBullets";
        root.Add<Rotator>().Speed = 140;
    }

    static void BuildExplosion(GameObject root)
    {
        const float Reach = 1.5f;
        DroneBombExplosion blast = root.Add<DroneBombExplosion>();
        blast.Shape = TemplateParts.AddCircle(root, Reach, "BombDrone9Explose", CollisionLayers.PlayerBullet);
        ImpactTemplates.AddParticles(root, "Drones/BombBlast", playNow: true);
    }

    static void BuildDivingDrone(GameObject root)
    {
        TemplateParts.AddCircle(root, 0.42f, "BulletDrone10", CollisionLayers.PlayerBullet);
        DivingDrone divingDrone = root.Add<DivingDrone>();
        divingDrone.Picture = ShipLooks.AddSprite(root, "Drone", "drones/drone-10", 4);
        divingDrone.Trail = root.Add<TrailRenderer>();
        divingDrone.Trail.Seconds = 0.35f;
        divingDrone.Trail.StartWidth = 0.5f;
        divingDrone.Trail.Additive = true;
        divingDrone.Trail.SortingLayer = "PlayerBullets";
        ImpactTemplates.AddParticles(root, "Drones/Dive", playNow: true, "PlayerBullets");
    }

    static void BuildWings(GameObject root)
    {
        root.Name = "blocker_noOffset";
        root.Tag = "shield";
        root.Layer = CollisionLayers.PlayerBullet;
        DroneWings wings = root.Add<DroneWings>();
        wings.Box = root.Add<BoxCollider>();
        wings.Box.Size = new Vector2(2.4f, 0.4f);
        wings.Light = ShipLooks.AddSprite(root, "Light", "effects/glow", -3, additive: true);
        wings.LeftWing = ShipLooks.AddSprite(root, "LeftWing", "drones/guard-wing", 0);
        wings.RightWing = ShipLooks.AddSprite(root, "RightWing", "drones/guard-wing", 0);
    }
}
