using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the guns of ship 14: a main beam, a gun in the beak, a pod on each wing, and a turret for the evolved
/// form. Also builds the bullets that only this ship has, and the dragon that it summons.
/// </summary>
static class Ship14Looks
{
    /// <summary>Positions of the missile launchers on the right pod. The left pod is its mirror image.</summary>
    static readonly Vector2[] LauncherPositions = [new(0, 0.1f), new(0.14f, 0), new(0.26f, -0.12f), new(0.36f, -0.25f)];

    /// <summary>Position of the missile bay on a pod. A sliding door covers it.</summary>
    static readonly Vector2 BayPosition = new(0, 0.04f);
    const float BayScale = 0.56f;

    public static void Register()
    {
        Templates.Register("Ship14Dragon", BuildDragon);
        Templates.Register(
            "Ship14Crystal",
            static root =>
            {
                BulletTemplates.SetUpBullet(root).HitBox!.Size = new Vector2(0.3f, 0.5f);
                root.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/shard-3", "fire-teal");
                BulletTemplates.AddTrail(root, seconds: 0.16f, width: 0.16f, "#8FFFF0A0", "#2AA0FF00");
            }
        );
        Templates.Register(
            "Ship14DragonBomb",
            static root =>
            {
                PlayerBomb bomb = root.Add<PlayerBomb>();
                bomb.ExplodeDelay = 0.1f;
                bomb.ExplosionSound = "explosion-medium";
                bomb.ExplosionEffect = EffectParts.AddParticles(root, "Ship/DragonBomb", playNow: false);
            }
        );
    }

    public static void AddGuns(ShipSkin skin)
    {
        GameObject root = skin.GameObject;
        Ship14Guns guns = root.Add<Ship14Guns>();
        guns.Skin = skin;
        guns.Beak = ShipLooks.AddChild(root, "Beak", new(0, 0.6f)).Transform;
        guns.Pods = [AddPod(root, guns, side: -1), AddPod(root, guns, side: 1)];
        guns.ConeScanner = root.Add<ConeDetector>();
        guns.ConeScanner.ShouldScanEveryFrame = false;
        guns.ConeScanner.ConeAngle = 70;
        guns.ConeScanner.ConeLength = 12;
        GameObject bar = ShipLooks.AddChild(root, "Charge");
        bar.SetActive(false);
        guns.ChargeBar = bar.Add<ArcBar>();
        guns.ChargeBar.Radius = 1.08f;
        guns.ChargeBar.SetColors(Color.FromHex("#1B2A4A90"), Color.FromHex("#7DE8FF"));
        guns.MainBeam = BeamLooks.AddLargeBeam(root);
        AddTurret(root, guns);
    }

    /// <summary>Adds a turret that fires a fan of crystals.</summary>
    static void AddTurret(GameObject root, Ship14Guns guns)
    {
        FanShot fan = ShipLooks.AddChild(root, "Turret", new(0, 0.4f)).Add<FanShot>();
        fan.BulletTemplate = "Ship14Crystal";
        fan.BulletCount = 5;
        fan.WayCount = 5;
        fan.DegreesBetweenWays = 11;
        fan.CenterAngle = 0;
        fan.BulletSpeed = 15;
        fan.ShotSound = "shot-crystal";
        guns.Turret = fan.GameObject.Add<Ship14EvolveTurret>();
        guns.Turret.Shot = fan;
    }

    /// <param name="side">-1 for the left wing, 1 for the right one.</param>
    static Ship14Pod AddPod(GameObject parent, Ship14Guns guns, int side)
    {
        GameObject podObject = ShipLooks.AddChild(parent, side < 0 ? "PodLeft" : "PodRight", new(0.42f * side, 0.05f));
        Ship14Pod pod = podObject.Add<Ship14Pod>();
        pod.Guns = guns;
        pod.Gun = ShipLooks.AddChild(podObject, "Gun", new(0, 0.3f)).Transform;
        pod.MuzzleEffect = ShipLooks.AddEffect(podObject, "Muzzle", "Ship/Muzzle", new(0, 0.35f));
        pod.Launchers =
        [
            .. LauncherPositions.Select(position =>
                ShipLooks.AddChild(podObject, "Launcher", position with { X = position.X * side }).Transform
            ),
        ];
        pod.ShieldEffect = ShipLooks.AddEffect(podObject, "Absorb", "Ship/Absorb", Vector2.Zero);
        pod.CooldownEffect = ShipLooks.AddEffect(podObject, "Rest", "Ship/AbsorbCooldown", Vector2.Zero);
        AddMissileBay(pod, ShipLooks.GetPalette(guns.Skin!.SkinIndex), side);
        AddDetector(pod);
        AddShield(pod);
        return pod;
    }

    static void AddMissileBay(Ship14Pod pod, string? palette, int side)
    {
        Transform bay = ShipLooks
            .AddSprite(pod.GameObject, "Bay", "ships/ship-14-bay", order: 9, palette: palette)
            .Transform;
        pod.LauncherDoor = ShipLooks
            .AddSprite(pod.GameObject, "Door", "ships/ship-14-door", order: 10, palette: palette)
            .Transform;
        pod.LauncherDoor.LocalPosition = pod.ClosedDoorPosition = bay.LocalPosition = BayPosition;
        pod.LauncherDoor.LocalScale = bay.LocalScale = new Vector2(BayScale);
        pod.OpenDoorPosition = BayPosition + new Vector2(0.13f * side, -0.03f);
    }

    /// <summary>Adds the circle in which the pod notices enemy bullets, to raise its shield in time.</summary>
    static void AddDetector(Ship14Pod pod)
    {
        GameObject detector = ShipLooks.AddChild(pod.GameObject, "Sense");
        detector.Layer = CollisionLayers.Zone;
        detector.Add<Ship14PodSensor>().Pod = pod;
        detector.Add<CircleCollider>().Radius = 0.75f;
    }

    /// <summary>Adds the shield that absorbs enemy bullets. It is off at first.</summary>
    static void AddShield(Ship14Pod pod)
    {
        GameObject shield = ShipLooks.AddChild(pod.GameObject, "Shield");
        shield.Layer = CollisionLayers.Shield;
        shield.Tag = "Shield";
        Ship14PodSensor sensor = shield.Add<Ship14PodSensor>();
        sensor.Pod = pod;
        sensor.IsOnShield = true;
        CircleCollider collider = shield.Add<CircleCollider>();
        collider.Radius = 0.6f;
        collider.Enabled = false;
        pod.ShieldCollider = collider;
    }

    static void BuildDragon(GameObject root)
    {
        root.Add<Ship14Dragon>();
        SpriteRenderer wings = ShipLooks.AddSprite(root, "Wings", "ships/ship-14-evolve", order: 6, additive: true);
        wings.Transform.LocalScale = new Vector2(1.4f);
        SpriteRenderer halo = ShipLooks.AddSprite(root, "Halo", "effects/glow", order: 5, additive: true);
        halo.Color = Color.FromHex("#7DE8FF90");
        halo.Transform.LocalScale = new Vector2(3);
        BulletTemplates.AddTrail(root, seconds: 0.5f, width: 0.8f, "#7DE8FFA0", "#2A6BFF00");
        BeamLooks.AddLargeBeam(root).GameObject.SetActive(true);
    }
}
