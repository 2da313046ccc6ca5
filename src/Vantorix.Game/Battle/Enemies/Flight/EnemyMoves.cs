namespace Vantorix.Game;

/// <summary>Movement helpers shared by enemies. An enemy's front is its local down direction.</summary>
static class EnemyMoves
{
    public static Vector2 MoveTowards(Vector2 from, Vector2 to, float maxDistance)
    {
        Vector2 offset = to - from;
        float length = offset.Length();
        return length <= maxDistance ? to : from + offset * (maxDistance / length);
    }

    /// <summary>
    /// Returns the ship's position or a random one, never two random ones in a row. <paramref
    /// name="shipRepeatPercent"/> is the chance that the ship is picked twice in a row.
    /// </summary>
    public static Vector2 PickTarget(ref bool wasShipLastTarget, int shipRepeatPercent)
    {
        bool isRandom = wasShipLastTarget && GameRandom.Range(0, 100) >= shipRepeatPercent;
        wasShipLastTarget = !isRandom;
        if (!isRandom && TheShip.Transform is { } ship)
            return ship.Position;
        return new Vector2(GameRandom.Range(-3.6f, 3.6f), GameRandom.Range(-6.4f, 6.4f));
    }

    /// <summary>Returns a point slightly beside the prey, and never beyond the top of the field.</summary>
    public static Vector2 PickPointNear(Vector2 target)
    {
        float y = target.Y + 0.2f;
        return new Vector2(target.X + GameRandom.Range(-0.8f, 0.4f), y > 6.4f ? 6.2f : y);
    }

    public static float GetFacingAngle(Vector2 from, Vector2 to) => Angles.FromDirection(to - from) + 90;

    public static Tween TurnTowards(Transform enemy, Vector2 to, float seconds) =>
        enemy.TweenRotation(GetFacingAngle(enemy.Position, to), seconds);
}
