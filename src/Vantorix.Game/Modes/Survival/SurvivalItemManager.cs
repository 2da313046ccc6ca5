namespace Vantorix.Game;

/// <summary>
/// Draws the three gifts of a wave: mostly power in the first, mostly a ship or drone in the second, and traps, ships
/// or gold in the third. In the master league, players are only lent what they own.
/// </summary>
public sealed partial class SurvivalItemManager(bool isMaster, int wins = 0, int difficulty = 0)
{
    const int MaxCrystals = 10;
    const int FirstCrystalWave = 10;
    const int MaxStones = 2;
    const int DroneSkinOdds = 3;

    /// <summary>Percentage of power and evolve gifts in the first group, by the first wave, counted from 0.</summary>
    static readonly (int From, float Power, float Evolve)[] StrengthByWave =
    [
        (0, 95, 0),
        (2, 45, 5),
        (4, 65, 5),
        (5, 35, 7),
        (9, 55, 5),
        (10, 25, 9),
        (15, 45, 5),
        (16, 15, 12),
        (20, 10, 15),
    ];

    readonly HashSet<CardInfo> dropped = [];

    /// <summary>Whether an evolve stone has been taken in this race.</summary>
    public bool HasStone { get; set; }

    /// <summary>
    /// Returns a level from 0 to 3 that makes good gifts rarer. It is higher for players who have won today, or who
    /// were first on several days.
    /// </summary>
    public static int GetDifficultSurvival() =>
        Math.Max(
            Math.Min(SurvivalJoinCost.WonToday, 3),
            Math.Min(ItemManager.GetDayOfTop1(), 3) - SurvivalJoinCost.FlownToday
        );

    public SurvivalItemInfo[] Draw(int waveIndex) =>
        [Draw(LeftGroup(waveIndex), waveIndex), Draw(CenterGroup(), waveIndex), Draw(RightGroup(), waveIndex)];

    static SurvivalItem Drone => Rng.Range(0, DroneSkinOdds) == 0 ? SurvivalItem.DroneSkin1 : SurvivalItem.Drone;

    float ReductionFactor(int waveIndex) => waveIndex <= 4 ? (90 - 2 * waveIndex) / 100f : 1 - difficulty / 10f;

    internal (SurvivalItem Kind, float Weight)[] LeftGroup(int waveIndex)
    {
        const float CardWeight = 15;
        const float StoneWeight = 5;
        (_, float power, float evolve) = StrengthByWave.Last(row => waveIndex >= row.From);
        float factor = ReductionFactor(waveIndex);
        float card = dropped.Count < CardInfo.All.Length ? CardWeight * factor : 0;
        float stone = HasStone || ItemManager.GetStoneSurvival() >= MaxStones ? 0 : StoneWeight;
        power *= factor;
        evolve *= factor;
        return
        [
            (SurvivalItem.Power, power),
            (
                isMaster ? SurvivalItem.Ship : SurvivalItem.GoldLeftGroup,
                Math.Max(0, 100 - power - evolve - card - stone)
            ),
            (SurvivalItem.Evolve, evolve),
            (SurvivalItem.Card, card),
            (SurvivalItem.Stone, stone),
        ];
    }

    static (SurvivalItem, float)[] CenterGroup() =>
        [
            (SurvivalItem.Ship, 65),
            (Drone, 20),
            (SurvivalItem.Super, 5),
            (SurvivalItem.Bomb, 5),
            (SurvivalItem.Shield, 5),
        ];

    static (SurvivalItem, float)[] RightGroup() =>
        [
            (SurvivalItem.Trap, 30),
            (SurvivalItem.GoldRightGroup, 15),
            (SurvivalItem.Crystal, 2),
            (SurvivalItem.OnlyShip, 32),
            (Drone, 16),
            (SurvivalItem.Evolve, 5),
        ];

    /// <summary>Returns a random item. Those with more weight are drawn more often.</summary>
    static T Draw<T>(IReadOnlyList<(T Item, float Weight)> entries)
    {
        float roll = Rng.Value * entries.Sum(static entry => entry.Weight);
        foreach ((T item, float weight) in entries)
        {
            roll -= weight;
            if (roll < 0)
                return item;
        }
        return entries.Last(static entry => entry.Weight > 0).Item;
    }

    SurvivalItemInfo Draw((SurvivalItem, float)[] group, int waveIndex) =>
        Draw<SurvivalItem>(group) switch
        {
            SurvivalItem.Super => Wing() ?? Gold(waveIndex),
            SurvivalItem.Ship => ShipOrSkin(waveIndex) ?? Gold(waveIndex, isLittle: true),
            SurvivalItem.OnlyShip => Ship(waveIndex) is { } ship
                ? new(SurvivalItem.OnlyShip, ship)
                : Gold(waveIndex, isLittle: true),
            SurvivalItem.Drone => DroneOf(waveIndex, 0) ?? Gold(waveIndex, isLittle: true),
            SurvivalItem.DroneSkin1 => DroneOf(waveIndex, 1) ?? Gold(waveIndex),
            SurvivalItem.Trap => new(SurvivalItem.Trap, Rng.Range(1, 11)),
            SurvivalItem.GoldRightGroup => Gold(waveIndex),
            SurvivalItem.GoldLeftGroup => Gold(waveIndex, isLittle: true),
            SurvivalItem.Crystal => waveIndex > FirstCrystalWave && ItemManager.GetCrystalDropSurvival() < MaxCrystals
                ? new(SurvivalItem.Crystal)
                : Gold(waveIndex, isLittle: true),
            SurvivalItem.Evolve => Evolve() ?? Gold(waveIndex),
            SurvivalItem.Card => Card(),
            SurvivalItem.Stone => new(
                SurvivalItem.Stone,
                ItemManager.GetTypeStoneRandom() - TypeRewardAll.EVOLVE_STONE_1 + 1
            ),
            var plain => new(plain),
        };

    internal static SurvivalItemInfo Gold(int waveIndex, bool isLittle = false)
    {
        int gold = Math.Min(100 * ((waveIndex + 1) / 5) + 100, 1000);
        return isLittle ? new(SurvivalItem.GoldLeftGroup, gold / 10) : new(SurvivalItem.GoldRightGroup, gold);
    }

    SurvivalItemInfo Card()
    {
        CardInfo card = Rng.Pick([.. CardInfo.All.Where(card => !dropped.Contains(card))]);
        dropped.Add(card);
        return new(SurvivalItem.Card, card.ToIntValue());
    }
}
