namespace Vantorix.Game;

public partial class BattleManager
{
    /// <summary>Whether a point, moved by the offset, lies on the field.</summary>
    public static bool IsInsideScreen(Vector2 position, Vector2 offset = default) =>
        MathF.Abs(position.X + offset.X) <= FieldHalfWidth && MathF.Abs(position.Y + offset.Y) <= FieldHalfHeight;
}
