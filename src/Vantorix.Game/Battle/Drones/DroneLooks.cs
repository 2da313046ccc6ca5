/*
 * Registers a template for each drone number, from which DroneManager creates the drones of a
 * battle. A template holds the parts that do not depend on the skin. ApplySkin then colours them
 * and rebuilds the child "Weapon", so a drone has no beams before the first call, and a later call
 * can change the skin.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Builds the drones, and gives them the colours of their skin. <see cref="DroneWeaponTemplates"/> builds what they
/// attack with.
/// </summary>
static class DroneLooks
{
    public static Color GetLightColor(int drone, int skin) =>
        ShipLooks.GetGlowColor(DroneKind.Of(drone).LightColor, skin);

    public static void Register()
    {
        for (int kind = 1; kind <= GameNumbers.DroneCount; kind++)
            RegisterDrone(kind);
        DroneWeaponTemplates.Register();
    }

    /// <summary>
    /// The number is a parameter, so each builder keeps its own. A lambda in the loop of Register
    /// would share the loop's variable with the others.
    /// </summary>
    static void RegisterDrone(int kind) => Templates.Register("Drone" + kind, root => BuildDrone(root, kind));

    static void BuildDrone(GameObject root, int kind)
    {
        DroneController drone = root.Add<DroneController>();
        drone.SetKind(kind);
        DroneLook look = root.Add<DroneLook>();
        drone.Look = look;
        // Halo, flame and hull hang on this child, which DroneLook moves, leans and hides. The
        // time bar and the effects hang on the root, so the ring still plays while the drone is
        // hidden.
        look.Body = ShipLooks.AddChild(root, "Body").Transform;
        look.Halo = ShipLooks.AddSprite(look.Body.GameObject, "Halo", "effects/glow", order: -32, additive: true);
        SpriteRenderer flame = ShipLooks.AddSprite(
            look.Body.GameObject,
            "Flame",
            "ships/flame",
            order: -31,
            additive: true
        );
        flame.Transform.LocalPosition = new Vector2(0, drone.Kind.EngineY);
        flame.GameObject.Add<EngineFlame>().Size = 0.32f;
        look.Hull = ShipLooks.AddSprite(look.Body.GameObject, "Hull", $"drones/drone-{kind:00}", order: -30);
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
        // Inactive until AddBeams has filled it, so that no beam runs half built.
        GameObject weapon = new("Weapon", active: false, drone.Transform);
        DroneWeaponTemplates.AddBeams(drone.Weapon, weapon, skin, light);
        weapon.SetActive(true);
    }
}
