/*
 * Add picks the rig for a ship number, links it to the ship's skin and, for the blades of ship 8,
 * also hands their laser objects to that skin. AddBow and AddRotatingBlades attach the rig
 * component first, then build its parts below one container object, which they leave inactive.
 * Register supplies the arrow template that the bow's shot refers to by name, so the name must be
 * the same in both places.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the weapons that ships 4, 5 and 8 deploy when they evolve.</summary>
static class EvolveRigLooks
{
    const int BladeCount = 4;
    const float BladeDistance = 0.75f;
    const float LaserReach = 10;

    public static void Register() =>
        Templates.Register(
            "Evolve4Arrow",
            static root =>
            {
                BulletController arrow = BulletTemplates.Bullet(root);
                arrow.destroyedOnHit = false;
                arrow.hitBox!.Size = new Vector2(0.5f, 0.9f);
                // The renderer and the hit box used above come from BulletTemplates.Bullet, so
                // that call has to stay first.
                SpriteRenderer renderer = root.Get<SpriteRenderer>()!;
                renderer.Sprite = Sprite.Load("bullets/arrow-3", "fire-teal");
                arrow.oriScale = root.Transform.LocalScale = new Vector2(2);
                BulletTemplates.Trail(root, 0.25f, 0.5f, "#8FFFE8C0", "#2AA0FF00");
            }
        );

    public static void Add(GameObject root, MGShipSkin shipSkin, int ship, int skin)
    {
        // Ships other than 4, 5 and 8 get null here, and neither the root nor the skin is changed.
        EvolveRig? rig = ship switch
        {
            4 => AddBow(root),
            5 => root.Add<MGEvolve5>(),
            8 => AddRotatingBlades(root, skin),
            _ => null,
        };
        if (rig != null)
            rig.skin = shipSkin;
        // This has to follow the switch, because AddRotatingBlades fills the laser array that is
        // read here.
        if (rig is MGEvolve8 { lasers: var lasers })
            shipSkin.laserContainers.AddRange(lasers.Select(static laser => laser.GameObject));
    }

    static MGEvolve4 AddBow(GameObject root)
    {
        MGEvolve4 bow = root.Add<MGEvolve4>();
        bow.parts = ShipLooks.AddChild(root, "Bow", new(0, 0.45f));
        bow.line = ShipLooks.AddChild(bow.parts, "String").Add<LineRenderer>();
        bow.line.StartWidth = 0.05f;
        bow.line.EndWidth = 0.05f;
        bow.line.Additive = true;
        bow.line.SortingLayer = "Player";
        bow.line.Order = 8;
        bow.line.StartColor = bow.line.EndColor = Color.Hex("#BFFFF0");
        // AddBowLimbs reads bow.parts and bow.tip, so the component and its parts object must
        // exist by now.
        LineRenderer limbs = AddBowLimbs(bow);
        SkarvelLinearShot shot = ShipLooks.AddChild(bow.parts, "Arrow").Add<SkarvelLinearShot>();
        shot._BulletTemplate = "Evolve4Arrow";
        shot._BulletNum = 1;
        shot._BulletSpeed = 17;
        shot._Angle = 0;
        shot.localAngleOffset = 0;
        shot.shotAudioClip = "shot-blade";
        bow.arrow = shot.GameObject.Add<MGPlayerSkarvelShot>();
        bow.arrow.skarvelShot = shot;
        bow.arrow.powerBonusMult = 6;
        MGEvolveSetup setup = bow.parts.Add<MGEvolveSetup>();
        setup.fixedShipIndex = ShipIndex.Ship4;
        // The four widths are indexed by evolve level: levels 0 and 1 use 1, level 2 uses 1.5 and
        // level 3 uses 2.1.
        setup.lineWidthPairs = [new() { lines = [limbs, bow.line], widths = [1, 1, 1.5f, 2.1f] }];
        // The setup component applies the widths in OnEnable, so they are chosen for the level
        // that holds when the parts are activated.
        bow.parts.SetActive(false);
        return bow;
    }

    static LineRenderer AddBowLimbs(MGEvolve4 bow)
    {
        LineRenderer limbs = ShipLooks.AddChild(bow.parts!, "Limbs").Add<LineRenderer>();
        limbs.StartWidth = 0.16f;
        limbs.EndWidth = 0.16f;
        limbs.Additive = true;
        limbs.SortingLayer = "Player";
        limbs.Order = 7;
        limbs.Texture = Sprite.Load("effects/beam-wide");
        limbs.StartColor = limbs.EndColor = Color.Hex("#5BFFE0");
        // A parabola through 21 points. At i = -10 and 10 the bracket is 0, so the ends lie
        // exactly on the tips; at i = 0 it is 1, which puts the middle 0.45 above them. The
        // divisor 100f keeps the division from being done in integers.
        for (int i = -10; i <= 10; i++)
            limbs.Points.Add(new Vector2(bow.tip.X * i / 10, bow.tip.Y + 0.45f * (1 - i * i / 100f)));
        return limbs;
    }

    static MGEvolve8 AddRotatingBlades(GameObject root, int skin)
    {
        MGEvolve8 rig = root.Add<MGEvolve8>();
        rig.parts = ShipLooks.AddChild(root, "Blades");
        rig.blades = new Transform[BladeCount];
        rig.lasers = new MGSimpleLaser[BladeCount];
        for (int i = 0; i < BladeCount; i++)
        {
            GameObject blade = ShipLooks.AddChild(
                rig.parts,
                "Blade",
                Angles.Direction(90 + 360f * i / BladeCount) * BladeDistance
            );
            // The blades are turned by 0, 90, 180 and 270 degrees. The extra 90 in the position
            // above applies only to the direction from the centre, not to this rotation.
            blade.Transform.LocalRotation = 360f * i / BladeCount;
            ShipLooks.AddSprite(blade, "Look", "ships/evolve-blade", 6, palette: ShipLooks.PaletteOf(skin));
            rig.blades[i] = blade.Transform;
            rig.lasers[i] = BeamLooks
                .AddSmallBeam(blade, new(0, 0.3f), LaserReach, ShotColor.Teal, skin)
                .GameObject.Add<MGSimpleLaser>();
        }
        rig.parts.SetActive(false);
        return rig;
    }
}
