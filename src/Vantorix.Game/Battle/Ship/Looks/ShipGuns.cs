using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Adds the points on and beside the ship that weapons fire from, and the equipment of individual ships.
/// </summary>
static class ShipGuns
{
    const int GuardBalls = 5;
    const float GuardRadius = 0.95f;

    /// <summary>Position of the laser on ship 10's right wing.</summary>
    public static readonly Vector2 Wing10 = new(0.42f, 0.25f);

    public static void Add(GameObject thing, PlayerController controller, Player state)
    {
        (controller.posFireLeft, controller.posFireRight) = Pair(thing, "SideGun", new(0.36f, 0.2f));
        (controller.posRocket11_left, controller.posRocket11_right) = Pair(thing, "RocketGun", new(0.55f, -0.1f));
        (controller.posFireLeft13, controller.posFireRight13) = Pair(thing, "HeavyGun", new(0.2f, 0.55f));
        (state.evolve7_gun2L, state.evolve7_gun2R) = Pair(thing, "IceGun", new(0.5f, 0.3f));
        controller.evolve7_bullOri = thing.Transform;
        (Transform nearLeft, Transform nearRight) = Pair(thing, "Drone", new(0.95f, -0.15f));
        (Transform farLeft, Transform farRight) = Pair(thing, "OuterDrone", new(1.5f, -0.45f));
        state.minishipTargetLeft = [nearLeft, farLeft];
        state.minishipTargetRight = [nearRight, farRight];
        controller.ship6skin4_skarvelShot = ExtraGunLooks.Razors(thing);
        state.ship10Controller = AddGuard(state.playerType[9]);
        AddFireballCharge(thing, controller);
        state.fxBurningWing = "BurningWing";
    }

    static (Transform Left, Transform Right) Pair(GameObject thing, string name, Vector2 right) =>
        (
            ShipLooks.Child(thing, name + "Left", right with { X = -right.X }).Transform,
            ShipLooks.Child(thing, name + "Right", right).Transform
        );

    static Ship10Controller AddGuard(GameObject ship)
    {
        Ship10Controller rig = ship.Add<Ship10Controller>();
        (rig.posStartLeft, rig.posStartRight) = Pair(ship, "Laser", Wing10);
        (rig.posEndLeft, rig.posEndRight) = Pair(ship, "LaserAim", Wing10 + Vector2.UnitY);
        rig.fxSecondLife = ShipLooks.Child(ship, "SecondLife");
        ImpactTemplates.Particles(rig.fxSecondLife, "EvolveBurst", playNow: true);
        rig.fxSecondLife.SetActive(false);
        rig.skillShip10 = ShipLooks.Child(ship, "Guard");
        rig.skillShip10.SetActive(false);
        rig.skillShip10.Add<GuardRing>().radius = GuardRadius;
        rig.ballShip10 = [.. Enumerable.Range(0, GuardBalls).Select(i => GuardBall(rig.skillShip10, isEvolve: i == 0))];
        return rig;
    }

    static GameObject GuardBall(GameObject ring, bool isEvolve)
    {
        GameObject ball = ShipLooks.Child(ring, "Ball");
        ball.Tag = "protect10";
        ball.Layer = Layers.PlayerBullet;
        ball.Add<CircleCollider>().Radius = 0.16f;
        ball.Add<BallProtectShip10>().isEvolve = isEvolve;
        SpriteRenderer picture = ball.Add<SpriteRenderer>();
        picture.SortingLayer = "PlayerBullets";
        picture.Additive = true;
        return ball;
    }

    static void AddFireballCharge(GameObject thing, PlayerController controller)
    {
        controller.prepareShieldEffect = ShipLooks.Effect(thing, "FireballCharge", "Ship/FireballCharge", Vector2.Zero);
        GameObject shield = ShipLooks.Child(thing, "FireballShield");
        shield.Tag = "shield";
        shield.Layer = Layers.PlayerBullet;
        controller.shieldCollider = shield.Add<CircleCollider>();
        controller.shieldCollider.Radius = 0.8f;
        controller.shieldCollider.Enabled = false;
    }
}
