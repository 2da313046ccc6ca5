using System.Collections;

namespace Vantorix.Game;

public enum TrapType
{
    TrapRocket = 1,
    TrapExploseArena = 2,
    TrapPoisonArena = 3,
    TrapLaserArena = 4,
    TrapWebSpider = 5,
    TrapGhostFly = 6,
    TrapGift = 7,
    TrapTotemArena = 8,
    TrapWallArena = 9,
    TrapBlackHole = 10,
    TrapDarkMist = 11,
    TrapSwarm = 12,
    TrapBullet = 13,
}

/// <summary>
/// A kind of trap, which places one or more hazards. A marker warns of each hazard for <see cref="WarningSeconds"/>.
/// </summary>
/// <param name="MinCount">Minimum number of hazards. They come one after another.</param>
/// <param name="MinInterval">Minimum seconds between two of them.</param>
sealed record BattleTrap(
    string Name,
    TrapType Type,
    string HazardTemplate,
    int MinCount,
    int MaxCount,
    float MinInterval,
    float MaxInterval,
    Vector2 MinPosition,
    Vector2 MaxPosition,
    float WarningSeconds = 0
)
{
    const float MaxMarkerY = 5.5f;

    /// <summary>All traps. Early levels only use the first ones.</summary>
    public static readonly IReadOnlyList<BattleTrap> All =
    [
        new("blasts", TrapType.TrapExploseArena, "Traps/Explosion", 3, 5, 0.4f, 1, new(-3, -5), new(3, 0), 2),
        new("holes", TrapType.TrapBlackHole, "Enemies/BlackHole", 2, 4, 1.3f, 2.2f, new(-3.2f, -5), new(3.2f, -2)),
        new("poison", TrapType.TrapPoisonArena, "Traps/Poison", 1, 1, 0, 0, new(-2, 7), new(2, 7)),
        new("bombs", TrapType.TrapRocket, "Traps/Rocket", 3, 6, 0.5f, 1.2f, new(-3, 8), new(3, 8), 1.5f),
        new("totems", TrapType.TrapTotemArena, "Traps/Totem", 1, 3, 1, 3, new(-3, -1), new(3, 5)),
        new("webs", TrapType.TrapWebSpider, "Bull_StickyBomb", 1, 2, 0.5f, 2, new(-3, -5), new(3, 0), 1.5f),
        new("ghosts", TrapType.TrapGhostFly, "Traps/Ghosts", 1, 1, 0, 0, new(0, 2), new(0, 2), 1.5f),
        new("walls", TrapType.TrapWallArena, "Traps/Wall", 1, 2, 1, 3, new(0, -2.5f), new(0, 2)),
        new("lasers", TrapType.TrapLaserArena, "BombLaser", 2, 5, 1.5f, 2.5f, new(-3, 0), new(3, 0)),
        new("gifts", TrapType.TrapGift, "Traps/Gift", 1, 3, 2.5f, 5.5f, new(-3, 8.5f), new(3, 8.5f), 1.5f),
        new("mist", TrapType.TrapDarkMist, "Attacks/Mist", 1, 1, 0, 0, new(0, 0), new(0, 0)),
        new("swarm", TrapType.TrapSwarm, "Traps/Diver", 10, 12, 0.08f, 0.22f, new(-3.3f, 7.4f), new(3.3f, 7.4f), 0.9f),
        new("drifters", TrapType.TrapBullet, "Traps/Drifter", 3, 5, 0.4f, 0.9f, new(-3, 1), new(3, 4.5f), 0.7f),
    ];

    public static BattleTrap? Find(string name) => All.FirstOrDefault(trap => trap.Name == name);

    /// <param name="routineOwner">Runs the routines that spawn the hazards.</param>
    /// <param name="caller">
    /// The object that sends the trap. Once it is destroyed, the remaining hazards are cancelled.
    /// </param>
    public void Send(Component routineOwner, Component? caller = null)
    {
        float delay = 0;
        int count = GameRandom.Range(MinCount, MaxCount + 1);
        for (int i = 0; i < count; i++)
        {
            delay += GameRandom.Range(MinInterval, MaxInterval);
            Vector2 position = new(
                GameRandom.Range(MinPosition.X, MaxPosition.X),
                GameRandom.Range(MinPosition.Y, MaxPosition.Y)
            );
            routineOwner.StartRoutine(SpawnHazardAfterWarning(delay, position, caller));
        }
    }

    IEnumerator SpawnHazardAfterWarning(float delay, Vector2 position, Component? caller)
    {
        yield return Wait.Seconds(delay);
        if (caller is not null && !caller.IsAlive())
            yield break;
        if (WarningSeconds > 0)
        {
            Vector2 markerPosition = new(position.X, Math.Min(position.Y, MaxMarkerY));
            Pools.Despawn(Pools.Spawn("Traps/Mark", markerPosition), WarningSeconds);
            yield return Wait.Seconds(WarningSeconds);
        }
        GameObject hazard = Pools.Spawn(HazardTemplate, position);
        if (hazard.Get<BombLaser>() is { } laser)
            laser.StartCountdown();
    }
}
