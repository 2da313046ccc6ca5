namespace Vantorix.Game;

/// <summary>Lies upright in the middle of the field, however the boss moves that carries it: what is below it has its places there.</summary>
[Priority(20)]
public sealed class FieldFrame : Component
{
    protected override void OnEnable() => Settle();

    protected override void LateUpdate() => Settle();

    void Settle()
    {
        (Transform.Position, Transform.Rotation) = (Vector2.Zero, 0);
        Transform.WorldScale = Vector2.One;
    }
}
