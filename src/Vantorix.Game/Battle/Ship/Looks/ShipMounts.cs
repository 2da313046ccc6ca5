/*
 * Builds child objects on the player's ship and hands their transforms, colliders and effects to
 * the weapon and player objects that use them. AddMounts is the only entry point and runs the
 * other methods, which keep no state between calls. Most mounts hang from the root, but ship 10's
 * guard hangs from that ship's own body. The weapons and the bodies must therefore exist before
 * the call.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Adds what the weapons need apart from the hull: the points from which they fire, the places for drones, and the
/// equipment that only one ship has, such as the guard of ship 10.
/// </summary>
static class ShipMounts
{
    const int GuardBallCount = 5;
    /// <summary>
    /// Handed to the GuardRing component; the balls themselves get no position here.
    /// </summary>
    const float GuardRadius = 0.95f;

    /// <summary>Position of the laser on ship 10's right wing.</summary>
    public static readonly Vector2 Ship10LaserPosition = new(0.42f, 0.25f);

    /// <summary>
    /// Left and right mounts come from AddPair, so each call gives only the right-hand position,
    /// relative to the parent.
    /// </summary>
    public static void AddMounts(GameObject root, PlayerController controller, PlayerShip player)
    {
        ShipWeapons weapons = controller.Weapons;
        Ship5Weapon ship5 = weapons.Get<Ship5Weapon>();
        (ship5.LeftSideGun, ship5.RightSideGun) = AddPair(root, "SideGun", new(0.36f, 0.2f));
        weapons.Get<Ship6Weapon>().RazorGun = ExtraGunLooks.AddRazors(root);
        Ship7Weapon ship7 = weapons.Get<Ship7Weapon>();
        (ship7.LeftFreezingGun, ship7.RightFreezingGun) = AddPair(root, "IceGun", new(0.5f, 0.3f));
        // This shot starts from the root itself, so it needs no child object.
        ship7.FreezingShotMuzzle = root.Transform;
        AddFireballCharge(root, weapons.Get<Ship9Weapon>().Fireballs);
        player.Ship10Guard = AddGuard(player.Bodies.All[10]);
        Ship11Weapon ship11 = weapons.Get<Ship11Weapon>();
        (ship11.LeftRocketMuzzle, ship11.RightRocketMuzzle) = AddPair(root, "RocketGun", new(0.55f, -0.1f));
        Ship13Weapon ship13 = weapons.Get<Ship13Weapon>();
        (ship13.LeftMuzzle, ship13.RightMuzzle) = AddPair(root, "HeavyGun", new(0.2f, 0.55f));
        AddDronePlaces(root, player);
    }

    static void AddDronePlaces(GameObject root, PlayerShip player)
    {
        (Transform nearLeft, Transform nearRight) = AddPair(root, "Drone", new(0.95f, -0.15f));
        (Transform farLeft, Transform farRight) = AddPair(root, "OuterDrone", new(1.5f, -0.45f));
        // Both lists run from near to far, so the same index in each gives a mirrored pair.
        player.LeftDronePlaces = [nearLeft, farLeft];
        player.RightDronePlaces = [nearRight, farRight];
    }

    /// <summary>
    /// Mirrors the given position across the vertical axis: (0.36, 0.2) puts the left child at
    /// (-0.36, 0.2). The tuple is left first, and callers must assign it in that order or the sides
    /// swap.
    /// </summary>
    static (Transform Left, Transform Right) AddPair(GameObject root, string name, Vector2 rightPosition) =>
        (
            ShipLooks.AddChild(root, name + "Left", rightPosition with { X = -rightPosition.X }).Transform,
            ShipLooks.AddChild(root, name + "Right", rightPosition).Transform
        );

    /// <summary>
    /// Adds ship 10's guard: a ring of balls that ram enemies. It also holds the points where the wing lasers start.
    /// </summary>
    static Ship10Guard AddGuard(GameObject ship)
    {
        // Each laser's end lies one unit above its start, so the right one runs from (0.42, 0.25)
        // to (0.42, 1.25).
        Ship10Guard guard = ship.Add<Ship10Guard>();
        (guard.LeftLaserStart, guard.RightLaserStart) = AddPair(ship, "Laser", Ship10LaserPosition);
        (guard.LeftLaserEnd, guard.RightLaserEnd) = AddPair(ship, "LaserAim", Ship10LaserPosition + Vector2.UnitY);
        guard.SecondLifeEffect = PlayerShipTemplate.AddHiddenEffect(ship, "SecondLife", "EvolveBurst");
        guard.BallRing = ShipLooks.AddChild(ship, "Guard");
        // The balls are children of the ring, so switching this one object hides or shows them
        // together. The guard is returned with it off.
        guard.BallRing.SetActive(false);
        guard.BallRing.Add<GuardRing>().Radius = GuardRadius;
        guard.Balls = new GameObject[GuardBallCount];
        // Only the ball at index 0 gets the flag to always throw pulses.
        for (int i = 0; i < GuardBallCount; i++)
            guard.Balls[i] = AddGuardBall(guard.BallRing, alwaysThrowsPulses: i == 0);
        return guard;
    }

    static GameObject AddGuardBall(GameObject ring, bool alwaysThrowsPulses)
    {
        GameObject ball = ShipLooks.AddChild(ring, "Ball");
        // The shield of ship 9 shares the collision layer set below, so the tag is what tells the
        // two apart.
        ball.Tag = ContactTags.GuardBall;
        ball.Layer = CollisionLayers.PlayerBullet;
        ball.Add<CircleCollider>().Radius = 0.16f;
        ball.Add<Ship10GuardBall>().ShouldAlwaysThrowPulses = alwaysThrowsPulses;
        SpriteRenderer renderer = ball.Add<SpriteRenderer>();
        renderer.SortingLayer = "PlayerBullets";
        renderer.Additive = true;
        return ball;
    }

    /// <summary>Adds what protects ship 9 while it charges a fireball.</summary>
    static void AddFireballCharge(GameObject root, Ship9Fireballs fireballs)
    {
        fireballs.ChargeEffect = ShipLooks.AddEffect(root, "FireballCharge", "Ship/FireballCharge", Vector2.Zero);
        GameObject shield = ShipLooks.AddChild(root, "FireballShield");
        shield.Tag = ContactTags.ShipShield;
        shield.Layer = CollisionLayers.PlayerBullet;
        fireballs.ChargeCollider = shield.Add<CircleCollider>();
        fireballs.ChargeCollider.Radius = 0.8f;
        // The shield object stays active and only its collider starts disabled, so charging has to
        // switch it through ChargeCollider.
        fireballs.ChargeCollider.Enabled = false;
    }
}
