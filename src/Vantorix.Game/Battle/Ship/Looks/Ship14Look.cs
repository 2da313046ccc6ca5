/*
 * Registers builders under template names and, separately, assembles the ship's rig on an object
 * that already has its skin. AddRig creates the central Spaceship14 component, then hangs the
 * beak, two pods, scanner, charge bar, beam and turret on it. Pod builds one wing and links back
 * to the rig, and AddSensor gives it two collision circles. The parts find each other through the
 * fields filled here, so the order of assignment matters.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the weapons of ship 14 onto each of its skins, and the dragon that it summons.</summary>
static class Ship14Look
{
    /// <summary>
    /// Offsets for the right pod. Pod multiplies X by the side, so (0.14, 0) becomes (-0.14, 0) on
    /// the left.
    /// </summary>
    static readonly Vector2[] Launchers = [new(0, 0.1f), new(0.14f, 0), new(0.26f, -0.12f), new(0.36f, -0.25f)];

    static readonly Vector2 BayPlace = new(0, 0.04f);
    const float BaySize = 0.56f;

    /// <summary>
    /// The fan in AddRig refers to "Crystal14" only by that string, so both places must change
    /// together.
    /// </summary>
    public static void Register()
    {
        Templates.Register("Spaceship14Dragon", Dragon);
        Templates.Register(
            "Crystal14",
            static thing =>
            {
                BulletTemplates.Bullet(thing).hitBox!.Size = new Vector2(0.3f, 0.5f);
                thing.Get<SpriteRenderer>()!.Sprite = Sprite.Load("bullets/shard-3", "fire-teal");
                BulletTemplates.Trail(thing, 0.16f, 0.16f, "#8FFFF0A0", "#2AA0FF00");
            }
        );
        Templates.Register(
            "Spaceship14Bomb",
            static thing =>
            {
                MGSimpleBombPlayer bomb = thing.Add<MGSimpleBombPlayer>();
                bomb.explodeDelay = 0.1f;
                bomb.seExplosion = "explosion-medium";
                bomb.fxExplosion = ImpactTemplates.Particles(thing, "Ship/DragonBomb", playNow: false);
            }
        );
    }

    public static void AddRig(GameObject thing, MGShipSkin skin)
    {
        Spaceship14 rig = thing.Add<Spaceship14>();
        // Has to come before the calls of Pod, which read the skin index through the rig and would
        // otherwise meet a null skin.
        rig.shipSkin = skin;
        rig.beak = ShipLooks.Child(thing, "Beak", new(0, 0.6f)).Transform;
        // Index 0 is the left pod and index 1 the right one.
        rig.sides = [Pod(thing, rig, -1), Pod(thing, rig, 1)];
        rig.coneScanner = thing.Add<ConeObjectDetector2D>();
        rig.coneScanner.autoUpdate = false;
        rig.coneScanner.coneAngle = 70;
        rig.coneScanner.coneLength = 12;
        GameObject bar = ShipLooks.Child(thing, "Charge");
        // The bar starts hidden, and rig.progCharge is the handle through which it can be reached
        // later.
        bar.SetActive(false);
        rig.progCharge = bar.Add<ArcBar>();
        rig.progCharge.radius = 1.08f;
        rig.progCharge.SetColors(Color.Hex("#1B2A4A90"), Color.Hex("#7DE8FF"));
        rig.beam = BeamLooks.GreatBeam(thing);
        SkarvelNwayShot fan = ShipLooks.Child(thing, "Turret", new(0, 0.4f)).Add<SkarvelNwayShot>();
        fan._BulletTemplate = "Crystal14";
        fan._BulletNum = 5;
        fan._WayNum = 5;
        // Five ways with 11 degrees between neighbours span 4 × 11 = 44 degrees.
        fan._BetweenAngle = 11;
        fan._CenterAngle = 0;
        fan._BulletSpeed = 15;
        fan.shotAudioClip = "shot-crystal";
        rig.turret = fan.GameObject.Add<Spaceship14EvoTurret>();
        rig.turret.shot = fan;
    }

    /// <summary>
    /// Builds the pod for side -1 (left) or 1 (right). The side is used as a factor on X, so other
    /// values would also stretch the pod's layout.
    /// </summary>
    static Spaceship14Side Pod(GameObject ship, Spaceship14 rig, int side)
    {
        GameObject thing = ShipLooks.Child(ship, side < 0 ? "PodLeft" : "PodRight", new(0.42f * side, 0.05f));
        Spaceship14Side pod = thing.Add<Spaceship14Side>();
        pod.owner = rig;
        pod.gun = ShipLooks.Child(thing, "Gun", new(0, 0.3f)).Transform;
        pod.muzzle = ShipLooks.Effect(thing, "Muzzle", "ShipMuzzle", new(0, 0.35f));
        pod.launchers =
        [
            .. Launchers.Select(at => ShipLooks.Child(thing, "Launcher", at with { X = at.X * side }).Transform),
        ];
        pod.fxShieldAbsorb = ShipLooks.Effect(thing, "Absorb", "Ship/Absorb", Vector2.Zero);
        pod.wingCdFx = ShipLooks.Effect(thing, "Rest", "Ship/AbsorbRest", Vector2.Zero);
        string? palette = ShipLooks.PaletteOf(rig.shipSkin!.skinIndex);
        Transform bay = ShipLooks.Picture(thing, "Bay", "ships/ship-14-bay", 9, palette: palette).Transform;
        // Order 10 puts the door in front of the bay, which has order 9.
        pod.launcherDoor = ShipLooks.Picture(thing, "Door", "ships/ship-14-door", 10, palette: palette).Transform;
        // The door starts closed, exactly over the bay.
        pod.launcherDoor.LocalPosition = pod.launcherClosePos = bay.LocalPosition = BayPlace;
        pod.launcherDoor.LocalScale = bay.LocalScale = new Vector2(BaySize);
        // Slides outwards and slightly down: to (0.13, 0.01) on the right pod and (-0.13, 0.01) on
        // the left.
        pod.launcherOpenPos = BayPlace + new Vector2(0.13f * side, -0.03f);
        // Only the shield's collider is kept on the pod, because it is the one that starts
        // disabled and must be switched on later.
        AddSensor(thing, pod, 0.75f, isShield: false);
        pod.shield = AddSensor(thing, pod, 0.6f, isShield: true);
        return pod;
    }

    static CircleCollider AddSensor(GameObject thing, Spaceship14Side pod, float radius, bool isShield)
    {
        GameObject area = ShipLooks.Child(thing, isShield ? "Shield" : "Sense");
        area.Layer = isShield ? Layers.Shield : Layers.Zone;
        if (isShield)
            area.Tag = "shield";
        Spaceship14Sensor sense = area.Add<Spaceship14Sensor>();
        sense.side = pod;
        sense.isShield = isShield;
        CircleCollider shape = area.Add<CircleCollider>();
        shape.Radius = radius;
        // The sensing circle works from the start, while the shield stays off until its collider
        // is enabled through pod.shield.
        shape.Enabled = !isShield;
        return shape;
    }

    static void Dragon(GameObject thing)
    {
        thing.Add<Spaceship14EvoDragon>();
        SpriteRenderer wings = ShipLooks.Picture(thing, "Wings", "ships/ship-14-evolve", 6, additive: true);
        wings.Transform.LocalScale = new Vector2(1.4f);
        SpriteRenderer halo = ShipLooks.Picture(thing, "Halo", "effects/glow", 5, additive: true);
        halo.Color = Color.Hex("#7DE8FF90");
        halo.Transform.LocalScale = new Vector2(3);
        BulletTemplates.Trail(thing, 0.5f, 0.8f, "#7DE8FFA0", "#2A6BFF00");
        // Activated here explicitly, whereas AddRig leaves its beam in the state in which
        // GreatBeam returns it.
        BeamLooks.GreatBeam(thing).GameObject.SetActive(true);
    }
}
