namespace Vantorix.Game;

/// <summary>Types of gifts in a survival race.</summary>
public enum SurvivalItem
{
    None = 0,
    Power = 1,
    Super = 2,
    Ship = 3,
    OnlyShip = 4,
    Drone = 5,
    Bomb = 6,
    Shield = 7,
    Trap = 8,
    GoldRightGroup = 9,
    GoldLeftGroup = 10,
    Crystal = 11,
    Skin = 12,
    Evolve = 13,
    Card = 14,
    Stone = 15,
    DroneSkin1 = 16,
}

/// <param name="value">
/// Depends on the type: number of a ship, drone, wing, trap or stone, evolve level, amount, or <see
/// cref="CardInfo.ToIntValue"/>.
/// </param>
/// <param name="skin">Skin of a ship.</param>
public sealed record SurvivalItemInfo(SurvivalItem type, int value = 1, int skin = 0);

public enum CardType
{
    SlowEnemyCard = 1,
    DamageCard = 2,
    SlowBulletCard = 3,
    PowerCard = 4,
}

public enum CardLevel
{
    Bronze = 1,
    Silver = 2,
    Gold = 3,
    Platinum = 4,
}

/// <summary>A bonus for one battle.</summary>
public sealed record CardInfo(CardType cardType, CardLevel cardLevel)
{
    /// <summary>Each card is offered at most once in a race.</summary>
    public static readonly CardInfo[] All =
    [
        new(CardType.DamageCard, CardLevel.Platinum),
        new(CardType.PowerCard, CardLevel.Silver),
        new(CardType.PowerCard, CardLevel.Gold),
        new(CardType.SlowBulletCard, CardLevel.Platinum),
        new(CardType.SlowEnemyCard, CardLevel.Platinum),
        new(CardType.PowerCard, CardLevel.Platinum),
    ];

    public int ToIntValue() => 10 * (int)cardType + (int)cardLevel;

    public static CardInfo Parse(int value) => new((CardType)(value / 10), (CardLevel)(value % 10));
}
