using System.Numerics;

namespace Vantorix.Game;

/// <summary>Half of the super wing: it unfolds when it is shown, and breathes.</summary>
public sealed class WingBeat : Component
{
    const float Unfolding = 0.25f;

    public int side = 1;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        Place();
    }

    protected override void Update()
    {
        age += Time.Delta;
        Place();
    }

    void Place()
    {
        float open = Eases.At(Ease.OutBack, Math.Min(1, age / Unfolding));
        Transform.LocalScale = new Vector2(Math.Max(0.05f, open) * (1 + 0.03f * MathF.Sin(age * 7)), 1);
        Transform.LocalRotation = side * (6 * MathF.Sin(age * 3.5f) - 18 * (1 - open));
    }
}
