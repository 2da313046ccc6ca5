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

    public SpriteRenderer LeftWing = null!;
    public SpriteRenderer RightWing = null!;
    public SpriteRenderer Light = null!;
    public BoxCollider Box = null!;

    /// <summary>Seconds until the wings close.</summary>
    public float OpenSecondsLeft;

    float openFraction;
    float side;
    float age;

    /// <summary>
    /// Opens the wings for the given number of seconds. If they are open already, they burst and open somewhere else.
    /// </summary>
    public void OpenFor(float time)
    {
        if (GameObject.IsActive)
        {
            Explosions.Play("EffHitBull8", Transform.Position);
            GameObject.SetActive(false);
        }
        OpenSecondsLeft = time;
        openFraction = 0;
        side = 1;
        age = 0;
        ApplySkin(DroneController.GetSkin(DroneKind.Winged));
        Transform.Position = new Vector2(GameRandom.Range(-SweepMaxX, SweepMaxX), Height);
        ShowSpread();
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
            openFraction = Math.Min(1, openFraction + delta / OpenTime);
        else
            openFraction -= delta / CloseTime;
        if (openFraction <= 0 && !isOpen)
        {
            GameObject.SetActive(false);
            return;
        }
        ShowSpread();
    }

    /// <summary>Draws the wings as far open as they are. They open fast at first, and flap all the time.</summary>
    void ShowSpread()
    {
        float spread = 1 - (1 - openFraction) * (1 - openFraction);
        float angle = 5 * MathF.Sin(age * FlapSpeed) - 70 * (1 - spread);
        LeftWing.Transform.LocalScale = new Vector2(-spread, spread);
        RightWing.Transform.LocalScale = new Vector2(spread);
        LeftWing.Transform.LocalRotation = -angle;
        RightWing.Transform.LocalRotation = angle;
        Light.Transform.LocalScale = new Vector2(2.6f, 1) * spread;
    }
}
