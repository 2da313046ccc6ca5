/*
 * Builds the attacks of drones in two ways. Register stores builders for objects that appear on
 * their own: bombs, explosions, the diving drone and the wings. AddBeams instead fills the
 * "Weapon" object of one drone and hands the parts to its weapon; DroneLooks.ApplySkin calls it
 * whenever it applies a skin. Beams and lightning start inactive, so they stay unseen until
 * something switches them on.
 */
namespace Vantorix.Game;

/// <summary>Builds what the drones attack with: beams, lightning, bombs, a diving drone and a pair of wings.</summary>
static class DroneWeaponTemplates
{
    /// <summary>Drawn above the drones, together with the ship's bullets.</summary>
    const string BulletLayer = "PlayerBullets";

    public static void Register()
    {
        Templates.Register(DroneBomb.Template, BuildBomb);
        Templates.Register(DroneBombExplosion.Template, BuildExplosion);
        Templates.Register(DivingDrone.Template, BuildDivingDrone);
        Templates.Register(DroneWings.Template, BuildWings);
    }

    /// <summary>Adds the beams or the lightning of a drone, in the colours of its skin. Most have neither.</summary>
    public static void AddBeams(DroneWeapon weapon, GameObject parent, int skin, Color light)
    {
        // The type of the weapon decides, and other types pass through with nothing added. The
        // arrays are replaced as a whole, so after a change of skin the weapon no longer refers to
        // the destroyed beams.
        switch (weapon)
        {
            case LaserDroneWeapon laser:
                laser.Beams = [AddLaser(parent, skin), AddLaser(parent, skin)];
                break;
            case ThunderDroneWeapon thunder:
                thunder.Lightning = [AddThunder(parent, light), AddThunder(parent, light), AddThunder(parent, light)];
                break;
            case SelfDestructorDroneWeapon selfDestructor:
                AddSweepingBeam(selfDestructor, parent, skin);
                break;
        }
    }

    static ShipBeam AddLaser(GameObject parent, int skin)
    {
        Vector2 muzzle = new(0, 0.25f);
        ShipBeam beam = BeamLooks.AddSmallBeam(parent, muzzle, reach: 12.8f, ShotColor.Indigo, skin);
        beam.GameObject.SetActive(false);
        return beam;
    }

    static void AddSweepingBeam(SelfDestructorDroneWeapon weapon, GameObject parent, int skin)
    {
        const float Length = 12;
        const float Width = 0.3f;
        const float SideBeamX = 0.16f;
        GameObject area = ShipLooks.AddChild(parent, "Sweep", new Vector2(0, 0.2f));
        area.Tag = ContactTags.DroneBeam;
        area.Layer = CollisionLayers.PlayerBullet;
        BoxCollider shape = area.Add<BoxCollider>();
        // The offset is the centre of the box. Half the length, 6, makes it reach from 0 to 12
        // ahead of the area, just like the beams.
        shape.Offset = new Vector2(0, Length / 2);
        shape.Size = new Vector2(Width, Length);
        weapon.Beam = area.Add<DroneSweepingBeam>();
        // The side beams are centred at 0.16, just outside the box, which ends at 0.15 on each
        // side. Change both widths together, or the look and the hits drift apart.
        weapon.BeamLooks = [AddBeamLook(0), AddBeamLook(-SideBeamX), AddBeamLook(SideBeamX)];
        area.SetActive(false);
        // Hangs on the parent and not on the area, so it can play while the beam is switched off.
        weapon.LastFlightTrail = ShipLooks.AddEffect(parent, "Trail", "Drones/LastFlight", Vector2.Zero);

        ShipBeam AddBeamLook(float x)
        {
            ShipBeam beam = BeamLooks.AddSmallBeam(area, new Vector2(x, 0), Length, ShotColor.Violet, skin);
            beam.CanPierce = true;
            return beam;
        }
    }

    static ThunderEffect AddThunder(GameObject parent, Color light)
    {
        GameObject effect = ShipLooks.AddChild(parent, "Thunder");
        // Switched off before the component is added, so that the effect does not become active
        // while its lines and spots are still missing.
        effect.SetActive(false);
        ThunderEffect thunder = effect.Add<ThunderEffect>();
        // Goes 70% of the way to white: a red value of 140 out of 255 becomes about 220. The core
        // thus looks hotter than the halo but keeps a tint of the skin.
        Color core = Color.Lerp(light, Color.White, 0.7f);
        thunder.Halo = AddLine(effect, order: 30, width: 0.7f, light.WithAlpha(0.55f));
        thunder.Core = AddLine(effect, order: 32, width: 0.24f, core);
        thunder.SideBolt = AddLine(effect, order: 31, width: 0.12f, core.WithAlpha(0.7f));
        thunder.Source = AddSpot(effect, light);
        thunder.Impact = AddSpot(effect, light);
        return thunder;
    }

