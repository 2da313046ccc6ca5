using System.Numerics;

namespace Vantorix.Game;

/// <summary>A pair of wings that sweeps from side to side in front of the ship and stops enemy bullets.</summary>
public sealed class DroneWings : Component
{
    public const string Template = "DroneWings";

    const float SweepMaxX = 2.2f;
    const float Height = -1.5f;
    const float SweepTime = 3;
    const float CloseTime = 1.2f;
    const float OpenTime = 0.35f;

    /// <summary>Degrees by which closed wings are folded back.</summary>
    const float FoldAngle = 70;

    /// <summary>Degrees by which the wings flap to each side.</summary>
    const float FlapAngle = 5;
    const float FlapSpeed = 9;

    /// <summary>How much wider than high the light behind the open wings is.</summary>
    const float LightWidth = 2.6f;

    public SpriteRenderer LeftWing = null!;
    public SpriteRenderer RightWing = null!;
    public SpriteRenderer Light = null!;
    public BoxCollider Box = null!;

    /// <summary>Seconds until the wings close.</summary>
    public float OpenSecondsLeft;

    /// <summary>How far the wings are open, from 0 to 1.</summary>
    float openFraction;

    /// <summary>The side to which the wings are sweeping: 1 for the right, -1 for the left.</summary>
    float side;
    float age;

    /// <summary>
    /// Opens the wings for the given number of seconds. If they are open already, they burst and open somewhere else.
    /// </summary>
    public void OpenFor(float time)
    {
        if (GameObject.IsActive)
        {
            Explosions.Play("BlueHit", Transform.Position);
            GameObject.SetActive(false);
        }
        OpenSecondsLeft = time;
        openFraction = 0;
        side = 1;
        age = 0;
        ApplySkin(DroneController.GetSkin(DroneKind.Winged));
        Transform.Position = new Vector2(GameRandom.Range(-SweepMaxX, SweepMaxX), Height);
        Draw();
        GameObject.SetActive(true);
        Sweep();
    }

    void ApplySkin(int skin)
    {
        LeftWing.Sprite = RightWing.Sprite = Sprite.Load("drones/guard-wing", ShipLooks.GetPalette(skin));
        Light.Color = DroneLooks.GetLightColor(DroneKind.Winged, skin).WithAlpha(0.45f);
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

    protected override void OnDisable() => Tweens.StopAll(Transform);

    protected override void Update()
    {
        float delta = Time.Delta;
        OpenSecondsLeft -= delta;
        age += delta;
        bool isOpen = OpenSecondsLeft > 0;
        Box.Enabled = isOpen;
        if (isOpen)
        {
            openFraction = Math.Min(1, openFraction + delta / OpenTime);
        }
        else
        {
            openFraction -= delta / CloseTime;
            if (openFraction <= 0)
            {
                GameObject.SetActive(false);
                return;
            }
        }
        Draw();
    }

    void Draw()
    {
        // The wings open fast at first, and then more and more slowly.
        float closedFraction = 1 - openFraction;
        float size = 1 - closedFraction * closedFraction;
        float angle = FlapAngle * MathF.Sin(age * FlapSpeed) - FoldAngle * (1 - size);
        LeftWing.Transform.LocalScale = new Vector2(-size, size);
        RightWing.Transform.LocalScale = new Vector2(size);
        LeftWing.Transform.LocalRotation = -angle;
        RightWing.Transform.LocalRotation = angle;
        Light.Transform.LocalScale = new Vector2(LightWidth, 1) * size;
    }
}
