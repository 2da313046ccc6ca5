/*
 * AddWeapon creates the evolve weapon of a ship, gives it the skin and, for ship 8, adds its laser
 * objects to the skin's list. The builders for the bow and the blades put everything visible below
 * one EvolvedParts object and leave it inactive. The bow's gun fires the template registered here
 * as "Ship4Arrow", so Register must have run before the first shot, and both names must match.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the weapons that ships 4, 5 and 8 deploy when they evolve.</summary>
static class EvolveWeaponLooks
{
    const int BladeCount = 4;
    const float BladeDistance = 0.75f;
    const float LaserReach = 10;

    public static void Register() =>
        Templates.Register(
            "Ship4Arrow",
            static root =>
            {
                PlayerBullet arrow = BulletTemplates.SetUpBullet(root);
                arrow.ShouldEndOnHit = false;
                // The hit box is on the root, which is scaled by 2 below, so 0.5 by 0.9 becomes 1
                // by 1.8 in effect.
                arrow.HitBox!.Size = new Vector2(0.5f, 0.9f);
                SpriteRenderer renderer = root.Get<SpriteRenderer>()!;
                renderer.Sprite = Sprite.Load("bullets/arrow-3", "fire-teal");
                // The scale is also stored in BaseScale, so the two values must be changed
                // together.
                arrow.BaseScale = root.Transform.LocalScale = new Vector2(2);
                BulletTemplates.AddTrail(root, seconds: 0.25f, width: 0.5f, "#8FFFE8C0", "#2AA0FF00");
            }
        );

    public static void AddWeapon(GameObject root, ShipSkin shipSkin, int ship, int skin)
    {
        // A ship without an evolve weapon yields null, and the method then adds nothing.
        EvolveWeapon? weapon = ship switch
        {
            4 => AddBow(root),
            5 => root.Add<Ship5EvolveLightning>(),
            8 => AddRotatingBlades(root, skin),
            _ => null,
        };
        if (weapon != null)
            weapon.Skin = shipSkin;
        // The lasers can be collected only now, since AddRotatingBlades creates them during the
        // switch.
        if (weapon is Ship8EvolveBlades blades)
            shipSkin.LaserObjects.AddRange(blades.Lasers.Select(static laser => laser.GameObject));
    }

    /// <summary>Adds a bow. Its lines are thicker at the higher evolve stages.</summary>
    static Ship4EvolveBow AddBow(GameObject root)
    {
        // The component comes first because the arc of the limbs below is computed from its
        // BowTip.
        Ship4EvolveBow bow = root.Add<Ship4EvolveBow>();
        GameObject parts = ShipLooks.AddChild(root, "Bow", new(0, 0.45f));
        bow.EvolvedParts = parts;
        bow.Bowstring = AddLine(parts, "String", width: 0.05f, order: 8, "#BFFFF0");
        LineRenderer limbs = AddLine(parts, "Limbs", width: 0.16f, order: 7, "#5BFFE0");
        limbs.Texture = Sprite.Load("effects/beam-wide");
        // An arc from tip to tip.
        for (int i = -10; i <= 10; i++)
            limbs.Points.Add(new Vector2(bow.BowTip.X * i / 10, bow.BowTip.Y + 0.45f * (1 - i * i / 100f)));
        bow.Arrow = AddArrowGun(parts);
        // EvolveLineWidths uses OwnerShip as an index into the evolve stages, and the stage found
        // there as an index into the factors. At stage 2, for example, both lines get 1.5. Every
        // stage that can occur needs an entry.
        EvolveLineWidths widths = parts.Add<EvolveLineWidths>();
        widths.OwnerShip = 4;
        widths.Lines = [limbs, bow.Bowstring];
        widths.WidthFactorsByStage = [1, 1, 1.5f, 2.1f];
        // Hidden until the weapon is deployed. The widths are looked up in OnEnable, so activating
        // the parts applies the current stage.
        parts.SetActive(false);
        return bow;
    }

    /// <summary>
    /// Start and end share one width and one colour, so the line is uniform along its length.
    /// </summary>
    static LineRenderer AddLine(GameObject parent, string name, float width, int order, string color)
    {
        LineRenderer line = ShipLooks.AddChild(parent, name).Add<LineRenderer>();
        line.StartWidth = line.EndWidth = width;
        line.StartColor = line.EndColor = Color.FromHex(color);
        line.Additive = true;
        line.SortingLayer = "Player";
        line.Order = order;
        return line;
    }

    static PlayerPatternGun AddArrowGun(GameObject parent)
    {
        LinearShot shot = ShipLooks.AddChild(parent, "Arrow").Add<LinearShot>();
        shot.BulletTemplate = "Ship4Arrow";
        shot.BulletCount = 1;
        shot.BulletSpeed = 17;
        shot.ShotSound = "shot-blade";
        // The gun sits on the same object as its shot pattern, and ShotPattern links the two.
        PlayerPatternGun gun = shot.GameObject.Add<PlayerPatternGun>();
        gun.ShotPattern = shot;
        gun.DamagePerPowerLevel = 6;
        return gun;
    }

    static Ship8EvolveBlades AddRotatingBlades(GameObject root, int skin)
    {
        Ship8EvolveBlades weapon = root.Add<Ship8EvolveBlades>();
        weapon.EvolvedParts = ShipLooks.AddChild(root, "Blades");
        weapon.Blades = new Transform[BladeCount];
        weapon.Lasers = new ThinLaser[BladeCount];
        for (int i = 0; i < BladeCount; i++)
        {
            float rotation = 360f * i / BladeCount;
            // For i = 1 the rotation is 90, so the blade lies in direction 180 at distance 0.75.
            // Opposite blades are therefore 1.5 apart.
            Vector2 position = Angles.ToDirection(90 + rotation) * BladeDistance;
            GameObject blade = ShipLooks.AddChild(weapon.EvolvedParts, "Blade", position);
            blade.Transform.LocalRotation = rotation;
            ShipLooks.AddSprite(blade, "Look", "ships/evolve-blade", order: 6, palette: ShipLooks.GetPalette(skin));
            weapon.Blades[i] = blade.Transform;
            // The laser component goes on the beam's object, which is the one that AddWeapon
            // passes to the skin.
            weapon.Lasers[i] = BeamLooks
                .AddSmallBeam(blade, new(0, 0.3f), LaserReach, ShotColor.Teal, skin)
                .GameObject.Add<ThinLaser>();
        }
        weapon.EvolvedParts.SetActive(false);
        return weapon;
    }
}
