namespace Vantorix.Game;

/// <summary>
/// Stays upright in the middle of the playing field, however the boss that carries it moves. Its children therefore
/// have fixed places on the field.
/// </summary>
[Priority(20)]
public sealed class FieldAnchor : Component
{
    protected override void OnEnable() => AlignToField();

    protected override void LateUpdate() => AlignToField();

    void AlignToField()
    {
        Transform.Position = Vector2.Zero;
        Transform.Rotation = 0;
        Transform.WorldScale = Vector2.One;
    }
}
