using System.Collections;

namespace Vantorix.Game;

enum StrikeOrigin
{
    FromEdges,
    NearShip,
    FromAbove,
    OnEnemies,
}

/// <summary>
/// The attack of a ship's fifth skin. Each strike is a template that warns, strikes and ends by itself.
/// </summary>
/// <param name="Origin">Where the strikes come from.</param>
/// <param name="Strikes">Number of strikes: for a plain ship and for an evolved one.</param>
/// <param name="UnrestrictedStrikes">The same in matches without protected time between two attacks.</param>
/// <param name="Pause">Shortest and longest time between two strikes, in seconds.</param>
/// <param name="SecondsAfterLastStrike">Seconds between the last strike and the end of the attack.</param>
/// <param name="HasTwoLooks">Whether evolved ships use a template of their own.</param>
sealed record SkinAttack(
    string Name,
    string Icon,
    StrikeOrigin Origin,
    int[] Strikes,
    int[] UnrestrictedStrikes,
    float[] Pause,
    float SecondsAfterLastStrike,
    bool HasTwoLooks = false
) : MatchAttack(Icon)
{
    /// <summary>Smallest distance between a target and the border of the field.</summary>
    const float EdgeMargin = 1;

    /// <summary>Largest distance between a target and the ship.</summary>
    const float MaxShipDistance = 3;

    /// <summary>In the order of the ships.</summary>
    public static readonly IReadOnlyList<SkinAttack> All =
    [
        new("Emp", "hazards/thunder-ball", StrikeOrigin.FromEdges, [6, 8], [8, 12], [1, 1.5f], 4, HasTwoLooks: true),
        new("Storm", "bullets/enemy-orb-l", StrikeOrigin.FromEdges, [3, 4], [3, 5], [3, 4], 3),
        new("Turret", "drones/drone-03", StrikeOrigin.FromAbove, [1, 2], [1, 2], [0.9f, 0.9f], 7, HasTwoLooks: true),
        new("Arrows", "bullets/enemy-arrow", StrikeOrigin.FromEdges, [6, 8], [8, 12], [1, 1.4f], 2, HasTwoLooks: true),
        new("Chain", "effects/lightning", StrikeOrigin.FromAbove, [1, 1], [1, 1], [0, 0], 8, HasTwoLooks: true),
        new("Fragments", "hazards/mine", StrikeOrigin.OnEnemies, [6, 8], [6, 10], [0, 0], 6),
        new("Snow", "hazards/snowball", StrikeOrigin.NearShip, [4, 5], [4, 7], [1.7f, 2.7f], 2),
        new("Shields", "icons/enemy-shielded", StrikeOrigin.OnEnemies, [5, 7], [5, 7], [0, 0], 10),
        new("Bomber", "drones/drone-09", StrikeOrigin.FromAbove, [1, 1], [1, 1], [0, 0], 9, HasTwoLooks: true),
    ];

    /// <summary>Positions from which strikes come, and their angle in degrees from straight down.</summary>
    static readonly (Vector2 At, float Turn)[] StrikeStarts =
    [
        (new(-3.3f, 3.4f), 42),
        (new(-2, 5), 14),
        (new(0, 5.2f), 0),
        (new(2, 5), -14),
        (new(3.3f, 3.4f), -42),
    ];

    public override IEnumerable<string> DescriptionKeys => [$"attack_{Name}"];

    string Template(bool isEvolved) => $"Attacks/{Name}{(isEvolved && HasTwoLooks ? "Evolved" : "")}";

    public override IEnumerator Run(bool isEvolved, bool isUnrestricted)
    {
        int[] counts = isUnrestricted ? UnrestrictedStrikes : Strikes;
        int count = counts[isEvolved ? 1 : 0];
        if (Origin == StrikeOrigin.OnEnemies)
        {
            EnemyAttachment.AttachToEnemies(Template(isEvolved), count, isUnrestricted);
            yield return Wait.Seconds(SecondsAfterLastStrike);
            yield break;
        }
        List<(Vector2 At, float Turn)> unusedEdges = [];
        (Vector2 At, float Turn) lastEdge = default;
        for (int strike = 0; strike < count; strike++)
        {
            (Vector2 at, float turn) = Origin switch
            {
                StrikeOrigin.FromEdges => PickStrikeStart(unusedEdges, ref lastEdge),
                StrikeOrigin.NearShip => (PointNearShip(), 0),
                _ => (PointAbove(strike, count), 0),
            };
            Pools.Spawn(Template(isEvolved), at, turn);
            yield return Wait.Seconds(GameRandom.Range(Pause[0], Pause[1]));
        }
        yield return Wait.Seconds(SecondsAfterLastStrike);
    }

    /// <summary>A single strike comes from the middle. Two strikes come from the left and from the right.</summary>
    static Vector2 PointAbove(int strike, int count)
    {
        float x = count == 1 ? 0 : 3.2f * strike - 1.6f;
        return new Vector2(x, 4.4f);
    }

    /// <summary>Uses each position once before any is repeated, and never the same one twice in a row.</summary>
    static (Vector2 At, float Turn) PickStrikeStart(
        List<(Vector2 At, float Turn)> unused,
        ref (Vector2 At, float Turn) last
    )
    {
        const int MaxExtraDegrees = 10;
        if (unused.Count == 0)
            unused.AddRange(StrikeStarts.Except([last]));
        last = unused[GameRandom.Range(0, unused.Count)];
        unused.Remove(last);
        return (last.At, last.Turn + GameRandom.Range(-MaxExtraDegrees, MaxExtraDegrees));
    }

    /// <summary>Returns a random point near the ship, always inside the field.</summary>
    public static Vector2 PointNearShip()
    {
        Vector2 ship = TheShip.Transform?.Position ?? Vector2.Zero;
        Vector2 offset =
            Angles.Direction(GameRandom.Range(0, 360)) * (MaxShipDistance * MathF.Sqrt(GameRandom.Fraction));
        Vector2 limit = new(BattleManager.FieldHalfWidth - EdgeMargin, BattleManager.FieldHalfHeight - 2 * EdgeMargin);
        return Vector2.Clamp(ship + offset, -limit, limit);
    }
}
