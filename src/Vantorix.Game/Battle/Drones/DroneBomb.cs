using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// A bomb of drone 9. It drifts to a random place on the field, blinks faster and faster, and explodes.
/// </summary>
public sealed class DroneBomb : Component
{
    public const string Template = "DroneBomb";

    const float FuseSeconds = 1.6f;

    public float Damage;
    public SpriteRenderer BombSprite = null!;
    public SpriteRenderer Lamp = null!;

    float fuseSecondsLeft;
    float blinkPhase;

    protected override void OnEnable()
    {
        fuseSecondsLeft = FuseSeconds;
        blinkPhase = 0;
        UpdateLamp();
        int skin = DroneController.GetSkin(DroneKind.Bomber);
        BombSprite.Sprite = Sprite.Load("drones/bomb", ShipLooks.GetPalette(skin));
        float side = Transform.Position.X >= 0 ? 1 : -1;
        Vector2 target = new(side * GameRandom.Range(0f, 3f), GameRandom.Range(-2f, 5f));
        // Places in the upper half of the field are further away.
        float flightSeconds = target.Y > 0 ? 1 : 0.5f;
        Transform.TweenPosition(target, flightSeconds).Ease(Ease.Linear);
        Transform.LocalScale = new Vector2(0.4f);
        Transform.TweenScale(1, 0.3f);
    }

    protected override void OnDisable() => Tweens.StopAll(Transform);

    protected override void Update()
    {
        float delta = Time.Delta;
        fuseSecondsLeft -= delta;
        float burntFraction = 1 - fuseSecondsLeft / FuseSeconds;
        blinkPhase += delta * (4 + 14 * burntFraction);
        UpdateLamp();
        if (fuseSecondsLeft > 0)
            return;
        SoundManager.Instance.PlayEffect("explosion-medium", side: SoundManager.GetSide(Transform.Position));
        Pools.Spawn<DroneBombExplosion>(DroneBombExplosion.Template, Transform.Position).Damage = Damage;
        Pools.Despawn(GameObject);
    }

    void UpdateLamp() =>
        Lamp.Color = Lamp.Color.WithAlpha(0.25f + 0.75f * Math.Max(0, MathF.Sin(blinkPhase * MathF.PI)));
}

/// <summary>
/// The explosion of a drone's bomb. It damages everything that it touches in the first moment, and removes enemy
/// bullets.
/// </summary>
public sealed class DroneBombExplosion : Component
{
    public const string Template = "DroneBombExplosion";

    const float DamageSeconds = 0.2f;
    const float EffectSeconds = 0.9f;

    public float Damage;
    public Collider Shape = null!;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        Shape.Enabled = true;
    }

    protected override void Update()
    {
        age += Time.Delta;
        if (age > DamageSeconds)
            Shape.Enabled = false;
        if (age > EffectSeconds)
            Pools.Despawn(GameObject);
    }
}
