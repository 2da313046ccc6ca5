using System.Collections;

namespace Vantorix.Game;

/// <summary>Where the strikes of an attack appear.</summary>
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
/// <param name="Name">The template in the folder "Attacks", and the end of the key of its description.</param>
/// <param name="Strikes">Number of strikes of a plain ship and of an evolved one.</param>
/// <param name="UnprotectedStrikes">The same in matches without protected time between two attacks.</param>
/// <param name="Pause">Seconds between two strikes.</param>
/// <param name="SecondsAfterLastStrike">Seconds between the last strike and the end of the attack.</param>
/// <param name="HasTwoLooks">Whether evolved ships use a template of their own.</param>
sealed record SkinAttack(
    string Name,
    string Icon,
    StrikeOrigin Origin,
    (int Plain, int Evolved) Strikes,
    (int Plain, int Evolved) UnprotectedStrikes,
    (float Min, float Max) Pause,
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
        new(
            "Emp",
            "hazards/thunder-ball",
            StrikeOrigin.FromEdges,
            Strikes: (6, 8),
            UnprotectedStrikes: (8, 12),
            Pause: (1, 1.5f),
            SecondsAfterLastStrike: 4,
            HasTwoLooks: true
        ),
        new(
            "Storm",
            "bullets/enemy-orb-large",
            StrikeOrigin.FromEdges,
            Strikes: (3, 4),
            UnprotectedStrikes: (3, 5),
            Pause: (3, 4),
            SecondsAfterLastStrike: 3
        ),
        new(
            "Turret",
            "drones/drone-03",
            StrikeOrigin.FromAbove,
            Strikes: (1, 2),
            UnprotectedStrikes: (1, 2),
            Pause: (0.9f, 0.9f),
            SecondsAfterLastStrike: 7,
            HasTwoLooks: true
        ),
        new(
            "Arrows",
            "bullets/enemy-arrow",
            StrikeOrigin.FromEdges,
            Strikes: (6, 8),
            UnprotectedStrikes: (8, 12),
            Pause: (1, 1.4f),
            SecondsAfterLastStrike: 2,
            HasTwoLooks: true
        ),
        new(
            "Chain",
            "effects/lightning",
            StrikeOrigin.FromAbove,
            Strikes: (1, 1),
            UnprotectedStrikes: (1, 1),
            Pause: (0, 0),
            SecondsAfterLastStrike: 8,
            HasTwoLooks: true
        ),
        new(
            "Fragments",
            "hazards/mine",
            StrikeOrigin.OnEnemies,
            Strikes: (6, 8),
            UnprotectedStrikes: (6, 10),
            Pause: (0, 0),
            SecondsAfterLastStrike: 6
        ),
        new(
            "Snow",
            "hazards/snowball",
            StrikeOrigin.NearShip,
            Strikes: (4, 5),
            UnprotectedStrikes: (4, 7),
            Pause: (1.7f, 2.7f),
            SecondsAfterLastStrike: 2
        ),
        new(
            "Shields",
            "icons/enemy-shielded",
            StrikeOrigin.OnEnemies,
            Strikes: (5, 7),
            UnprotectedStrikes: (5, 7),
            Pause: (0, 0),
            SecondsAfterLastStrike: 10
        ),
        new(
            "Bomber",
            "drones/drone-09",
            StrikeOrigin.FromAbove,
            Strikes: (1, 1),
            UnprotectedStrikes: (1, 1),
            Pause: (0, 0),
            SecondsAfterLastStrike: 9,
            HasTwoLooks: true
        ),
    ];

    /// <summary>
    /// Where strikes from the edges begin, and their angle in degrees from straight down.
    /// </summary>
    static readonly (Vector2 Position, float Angle)[] EdgePoints =
    [
        (new(-3.3f, 3.4f), 42),
        (new(-2, 5), 14),
        (new(0, 5.2f), 0),
        (new(2, 5), -14),
        (new(3.3f, 3.4f), -42),
    ];

    public override IEnumerable<string> DescriptionKeys => [$"match_attack_{Name}"];

    string GetTemplate(bool isEvolved) => $"Attacks/{Name}{(isEvolved && HasTwoLooks ? "Evolved" : "")}";

    public override IEnumerator Run(bool isEvolved, bool isUnprotected)
    {
        (int plainCount, int evolvedCount) = isUnprotected ? UnprotectedStrikes : Strikes;
        int count = isEvolved ? evolvedCount : plainCount;
        if (Origin == StrikeOrigin.OnEnemies)
        {
            EnemyAttachment.AttachToEnemies(GetTemplate(isEvolved), count, isUnprotected);
            yield return Wait.Seconds(SecondsAfterLastStrike);
            yield break;
        }
        List<(Vector2 Position, float Angle)> unusedEdgePoints = [];
        (Vector2 Position, float Angle) lastEdgePoint = default;
        for (int strike = 0; strike < count; strike++)
        {
            (Vector2 position, float angle) = Origin switch
            {
                StrikeOrigin.FromEdges => PickEdgePoint(unusedEdgePoints, ref lastEdgePoint),
                StrikeOrigin.NearShip => (PickPointNearShip(), 0),
                _ => (GetPointAbove(strike, count), 0),
            };
            Pools.Spawn(GetTemplate(isEvolved), position, angle);
            yield return Wait.Seconds(GameRandom.Range(Pause.Min, Pause.Max));
        }
        yield return Wait.Seconds(SecondsAfterLastStrike);
    }

    /// <summary>
    /// Returns where a strike from above begins. A single strike comes from the middle, and two strikes come from the
    /// left and from the right.
    /// </summary>
    static Vector2 GetPointAbove(int strike, int count)
    {
        float x = count == 1 ? 0 : 3.2f * strike - 1.6f;
        return new Vector2(x, 4.4f);
    }

    /// <summary>
    /// Draws one of the <see cref="EdgePoints"/>. Each is used once before any is repeated, and none twice in a row.
    /// </summary>
    static (Vector2 Position, float Angle) PickEdgePoint(
        List<(Vector2 Position, float Angle)> unused,
        ref (Vector2 Position, float Angle) last
    )
    {
        const int MaxExtraDegrees = 10;
        if (unused.Count == 0)
            unused.AddRange(EdgePoints.Except([last]));
        last = unused[GameRandom.Range(0, unused.Count)];
        unused.Remove(last);
        return (last.Position, last.Angle + GameRandom.Range(-MaxExtraDegrees, MaxExtraDegrees));
    }

    /// <summary>Returns a random point near the ship, always inside the field.</summary>
    public static Vector2 PickPointNearShip()
    {
        Vector2 ship = TheShip.Transform?.Position ?? Vector2.Zero;
        Vector2 offset =
            Angles.ToDirection(GameRandom.Range(0, 360)) * (MaxShipDistance * MathF.Sqrt(GameRandom.Fraction));
        Vector2 limit = new(Battlefield.HalfWidth - EdgeMargin, Battlefield.HalfHeight - 2 * EdgeMargin);
        return Vector2.Clamp(ship + offset, -limit, limit);
    }
}
