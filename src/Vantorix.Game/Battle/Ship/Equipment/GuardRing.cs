using System.Numerics;

namespace Vantorix.Game;

/// <summary>Rotates its children around the ship. They move out from its centre whenever the ring is shown.</summary>
public sealed class GuardRing : Component
{
    const float OpenSeconds = 0.45f;
    const float TurnSpeed = 130;

    public float Radius = 1;

    float age;

    protected override void OnEnable()
    {
        age = 0;
        PlaceChildren();
    }

    protected override void Update()
    {
        age += Time.Delta;
        PlaceChildren();
    }

    void PlaceChildren()
    {
        float currentRadius = Radius * Easing.Evaluate(Ease.OutBack, Math.Min(1, age / OpenSeconds));
        int count = Transform.ChildCount;
        for (int i = 0; i < count; i++)
            Transform.GetChild(i).LocalPosition =
                Angles.ToDirection(age * TurnSpeed + i * 360f / count) * currentRadius;
    }
}