    static LineRenderer AddLine(GameObject parent, int order, float width, Color color)
    {
        LineRenderer line = ShipLooks.AddChild(parent, "Line").Add<LineRenderer>();
        // The points are positions in the world, so the bolt does not move along with the drone.
        // Whoever sets them must not pass local positions.
        line.WorldSpace = true;
        line.Additive = true;
        line.SortingLayer = BulletLayer;
        line.Order = order;
        line.Texture = Sprite.Load("effects/beam-wide");
        line.StartWidth = line.EndWidth = width;
        line.StartColor = line.EndColor = color;
        return line;
    }

    static SpriteRenderer AddSpot(GameObject parent, Color light)
    {
        SpriteRenderer spot = ShipLooks.AddSprite(parent, "Spot", "effects/glow", order: 33, additive: true);
        spot.SortingLayer = BulletLayer;
        spot.Color = Color.Lerp(light, Color.White, 0.4f);
        return spot;
    }

    static void BuildBomb(GameObject root)
    {
        DroneBomb bomb = root.Add<DroneBomb>();
        bomb.BombSprite = ShipLooks.AddSprite(root, "Bomb", "drones/bomb", order: 0);
        bomb.Lamp = ShipLooks.AddSprite(root, "Lamp", "effects/glow", order: 1, additive: true);
        bomb.Lamp.Color = Color.FromHex("#7DE8FF");
        // Both need the same layer, as only then do their orders, 0 and 1, put the lamp on top of
        // the bomb.
        bomb.BombSprite.SortingLayer = bomb.Lamp.SortingLayer = BulletLayer;
        root.Add<Rotator>().Speed = 140;
    }

    static void BuildExplosion(GameObject root)
    {
        const float Radius = 1.5f;
        DroneBombExplosion explosion = root.Add<DroneBombExplosion>();
        explosion.Shape = TemplateParts.AddCircle(
            root,
            Radius,
            ContactTags.DroneBombExplosion,
            CollisionLayers.PlayerBullet
        );
        EffectParts.AddParticles(root, "Drones/BombBlast", playNow: true);
    }

    static void BuildDivingDrone(GameObject root)
    {
        const float Radius = 0.42f;
        TemplateParts.AddCircle(root, Radius, ContactTags.DivingDrone, CollisionLayers.PlayerBullet);
        DivingDrone divingDrone = root.Add<DivingDrone>();
        // The picture is fixed to drone 10, which is DroneKind.Striker, and no skin is applied
        // here.
        divingDrone.Picture = ShipLooks.AddSprite(root, "Drone", "drones/drone-10", order: 4);
        divingDrone.Trail = root.Add<TrailRenderer>();
        divingDrone.Trail.Seconds = 0.35f;
        divingDrone.Trail.StartWidth = 0.5f;
        divingDrone.Trail.Additive = true;
        divingDrone.Trail.SortingLayer = BulletLayer;
        EffectParts.AddParticles(root, "Drones/Dive", playNow: true, BulletLayer);
    }

    static void BuildWings(GameObject root)
    {
        // The root takes the shield name that EnemyBullet defines, and the tag of the ship's
        // shield, instead of the template's name.
        root.Name = EnemyBullet.SmallShieldName;
        root.Tag = ContactTags.ShipShield;
        root.Layer = CollisionLayers.PlayerBullet;
        DroneWings wings = root.Add<DroneWings>();
        wings.Box = root.Add<BoxCollider>();
        // The box keeps this size while the wings unfold, because DroneWings scales only the
        // pictures. It disables the box as soon as the wings start to close.
        wings.Box.Size = new Vector2(2.4f, 0.4f);
        wings.Light = ShipLooks.AddSprite(root, "Light", "effects/glow", order: -3, additive: true);
        wings.LeftWing = ShipLooks.AddSprite(root, "LeftWing", "drones/guard-wing", order: 0);
        // Both sides load the same picture. DroneWings mirrors the left one with a negative
        // horizontal scale.
        wings.RightWing = ShipLooks.AddSprite(root, "RightWing", "drones/guard-wing", order: 0);
    }
}
