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

    public float Damage;
    public SpriteRenderer Picture = null!;
    public TrailRenderer Trail = null!;
    public Vector2 Target;
    public bool IsReturning;

    DroneController? drone;
    Vector2 returnPosition;

    protected override void OnEnable()
    {
        IsReturning = false;
        int skin = DroneController.GetSkin(DroneKind.Striker);
        Picture.Sprite = Sprite.Load("drones/drone-10", ShipLooks.GetPalette(skin));
        Color light = DroneLooks.GetLightColor(DroneKind.Striker, skin);
        Trail.StartColor = light.WithAlpha(0.8f);
        Trail.EndColor = light.WithAlpha(0);
    }

    protected override void OnDisable() => Tweens.StopAll(Transform);

    public void Initialise(float damage, DroneController owner)
    {
        Damage = damage;
        drone = owner;
        returnPosition = Transform.Position;
    }

    public void FlyUp(float offsetX, float height)
    {
        Target = new Vector2(Transform.Position.X + offsetX, height);
        Transform.TweenPosition(Target, RiseSeconds).Ease(Ease.InSine).OnComplete(() => IsReturning = true);
    }

    protected override void Update()
    {
        Picture.Transform.LocalRotation += SpinSpeed * Time.Delta;
        if (!IsReturning)
            return;
        bool isAwaited = drone is { IsActiveAndEnabled: true };
        if (isAwaited)
            returnPosition = drone!.Transform.Position;
        Vector2 toHome = returnPosition - Transform.Position;
        float step = ReturnSpeed * Time.Delta;
        if (toHome.Length() > step)
        {
            Transform.Position += Vector2.Normalize(toHome) * step;
            return;
        }
        if (isAwaited)
            drone!.Look.SetHidden(false);
        Pools.Despawn(GameObject);
    }
}
