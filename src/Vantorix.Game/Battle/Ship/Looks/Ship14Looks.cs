using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the weapons of ship 14 onto each of its skins, and the dragon that it summons.</summary>
static class Ship14Looks
{
    static readonly Vector2[] LauncherPositions = [new(0, 0.1f), new(0.14f, 0), new(0.26f, -0.12f), new(0.36f, -0.25f)];

    static readonly Vector2 BayPosition = new(0, 0.04f);
    const float BayScale = 0.56f;

    public static void Register()
    {
        Templates.Register("Spaceship14Dragon", Dragon);
        Templates.Register(
            "Crystal14",
            static root =>
            {
                BulletTemplates.Bullet(root).hitBox!.Size = new Vector2(0.3f, 0.5f);
                root.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/shard-3", "fire-teal");
                BulletTemplates.Trail(root, 0.16f, 0.16f, "#8FFFF0A0", "#2AA0FF00");
            }
        );
        Templates.Register(
            "Spaceship14Bomb",
            static root =>
            {
                MGSimpleBombPlayer bomb = root.Add<MGSimpleBombPlayer>();
                bomb.explodeDelay = 0.1f;
                bomb.seExplosion = "explosion-medium";
                bomb.fxExplosion = ImpactTemplates.AddParticles(root, "Ship/DragonBomb", playNow: false);
            }
        );
    }

    public static void AddRig(GameObject root, MGShipSkin skin)
    {
        Spaceship14 rig = root.Add<Spaceship14>();
        rig.shipSkin = skin;
        rig.beak = ShipLooks.AddChild(root, "Beak", new(0, 0.6f)).Transform;
        rig.sides = [AddPod(root, rig, -1), AddPod(root, rig, 1)];
        rig.coneScanner = root.Add<ConeObjectDetector2D>();
        rig.coneScanner.autoUpdate = false;
        rig.coneScanner.coneAngle = 70;
        rig.coneScanner.coneLength = 12;
        GameObject bar = ShipLooks.AddChild(root, "Charge");
        bar.SetActive(false);
        rig.progCharge = bar.Add<ArcBar>();
        rig.progCharge.radius = 1.08f;
        rig.progCharge.SetColors(Color.Hex("#1B2A4A90"), Color.Hex("#7DE8FF"));
        rig.beam = BeamLooks.AddLargeBeam(root);
        SkarvelNwayShot fan = ShipLooks.AddChild(root, "Turret", new(0, 0.4f)).Add<SkarvelNwayShot>();
        fan._BulletTemplate = "Crystal14";
        fan._BulletNum = 5;
        fan._WayNum = 5;
        fan._BetweenAngle = 11;
        fan._CenterAngle = 0;
        fan._BulletSpeed = 15;
        fan.shotAudioClip = "shot-crystal";
        rig.turret = fan.GameObject.Add<Spaceship14EvoTurret>();
        rig.turret.shot = fan;
    }

    static Spaceship14Side AddPod(GameObject parent, Spaceship14 rig, int side)
    {
        GameObject podObject = ShipLooks.AddChild(parent, side < 0 ? "PodLeft" : "PodRight", new(0.42f * side, 0.05f));
        Spaceship14Side pod = podObject.Add<Spaceship14Side>();
        pod.owner = rig;
        pod.gun = ShipLooks.AddChild(podObject, "Gun", new(0, 0.3f)).Transform;
        pod.muzzle = ShipLooks.AddEffect(podObject, "Muzzle", "ShipMuzzle", new(0, 0.35f));
        pod.launchers =
        [
            .. LauncherPositions.Select(position =>
                ShipLooks.AddChild(podObject, "Launcher", position with { X = position.X * side }).Transform
            ),
        ];
        pod.fxShieldAbsorb = ShipLooks.AddEffect(podObject, "Absorb", "Ship/Absorb", Vector2.Zero);
        pod.wingCdFx = ShipLooks.AddEffect(podObject, "Rest", "Ship/AbsorbRest", Vector2.Zero);
        string? palette = ShipLooks.PaletteOf(rig.shipSkin!.skinIndex);
        Transform bay = ShipLooks.AddSprite(podObject, "Bay", "ships/ship-14-bay", 9, palette: palette).Transform;
        pod.launcherDoor = ShipLooks.AddSprite(podObject, "Door", "ships/ship-14-door", 10, palette: palette).Transform;
        pod.launcherDoor.LocalPosition = pod.launcherClosePos = bay.LocalPosition = BayPosition;
        pod.launcherDoor.LocalScale = bay.LocalScale = new Vector2(BayScale);
        pod.launcherOpenPos = BayPosition + new Vector2(0.13f * side, -0.03f);
        AddSensor(podObject, pod, 0.75f, isShield: false);
        pod.shield = AddSensor(podObject, pod, 0.6f, isShield: true);
        return pod;
    }

    static CircleCollider AddSensor(GameObject parent, Spaceship14Side pod, float radius, bool isShield)
    {
        GameObject sensorObject = ShipLooks.AddChild(parent, isShield ? "Shield" : "Sense");
        sensorObject.Layer = isShield ? Layers.Shield : Layers.Zone;
        if (isShield)
            sensorObject.Tag = "shield";
        Spaceship14Sensor sensor = sensorObject.Add<Spaceship14Sensor>();
        sensor.side = pod;
        sensor.isShield = isShield;
        CircleCollider collider = sensorObject.Add<CircleCollider>();
        collider.Radius = radius;
        collider.Enabled = !isShield;
        return collider;
    }

    static void Dragon(GameObject root)
    {
        root.Add<Spaceship14EvoDragon>();
        SpriteRenderer wings = ShipLooks.AddSprite(root, "Wings", "ships/ship-14-evolve", 6, additive: true);
        wings.Transform.LocalScale = new Vector2(1.4f);
        SpriteRenderer halo = ShipLooks.AddSprite(root, "Halo", "effects/glow", 5, additive: true);
        halo.Color = Color.Hex("#7DE8FF90");
        halo.Transform.LocalScale = new Vector2(3);
        BulletTemplates.Trail(root, 0.5f, 0.8f, "#7DE8FFA0", "#2A6BFF00");
        BeamLooks.AddLargeBeam(root).GameObject.SetActive(true);
    }
}
