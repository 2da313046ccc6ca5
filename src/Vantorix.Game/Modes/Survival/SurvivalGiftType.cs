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

/// <param name="NumberOrAmount">
/// Depends on the type: the number of the ship, drone, wing, trap or stone, the evolve level, or the amount.
/// </param>
/// <param name="Skin">The skin of the ship. 0 for all other gifts.</param>
/// <param name="Card">The card. Null for all other gifts.</param>
public sealed record SurvivalGift(
    SurvivalGiftType Type,
    int NumberOrAmount = 1,
    int Skin = 0,
    SurvivalCard? Card = null
);

public enum SurvivalCardType
{
    SlowEnemyCard = 1,
    DamageCard = 2,
    SlowBulletCard = 3,
    PowerCard = 4,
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
        new(SurvivalCardType.DamageCard, SurvivalCardLevel.Platinum),
        new(SurvivalCardType.PowerCard, SurvivalCardLevel.Silver),
        new(SurvivalCardType.PowerCard, SurvivalCardLevel.Gold),
        new(SurvivalCardType.SlowBulletCard, SurvivalCardLevel.Platinum),
        new(SurvivalCardType.SlowEnemyCard, SurvivalCardLevel.Platinum),
        new(SurvivalCardType.PowerCard, SurvivalCardLevel.Platinum),
    ];
}
