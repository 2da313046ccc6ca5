namespace Vantorix.Game;

/// <summary>Follows the link before it at its distance, as if pulled, and looks at it. A body of such links winds after its head.</summary>
[Priority(10)]
public sealed class ChainLink : Component
{
    public Transform ahead = null!;

    /// <summary>Between the middles, in the size of what holds both.</summary>
    public float distance = 0.5f;

    Vector2 place;
    bool isPulled;

    protected override void OnEnable() => isPulled = false;

    protected override void LateUpdate()
    {
        if (!isPulled)
            (place, isPulled) = (Transform.Position, true);
        float reach = distance * MathF.Abs(ahead.Parent?.WorldScale.Y ?? 1);
        Vector2 way = ahead.Position - place;
        float length = way.Length();
        if (length < 1e-4f)
            return;
        if (length > reach)
            place += way * (1 - reach / length);
        Transform.Position = place;
        Transform.Rotation = Angles.Of(way) + 90;
    }
}
