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

    public static void Add(GameObject root, PlayerController controller, Player player)
    {
        (controller.posFireLeft, controller.posFireRight) = Pair(root, "SideGun", new(0.36f, 0.2f));
        (controller.posRocket11_left, controller.posRocket11_right) = Pair(root, "RocketGun", new(0.55f, -0.1f));
        (controller.posFireLeft13, controller.posFireRight13) = Pair(root, "HeavyGun", new(0.2f, 0.55f));
        (player.evolve7_gun2L, player.evolve7_gun2R) = Pair(root, "IceGun", new(0.5f, 0.3f));
        controller.evolve7_bullOri = root.Transform;
        (Transform nearLeft, Transform nearRight) = Pair(root, "Drone", new(0.95f, -0.15f));
        (Transform farLeft, Transform farRight) = Pair(root, "OuterDrone", new(1.5f, -0.45f));
        player.minishipTargetLeft = [nearLeft, farLeft];
        player.minishipTargetRight = [nearRight, farRight];
        controller.ship6skin4_skarvelShot = ExtraGunLooks.Razors(root);
        player.ship10Controller = AddGuard(player.playerType[9]);
        AddFireballCharge(root, controller);
        player.fxBurningWing = "BurningWing";
    }

    static (Transform Left, Transform Right) Pair(GameObject root, string name, Vector2 rightPosition) =>
        (
            ShipLooks.Child(root, name + "Left", rightPosition with { X = -rightPosition.X }).Transform,
            ShipLooks.Child(root, name + "Right", rightPosition).Transform
        );

    static Ship10Controller AddGuard(GameObject ship)
    {
        Ship10Controller controller = ship.Add<Ship10Controller>();
        (controller.posStartLeft, controller.posStartRight) = Pair(ship, "Laser", Wing10);
        (controller.posEndLeft, controller.posEndRight) = Pair(ship, "LaserAim", Wing10 + Vector2.UnitY);
        controller.fxSecondLife = ShipLooks.Child(ship, "SecondLife");
        ImpactTemplates.Particles(controller.fxSecondLife, "EvolveBurst", playNow: true);
        controller.fxSecondLife.SetActive(false);
        controller.skillShip10 = ShipLooks.Child(ship, "Guard");
        controller.skillShip10.SetActive(false);
        controller.skillShip10.Add<GuardRing>().radius = GuardRadius;
        controller.ballShip10 =
        [
            .. Enumerable.Range(0, GuardBalls).Select(i => GuardBall(controller.skillShip10, isEvolve: i == 0)),
        ];
        return controller;
    }

    static GameObject GuardBall(GameObject ring, bool isEvolve)
    {
        GameObject ball = ShipLooks.Child(ring, "Ball");
        ball.Tag = "protect10";
        ball.Layer = Layers.PlayerBullet;
        ball.Add<CircleCollider>().Radius = 0.16f;
        ball.Add<BallProtectShip10>().isEvolve = isEvolve;
        SpriteRenderer renderer = ball.Add<SpriteRenderer>();
        renderer.SortingLayer = "PlayerBullets";
        renderer.Additive = true;
        return ball;
    }

    static void AddFireballCharge(GameObject root, PlayerController controller)
    {
        controller.prepareShieldEffect = ShipLooks.Effect(root, "FireballCharge", "Ship/FireballCharge", Vector2.Zero);
        GameObject shield = ShipLooks.Child(root, "FireballShield");
        shield.Tag = "shield";
        shield.Layer = Layers.PlayerBullet;
        controller.shieldCollider = shield.Add<CircleCollider>();
        controller.shieldCollider.Radius = 0.8f;
        controller.shieldCollider.Enabled = false;
    }
}
