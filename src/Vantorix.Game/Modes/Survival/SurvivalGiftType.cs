namespace Vantorix.Game;

/// <summary>Types of gifts in a survival race.</summary>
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

/// <param name="Value">
/// Depends on the type: number of a ship, drone, wing, trap or stone, evolve level, amount, or <see
/// cref="SurvivalCard.ToNumber"/>.
/// </param>
/// <param name="Skin">Skin of a ship.</param>
public sealed record SurvivalGift(SurvivalGiftType Type, int Value = 1, int Skin = 0);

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

/// <summary>A bonus for one battle.</summary>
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

    public int ToNumber() => 10 * (int)Type + (int)Level;

    public static SurvivalCard FromNumber(int value) =>
        new((SurvivalCardType)(value / 10), (SurvivalCardLevel)(value % 10));
}
