namespace Vantorix.Game;

/// <summary>Lets a pickup breathe, with slow rays behind it.</summary>
sealed class PickupShine : Component
{
    const float Pulse = 3.4f, Turn = 40;

    public SpriteRenderer light = null!;

    float age;

    protected override void OnEnable() => age = 0;

    protected override void Update()
    {
        age += Time.Delta;
        float grown = Math.Min(1, age * 5);
        Transform.LocalScale = new Vector2(grown * (1 + 0.06f * MathF.Sin(age * Pulse)));
        light.Transform.LocalRotation = age * Turn;
    }
}
