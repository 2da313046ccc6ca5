/*
 * Flies a spinning picture up by a tween, then steers it back to a drone step by step and despawns
 * it. SetInfo notes the drone and the launch point, and Shoot starts the tween. When the tween
 * completes it sets isReturn, and from then on Update does the moving.
 */
using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Drone 10 as a projectile: it flies up through the enemies and returns to its place. Nothing stops it.
/// </summary>
public sealed class BulletDrone10 : Component
{
    /// <summary>Seconds of the flight up, speed of the return, and spin in degrees per second.</summary>
    const float RiseSeconds = 1;
    const float Home = 10;
    const float Spin = 900;

    public float damage;
    public SpriteRenderer picture = null!;
    public TrailRenderer trail = null!;
    public Vector2 target;
    public bool isReturn;

    MiniShipController? drone;
    Vector2 home;

    protected override void OnEnable()
    {
        // A pooled instance still has this set from its last flight and would turn back at once.
        isReturn = false;
        int skin = GameManager.hasInstance && GameManager.Instance.survival ? 0 : MiniShipController.SkinOf(10);
        picture.Sprite = Sprite.Load("drones/drone-10", ShipLooks.PaletteOf(skin));
        Color light = DroneLooks.LightOf(10, skin);
        trail.StartColor = light.WithAlpha(0.8f);
        trail.EndColor = light.WithAlpha(0);
    }

    protected override void OnDisable() => Tweens.KillAll(Transform);

    public void SetInfo(float dmg, MiniShipController returnTo)
    {
        damage = dmg;
        drone = returnTo;
        home = Transform.Position;
    }

    public void Shoot(float posXAdd, float posY)
    {
        target = new Vector2(Transform.Position.X + posXAdd, posY);
        Transform.TweenPosition(target, RiseSeconds).Ease(Ease.InSine).OnComplete(() => isReturn = true);
    }

    protected override void Update()
    {
        picture.Transform.LocalRotation += Spin * Time.Delta;
        if (!isReturn)
            return;
        bool isAwaited = drone is { IsActiveAndEnabled: true };
        // Once the drone is inactive, home stays at its last seen position, or at the launch
        // point.
        if (isAwaited)
            home = drone!.Transform.Position;
        Vector2 toHome = home - Transform.Position;
        float step = Home * Time.Delta;
        // At 0.02 s per frame a step is 0.2. Anything nearer counts as arrived, so it can't
        // overshoot or normalize a zero vector.
        if (toHome.Length() > step)
        {
            Transform.Position += Vector2.Normalize(toHome) * step;
            return;
        }
        if (isAwaited)
            drone!.ShowImageMini10();
        Pools.Despawn(GameObject);
    }
}
