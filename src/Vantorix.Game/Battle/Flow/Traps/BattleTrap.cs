using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// The types of traps. The keys of texts and some templates contain these names, so they cannot be changed. <see
/// cref="BattleTrap.All"/> shows what each of them is.
/// </summary>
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

/// <summary>A kind of trap. It places one or more hazards, one after another.</summary>
/// <param name="Name">What the player sees. Level files use this name.</param>
/// <param name="HazardTemplate">The template of one hazard.</param>
sealed record BattleTrap(string Name, TrapType Type, string HazardTemplate)
{
    const float MaxMarkerY = 5.5f;

    /// <summary>Limits of the random number of hazards.</summary>
    public (int Min, int Max) Count { get; init; } = (1, 1);

    /// <summary>Limits of the random time between two hazards.</summary>
    public (float Min, float Max) SecondsBetween { get; init; }

    /// <summary>Two opposite corners of the area in which the hazards appear.</summary>
    public (Vector2 Min, Vector2 Max) Area { get; init; }

    /// <summary>Time for which a marker warns of each hazard; 0 for no marker.</summary>
    public float WarningSeconds { get; init; }

    /// <summary>All traps. Early levels only use the first ones.</summary>
    public static readonly IReadOnlyList<BattleTrap> All =
    [
        new("blasts", TrapType.TrapExploseArena, "Traps/Explosion")
        {
            Count = (3, 5),
            SecondsBetween = (0.4f, 1),
            Area = (new(-3, -5), new(3, 0)),
            WarningSeconds = 2,
        },
        new("holes", TrapType.TrapBlackHole, "Enemies/BlackHole")
        {
            Count = (2, 4),
            SecondsBetween = (1.3f, 2.2f),
            Area = (new(-3.2f, -5), new(3.2f, -2)),
        },
        new("poison", TrapType.TrapPoisonArena, "Traps/Poison") { Area = (new(-2, 7), new(2, 7)) },
        new("bombs", TrapType.TrapRocket, "Traps/Rocket")
        {
            Count = (3, 6),
            SecondsBetween = (0.5f, 1.2f),
            Area = (new(-3, 8), new(3, 8)),
            WarningSeconds = 1.5f,
        },
        new("totems", TrapType.TrapTotemArena, "Traps/Totem")
        {
            Count = (1, 3),
            SecondsBetween = (1, 3),
            Area = (new(-3, -1), new(3, 5)),
        },
        new("webs", TrapType.TrapWebSpider, "StickyWeb")
        {
            Count = (1, 2),
            SecondsBetween = (0.5f, 2),
            Area = (new(-3, -5), new(3, 0)),
            WarningSeconds = 1.5f,
        },
        new("ghosts", TrapType.TrapGhostFly, "Traps/Ghosts") { Area = (new(0, 2), new(0, 2)), WarningSeconds = 1.5f },
        new("walls", TrapType.TrapWallArena, "Traps/Wall")
        {
            Count = (1, 2),
            SecondsBetween = (1, 3),
            Area = (new(0, -2.5f), new(0, 2)),
        },
        new("lasers", TrapType.TrapLaserArena, "LaserBomb")
        {
            Count = (2, 5),
            SecondsBetween = (1.5f, 2.5f),
            Area = (new(-3, 0), new(3, 0)),
        },
        new("gifts", TrapType.TrapGift, "Traps/GiftDrone")
        {
            Count = (1, 3),
            SecondsBetween = (2.5f, 5.5f),
            Area = (new(-3, 8.5f), new(3, 8.5f)),
            WarningSeconds = 1.5f,
        },
        new("mist", TrapType.TrapDarkMist, "Attacks/Mist"),
        new("swarm", TrapType.TrapSwarm, "Traps/Diver")
        {
            Count = (10, 12),
            SecondsBetween = (0.08f, 0.22f),
            Area = (new(-3.3f, 7.4f), new(3.3f, 7.4f)),
            WarningSeconds = 0.9f,
        },
        new("drifters", TrapType.TrapBullet, "Traps/Drifter")
        {
            Count = (3, 5),
            SecondsBetween = (0.4f, 0.9f),
            Area = (new(-3, 1), new(3, 4.5f)),
            WarningSeconds = 0.7f,
        },
    ];

    public static BattleTrap? Find(string name) => All.FirstOrDefault(trap => trap.Name == name);

    /// <param name="routineOwner">Runs the routines that spawn the hazards.</param>
    /// <param name="caller">
    /// The object that sends the trap. Once it is destroyed, the remaining hazards are cancelled.
    /// </param>
    public void Send(Component routineOwner, Component? caller = null)
    {
        float delay = 0;
        int count = GameRandom.Range(Count.Min, Count.Max + 1);
        for (int i = 0; i < count; i++)
        {
            delay += GameRandom.Range(SecondsBetween.Min, SecondsBetween.Max);
            Vector2 position = new(GameRandom.Range(Area.Min.X, Area.Max.X), GameRandom.Range(Area.Min.Y, Area.Max.Y));
            routineOwner.StartRoutine(SpawnHazardAfterWarning(delay, position, caller));
        }
    }

    IEnumerator SpawnHazardAfterWarning(float delay, Vector2 position, Component? caller)
    {
        yield return Wait.Seconds(delay);
        if (caller is not null && !caller.Exists())
            yield break;
        if (WarningSeconds > 0)
        {
            Vector2 markerPosition = new(position.X, Math.Min(position.Y, MaxMarkerY));
            Pools.Despawn(Pools.Spawn("Traps/Mark", markerPosition), WarningSeconds);
            yield return Wait.Seconds(WarningSeconds);
        }
        GameObject hazard = Pools.Spawn(HazardTemplate, position);
        if (hazard.Get<LaserBomb>() is { } laser)
            laser.StartCountdown();
    }
}
