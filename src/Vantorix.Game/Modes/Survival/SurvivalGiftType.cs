namespace Vantorix.Game;

/// <summary>What the player can choose in a survival race. Traps go to other players.</summary>
public enum SurvivalGiftType
{
    None = 0,
    Power = 1,
    SuperWing = 2,
    Ship = 3,
    ShipWithoutSkin = 4,
    Drone = 5,
    Bomb = 6,
    Shield = 7,
    Trap = 8,
    Gold = 9,
    LittleGold = 10,
    Crystal = 11,
    Skin = 12,
    Evolve = 13,
    Card = 14,
    EvolveStone = 15,
    DroneWithSkin = 16,
}

/// <summary>
/// A gift. Besides its type, it has only those of the following values that belong to the type. All others keep their
/// defaults.
/// </summary>
public sealed record SurvivalGift(SurvivalGiftType Type)
{
    /// <summary>Number of the ship, also if the gift is mainly a skin for it.</summary>
    public int Ship { get; init; }

    /// <summary>The skin of the ship, from 1; 0 for none.</summary>
    public int Skin { get; init; }
    public int Drone { get; init; }
    public int Wing { get; init; }
    public int EvolveStage { get; init; }
    public int Trap { get; init; }

    /// <summary>The kind of the evolve stone.</summary>
    public int Stone { get; init; }
    public SurvivalCard? Card { get; init; }

    /// <summary>How much gold it is, or how many crystals.</summary>
    public int Amount { get; init; } = 1;
}

/// <summary>What a card improves.</summary>
public enum SurvivalCardType
{
    SlowEnemies = 1,
    Damage = 2,
    SlowBullets = 3,
    Power = 4,
}

public enum SurvivalCardLevel
{
    Bronze = 1,
    Silver = 2,
    Gold = 3,
    Platinum = 4,
}

/// <summary>A bonus for the rest of the race. Higher levels have more effect.</summary>
public sealed record SurvivalCard(SurvivalCardType Type, SurvivalCardLevel Level)
{
    /// <summary>Each card is offered at most once in a race.</summary>
    public static readonly SurvivalCard[] All =
    [
        new(SurvivalCardType.Damage, SurvivalCardLevel.Platinum),
        new(SurvivalCardType.Power, SurvivalCardLevel.Silver),
        new(SurvivalCardType.Power, SurvivalCardLevel.Gold),
        new(SurvivalCardType.SlowBullets, SurvivalCardLevel.Platinum),
        new(SurvivalCardType.SlowEnemies, SurvivalCardLevel.Platinum),
        new(SurvivalCardType.Power, SurvivalCardLevel.Platinum),
    ];
}
