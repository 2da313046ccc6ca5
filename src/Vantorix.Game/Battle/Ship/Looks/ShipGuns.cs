/*
 * Creates empty child objects as firing points and stores their transforms in the fields of the
 * controller and the player, which must both exist beforehand. Add is the entry point, and AddPair
 * supplies it with mirrored left and right points. Most points hang on the root, but AddGuard
 * works on ship 10's own object and returns the controller that holds its lasers and guard balls.
 * The guard, the second-life effect and the fireball shield are built switched off.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Adds the points on and beside the ship that weapons fire from, and the equipment of individual ships.
/// </summary>
static class ShipGuns
{
    const int GuardBallCount = 5;
    /// <summary>
    /// Passed to GuardRing. The balls themselves are created at the centre of the ring.
    /// </summary>
    const float GuardRadius = 0.95f;

    /// <summary>Position of the laser on ship 10's right wing.</summary>
    public static readonly Vector2 LaserPosition10 = new(0.42f, 0.25f);

    /// <summary>
    /// The entry for ship 10 in player.playerType must already be filled, since AddGuard adds
    /// components to it.
    /// </summary>
    public static void Add(GameObject root, PlayerController controller, Player player)
    {
        (controller.posFireLeft, controller.posFireRight) = AddPair(root, "SideGun", new(0.36f, 0.2f));
        (controller.posRocket11_left, controller.posRocket11_right) = AddPair(root, "RocketGun", new(0.55f, -0.1f));
        (controller.posFireLeft13, controller.posFireRight13) = AddPair(root, "HeavyGun", new(0.2f, 0.55f));
        (player.evolve7_gun2L, player.evolve7_gun2R) = AddPair(root, "IceGun", new(0.5f, 0.3f));
        // Uses the ship's root itself, not a child point.
        controller.evolve7_bullOri = root.Transform;
        (Transform nearLeft, Transform nearRight) = AddPair(root, "Drone", new(0.95f, -0.15f));
        (Transform farLeft, Transform farRight) = AddPair(root, "OuterDrone", new(1.5f, -0.45f));
        // The nearer drone comes first in both arrays, so equal indexes are mirror images.
        player.minishipTargetLeft = [nearLeft, farLeft];
        player.minishipTargetRight = [nearRight, farRight];
        controller.ship6skin4_skarvelShot = ExtraGunLooks.AddRazors(root);
        player.ship10Controller = AddGuard(player.playerType[ShipIndex.Ship10]);
        AddFireballCharge(root, controller);
        player.fxBurningWing = "BurningWing";
    }

    /// <summary>
    /// Takes the right position and negates only X: (0.36, 0.2) gives a left point at (-0.36, 0.2).
    /// </summary>
    static (Transform Left, Transform Right) AddPair(GameObject root, string name, Vector2 rightPosition) =>
        (
            ShipLooks.AddChild(root, name + "Left", rightPosition with { X = -rightPosition.X }).Transform,
            ShipLooks.AddChild(root, name + "Right", rightPosition).Transform
        );

    static Ship10Controller AddGuard(GameObject ship)
    {
        Ship10Controller controller = ship.Add<Ship10Controller>();
        (controller.posStartLeft, controller.posStartRight) = AddPair(ship, "Laser", LaserPosition10);
        (controller.posEndLeft, controller.posEndRight) = AddPair(ship, "LaserAim", LaserPosition10 + Vector2.UnitY);
        controller.fxSecondLife = ShipLooks.AddChild(ship, "SecondLife");
        ImpactTemplates.AddParticles(controller.fxSecondLife, "EvolveBurst", playNow: true);
        // Keeps the burst hidden until the object is activated, although its particles are set to
        // play at once.
        controller.fxSecondLife.SetActive(false);
        controller.skillShip10 = ShipLooks.AddChild(ship, "Guard");
        controller.skillShip10.SetActive(false);
        controller.skillShip10.Add<GuardRing>().radius = GuardRadius;
        // Only the first of the five balls is marked as the evolve one. As children of the
        // inactive ring, they appear and vanish with it.
        controller.ballShip10 =
        [
            .. Enumerable.Range(0, GuardBallCount).Select(i => AddGuardBall(controller.skillShip10, isEvolve: i == 0)),
        ];
        return controller;
    }

    static GameObject AddGuardBall(GameObject ring, bool isEvolve)
    {
        GameObject ball = ShipLooks.AddChild(ring, "Ball");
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
        controller.prepareShieldEffect = ShipLooks.AddEffect(
            root,
            "FireballCharge",
            "Ship/FireballCharge",
            Vector2.Zero
        );
        GameObject shield = ShipLooks.AddChild(root, "FireballShield");
        shield.Tag = "shield";
        shield.Layer = Layers.PlayerBullet;
        controller.shieldCollider = shield.Add<CircleCollider>();
        controller.shieldCollider.Radius = 0.8f;
        // Only the collider is off. The shield object stays active, so enabling the collider is
        // enough to raise it.
        controller.shieldCollider.Enabled = false;
    }
}
