/*
 * Moves in two phases: a tween carries the projectile up, then Update chases the drone that
 * launched it. Initialise supplies the damage, the drone and a fallback position, and FlyUp starts
 * the tween, whose completion sets isReturning. On arrival the drone's look is shown again and the
 * projectile goes back to the pool.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Drone 10 as a projectile: it flies up through the enemies and returns to its place. Nothing stops it.
/// </summary>
public sealed class DivingDrone : Component
{
    public const string Template = "DivingDrone";

    const float RiseSeconds = 1;
    const float ReturnSpeed = 10;

    /// <summary>Degrees per second.</summary>
    const float SpinSpeed = 900;

    public SpriteRenderer Picture = null!;
    public TrailRenderer Trail = null!;

    /// <summary>The drone that has turned into this projectile. It may leave before this one is back.</summary>
    DroneController? drone;
    bool isReturning;
    Vector2 returnPosition;

    public float Damage { get; private set; }

    protected override void OnEnable()
    {
        isReturning = false;
        int skin = DroneController.GetSkin(DroneKind.Striker);
        Picture.Sprite = Sprite.Load("drones/drone-10", ShipLooks.GetPalette(skin));
        Color light = DroneLooks.GetLightColor(DroneKind.Striker, skin);
        Trail.StartColor = light.WithAlpha(0.8f);
        Trail.EndColor = light.WithAlpha(0);
    }

    /// <summary>
    /// Stops a climb that is cut short, so that its tween doesn't go on moving a pooled object.
    /// </summary>
    protected override void OnDisable() => Tweens.StopAll(Transform);

    public void Initialise(float damage, DroneController owner)
    {
        Damage = damage;
        drone = owner;
        // Used as the destination if the drone is already inactive when the return begins.
        returnPosition = Transform.Position;
    }

    public void FlyUp(float offsetX, float height)
    {
        Vector2 target = new(Transform.Position.X + offsetX, height);
        Transform.TweenPosition(target, RiseSeconds).Ease(Ease.InSine).OnComplete(() => isReturning = true);
    }

    protected override void Update()
    {
        Picture.Transform.LocalRotation += SpinSpeed * Time.Delta;
        if (!isReturning)
            return;
        // Checked each frame, since the drone can go inactive during the return; the projectile
        // then heads for the last position stored.
        bool isDronePresent = drone is { IsActiveAndEnabled: true };
        if (isDronePresent)
            returnPosition = drone!.Transform.Position;
        Vector2 toHome = returnPosition - Transform.Position;
        float step = ReturnSpeed * Time.Delta;
        // The target may move, so the direction is recalculated each frame. At 0.02 s the step is
        // 0.2, and a shorter distance ends the flight.
        if (toHome.Length() > step)
        {
            Transform.Position += Vector2.Normalize(toHome) * step;
            return;
        }
        if (isDronePresent)
            drone!.Look.SetHidden(false);
        Pools.Despawn(GameObject);
    }
}
