namespace Vantorix.Game;

public partial class BattleManager
{
    /// <summary>Whether a point, moved by the offset, lies on the field.</summary>
    public static bool IsInsideScreen(Vector2 pos, Vector2 offset = default) =>
        MathF.Abs(pos.X + offset.X) <= FieldHalfWidth && MathF.Abs(pos.Y + offset.Y) <= FieldHalfHeight;
}
