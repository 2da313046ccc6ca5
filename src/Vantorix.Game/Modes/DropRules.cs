namespace Vantorix.Game;

/// <summary>What lets ships and power-ups drop.</summary>
public enum PickupDrops
{
    None,

    /// <summary>Bosses, pilots and supplies do, but ordinary enemies do not.</summary>
    NotFromKills,
    All,
}

/// <summary>What a boss drops again and again while it fights.</summary>
public enum BossPickups
{
    None,
    Ships,
    ShipsAndPower,
}

/// <summary>When defeated bosses bring medals during a battle, while the boss hunter event is running.</summary>
public enum MedalDrops
{
    /// <summary>Never. If the mode has any, they come with the result.</summary>
    None,
    OncePerBattle,

    /// <summary>Once for each kind of boss. Twins count as one.</summary>
    OncePerBoss,
    Always,
}

/// <summary>
/// What drops in a mode. A mode names only what it changes, and <see cref="BattleMode.DropRules"/> returns its rules.
/// </summary>
public sealed record DropRules
{
    /// <summary>Whether anything drops from kills.</summary>
    public bool DropsFromKills { get; init; } = true;
    public PickupDrops Pickups { get; init; } = PickupDrops.All;
    public BossPickups BossPickups { get; init; }

    /// <summary>Whether enemies drop ships. Otherwise, one that would drop a ship drops nothing.</summary>
    public bool DropsShips { get; init; } = true;

    /// <summary>
    /// Whether a boss drops a ship for players who have only lost to it. See <see cref="RematchHelp"/>.
    /// </summary>
    public bool DropsRematchShips { get; init; } = true;

    /// <summary>Whether ships drop that the player has only borrowed, or may try out.</summary>
    public bool DropsBorrowedShips { get; init; } = true;

    /// <summary>Whether strong ships are rare at first, and get more likely with each ship that drops.</summary>
    public bool WeakShipsFirst { get; init; }

    /// <summary>How much rarer strong ships are than usual: from 0, for not at all, to 1.</summary>
    public float StrongShipRarity { get; init; }
    public DropTimes Times { get; init; } = new();

    /// <summary>
    /// The first and the last ship that can drop, as types of pickups. Instead of any other ship, a power-up drops.
    /// </summary>
    public (int First, int Last) ShipTypes { get; init; } = (0, int.MaxValue);

    /// <summary>The chance that an enemy that drops anything drops a ship.</summary>
    public int ShipPercent { get; init; } = 50;

    /// <summary>
    /// Whether enemies drop ordinary power-ups in place of ships and super power-ups. Drones, stones and quest items
    /// have their own rules.
    /// </summary>
    public bool OnlyPowerUps { get; init; }

    /// <summary>Whether rocks drop an ordinary power-up whenever they drop anything.</summary>
    public bool OnlyPowerUpsFromRocks { get; init; }

    // Whether boosters drop that the player has paid for in the loadout. Otherwise, they are lost.
    public bool DropsPaidPowerUps { get; init; } = true;
    public bool DropsPaidSuperPowerUps { get; init; } = true;

    /// <summary>
    /// The chance that an enemy drops a drone. With 0, rocks drop none either, but pilots still send theirs.
    /// </summary>
    public float DronePercent { get; init; } = 2;
    public float BossDronePercent { get; init; }
    public int StonePercent { get; init; } = 15;

    /// <summary>Whether items of the <see cref="WeeklyHunt"/> drop.</summary>
    public bool DropsQuestItems { get; init; } = true;

    /// <summary>The number of coins that a defeated boss drops. They are only worth gold in survival races.</summary>
    public int BossCoins { get; init; } = 5;
    public MedalDrops BossMedals { get; init; } = MedalDrops.OncePerBoss;
}
