using System.Numerics;

namespace Vantorix.Game;

/// <summary>A pair of wings that sweeps from side to side in front of the ship and stops enemy bullets.</summary>
public sealed class DroneWings : Component
{
    const float SweepMaxX = 2.2f;
    const float Height = -1.5f;
    const float SweepTime = 3;
    const float CloseTime = 1.2f;
    const float OpenTime = 0.35f;
    const float FlapSpeed = 9;

    public SpriteRenderer sprLeft = null!;
    public SpriteRenderer sprRight = null!;
    public SpriteRenderer light = null!;
    public BoxCollider box = null!;

    /// <summary>Seconds until the wings close.</summary>
    public float timeCooldown;

    float open;
    float side;
    float age;

    /// <summary>
    /// Opens the wings for the given number of seconds. If they are open already, they burst and open somewhere else.
    /// </summary>
    public void SetInfo(float time)
    {
        if (GameObject.Active)
        {
            GameManager.PlayOneShotExplosion("EffHitBull8", Transform.Position, false, 1);
            GameObject.SetActive(false);
        }
        timeCooldown = time;
        open = 0;
        side = 1;
        age = 0;
        ApplySkin(MiniShipController.SkinOf(MiniShipController.Winged));
        Transform.Position = new Vector2(Rng.Range(-SweepMaxX, SweepMaxX), Height);
        Spread();
        GameObject.SetActive(true);
        Sweep();
    }

    void ApplySkin(int skin)
    {
        sprLeft.Sprite = sprRight.Sprite = Sprite.Load("drones/guard-wing", ShipLooks.PaletteOf(skin));
        light.Color = DroneLooks.LightOf(7, skin).WithAlpha(0.45f);
    }

    void Sweep() =>
        Transform
            .TweenX(side * SweepMaxX, SweepTime)
            .Ease(Ease.InOutSine)
            .OnComplete(() =>
            {
                side = -side;
                Sweep();
            });

    protected override void OnDisable() => Tweens.KillAll(Transform);

    protected override void Update()
    {
        float delta = Time.Delta;
        timeCooldown -= delta;
        age += delta;
        box.Enabled = timeCooldown > 0;
        open = timeCooldown > 0 ? Math.Min(1, open + delta / OpenTime) : open - delta / CloseTime;
        if (open <= 0 && timeCooldown <= 0)
        {
            GameObject.SetActive(false);
            return;
        }
        Spread();
    }

    void Spread()
    {
        float spread = 1 - (1 - open) * (1 - open);
        float angle = 5 * MathF.Sin(age * FlapSpeed) - 70 * (1 - spread);
        sprLeft.Transform.LocalScale = new Vector2(-spread, spread);
        sprRight.Transform.LocalScale = new Vector2(spread);
        sprLeft.Transform.LocalRotation = -angle;
        sprRight.Transform.LocalRotation = angle;
        light.Transform.LocalScale = new Vector2(2.6f, 1) * spread;
    }
}
