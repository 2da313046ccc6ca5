/*
 * Registers three drone templates by name. Each callback first adds the drone component to the
 * root and then passes it to AddParts, which hangs sprites and muzzles below that root and stores
 * them in the component's fields. The two drones of ship 11 differ only in element, gun sprite and
 * glow colour, so they share BuildShip11Drone.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the drones that accompany ships 3 and 11 while they are evolved. Each has a hovering base and guns that turn,
/// for which the pictures of ordinary drones are used.
/// </summary>
static class EvolveDroneLooks
{
    public static void Register()
    {
        Templates.Register(
            "Ship3Drone",
            static root => AddParts(root.Add<Ship3Drone>(), "drones/drone-10", "drones/drone-02", "#7DFFE6")
        );
        Templates.Register(
            "Ship11IceDrone",
            static root => BuildShip11Drone(root, ElementType.Ice, "drones/drone-01", "#8FE8FF")
        );
        Templates.Register(
            "Ship11FireDrone",
            static root => BuildShip11Drone(root, ElementType.Fire, "drones/drone-07", "#FFB46A")
        );
    }

    static void BuildShip11Drone(GameObject root, ElementType element, string gunSprite, string glowColor)
    {
        Ship11Drone drone = root.Add<Ship11Drone>();
        drone.Element = element;
        drone.MaxOffsetX = 3;
        AddParts(drone, "drones/drone-03", gunSprite, glowColor);
    }

    static void AddParts(EvolveDrone drone, string baseSprite, string gunSprite, string glowColor)
    {
        GameObject root = drone.GameObject;
        // The sort orders stack the drone: the halo at 2 lies behind the base at 3, and the guns
        // at 5 are in front of both.
        SpriteRenderer halo = ShipLooks.AddSprite(root, "Halo", "effects/glow", order: 2, additive: true);
        halo.Color = Color.FromHex(glowColor).WithAlpha(0.55f);
        halo.Transform.LocalScale = new Vector2(1.5f);
        SpriteRenderer baseRenderer = ShipLooks.AddSprite(root, "Base", baseSprite, order: 3);
        baseRenderer.Transform.LocalScale = new Vector2(1.5f);
        SpriteRenderer gunRenderer = ShipLooks.AddSprite(root, "Guns", gunSprite, order: 5);
        gunRenderer.Transform.LocalScale = new Vector2(1.25f);
        // The halo is left out here, so only the base and the guns count as skin parts.
        drone.SkinParts = [baseRenderer, gunRenderer];
        drone.Guns = gunRenderer.Transform;
        // The muzzles are children of the gun sprite, not of the root, so they follow when the
        // transform in Guns turns.
        drone.MainGunMuzzle = ShipLooks.AddChild(gunRenderer.GameObject, "Muzzle", new(0, 0.3f)).Transform;
        drone.SideGunMuzzles =
        [
            ShipLooks.AddChild(gunRenderer.GameObject, "Left", new(-0.16f, 0.2f)).Transform,
            ShipLooks.AddChild(gunRenderer.GameObject, "Right", new(0.16f, 0.2f)).Transform,
        ];
        drone.MainMuzzleEffect = ShipLooks.AddEffect(
            drone.MainGunMuzzle.GameObject,
            "Flash",
            "Ship/Muzzle",
            Vector2.Zero
        );
        drone.MainShotSound = "shot-plasma";
    }
}
