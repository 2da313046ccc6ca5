using System.Numerics;

namespace Vantorix.Game;

/// <summary>Builds the drones of evolved ships: a hovering base with rotating guns.</summary>
static class EvolveDroneLooks
{
    public static void Register()
    {
        Templates.Register(
            "Evolve3Drone",
            static thing => AddParts(thing.Add<MGEvolve3Drone>(), "drones/drone-10", "drones/drone-02", "#7DFFE6")
        );
        Templates.Register(
            "Evolve11IceDrone",
            static thing =>
            {
                DroneShip11 drone = thing.Add<DroneShip11>();
                drone.typeDrone = DroneShip11.Ice;
                drone.moveXmax = 3;
                AddParts(drone, "drones/drone-03", "drones/drone-01", "#8FE8FF");
            }
        );
        Templates.Register(
            "Evolve11FireDrone",
            static thing =>
            {
                DroneShip11 drone = thing.Add<DroneShip11>();
                drone.typeDrone = DroneShip11.Fire;
                drone.moveXmax = 3;
                AddParts(drone, "drones/drone-03", "drones/drone-07", "#FFB46A");
            }
        );
    }

    static void AddParts(EvolveDrone drone, string foot, string guns, string light)
    {
        GameObject thing = drone.GameObject;
        SpriteRenderer halo = ShipLooks.Picture(thing, "Halo", "effects/glow", 2, additive: true);
        halo.Color = Color.Hex(light).WithAlpha(0.55f);
        halo.Transform.LocalScale = new Vector2(1.5f);
        SpriteRenderer ring = ShipLooks.Picture(thing, "Base", foot, 3);
        ring.Transform.LocalScale = new Vector2(1.5f);
        SpriteRenderer turret = ShipLooks.Picture(thing, "Guns", guns, 5);
        turret.Transform.LocalScale = new Vector2(1.25f);
        drone.skinParts = [ring, turret];
        drone.tGuns = turret.Transform;
        drone.mainGunShotOri = ShipLooks.Child(turret.GameObject, "Muzzle", new(0, 0.3f)).Transform;
        drone.subShotOri =
        [
            ShipLooks.Child(turret.GameObject, "Left", new(-0.16f, 0.2f)).Transform,
            ShipLooks.Child(turret.GameObject, "Right", new(0.16f, 0.2f)).Transform,
        ];
        drone.fxMainMuzzle = ShipLooks.Effect(drone.mainGunShotOri.GameObject, "Flash", "ShipMuzzle", Vector2.Zero);
        drone.asMainShot = "shot-plasma";
    }
}
