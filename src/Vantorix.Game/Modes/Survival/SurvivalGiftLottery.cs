namespace Vantorix.Game;

/// <summary>
/// Draws the three gifts of a wave: mostly power in the first, mostly a ship or drone in the second, and traps, ships
/// or gold in the third. In the master league, players are only lent what they own.
/// </summary>
/// <param name="wins">Number of races that the player has won today.</param>
/// <param name="handicap">See <see cref="CalculateTodaysHandicap"/>.</param>
public sealed partial class SurvivalGiftLottery(bool isMaster, int wins = 0, int handicap = 0)
{
    const int MaxCrystalsPerDay = 10;
    const int MaxStonesPerDay = 2;
    const int FirstCrystalWave = 12;
    const int TrapKinds = 10;

    /// <summary>One in this many drones has a skin.</summary>
    const int DroneSkinOdds = 3;

    /// <summary>
    /// How often the first gift is power or an evolve level, in percent. A row applies from a wave on.
    /// </summary>
    static readonly (int From, float Power, float Evolve)[] PowerOddsByWave =
    [
        (1, 95, 0),
        (3, 45, 5),
        (5, 65, 5),
        (6, 35, 7),
        (10, 55, 5),
        (11, 25, 9),
        (16, 45, 5),
        (17, 15, 12),
        (21, 10, 15),
    ];

    /// <summary>The cards that the player was offered in this race. Each comes only once.</summary>
    readonly HashSet<SurvivalCard> pickedCards = [];

    /// <summary>Whether an evolve stone has been taken in this race.</summary>
    public bool HasStone { get; set; }

    /// <summary>
    /// Returns a level from 0 to 3 that makes good gifts rarer. It is higher for players who have won today, or who
    /// were first on several days.
    /// </summary>
    public static int CalculateTodaysHandicap()
    {
        const int MaxHandicap = 3;
        int afterWins = Math.Min(SurvivalPricing.WinsToday, MaxHandicap);
        int afterDaysAtTop = Math.Min(MatchRecords.GetDaysInFirstPlace(), MaxHandicap);
        // The days at the top count less with each race of today.
        return Math.Max(afterWins, afterDaysAtTop - SurvivalPricing.RacesToday);
    }

    public SurvivalGift[] PickGifts(int wave) =>
        [
            PickGift(GetFirstGiftWeights(wave), wave),
            PickGift(GetSecondGiftWeights(), wave),
            PickGift(GetThirdGiftWeights(), wave),
        ];

    internal (SurvivalGiftType Kind, float Weight)[] GetFirstGiftWeights(int wave)
    {
        const float CardWeight = 15;
        const float StoneWeight = 5;
        (_, float power, float evolve) = PowerOddsByWave.Last(row => wave >= row.From);
        float factor = GetGoodGiftFactor(wave);
        float card = pickedCards.Count < SurvivalCard.All.Length ? CardWeight * factor : 0;
        bool canGetStone = !HasStone && MatchRecords.GetStonesFromSurvivalToday() < MaxStonesPerDay;
        float stone = canGetStone ? StoneWeight : 0;
        power *= factor;
        evolve *= factor;
        SurvivalGiftType usualGift = isMaster ? SurvivalGiftType.Ship : SurvivalGiftType.LittleGold;
        return
        [
            (SurvivalGiftType.Power, power),
            (usualGift, Math.Max(0, 100 - power - evolve - card - stone)),
            (SurvivalGiftType.Evolve, evolve),
            (SurvivalGiftType.Card, card),
            (SurvivalGiftType.EvolveStone, stone),
        ];
    }

    /// <summary>
    /// Returns the factor for the chance that the first gift is a good one. It is a little below 1: in the first waves
    /// for all players, and later for those who win often.
    /// </summary>
    float GetGoodGiftFactor(int wave) => wave <= 5 ? (92 - 2 * wave) / 100f : 1 - handicap / 10f;

    static (SurvivalGiftType, float)[] GetSecondGiftWeights() =>
        [
            (SurvivalGiftType.Ship, 65),
            (RandomDroneType, 20),
            (SurvivalGiftType.SuperWing, 5),
            (SurvivalGiftType.Bomb, 5),
            (SurvivalGiftType.Shield, 5),
        ];

    static (SurvivalGiftType, float)[] GetThirdGiftWeights() =>
        [
            (SurvivalGiftType.Trap, 30),
            (SurvivalGiftType.Gold, 15),
            (SurvivalGiftType.Crystal, 2),
            (SurvivalGiftType.ShipWithoutSkin, 32),
            (RandomDroneType, 16),
            (SurvivalGiftType.Evolve, 5),
        ];

    static SurvivalGiftType RandomDroneType =>
        GameRandom.Range(0, DroneSkinOdds) == 0 ? SurvivalGiftType.DroneWithSkin : SurvivalGiftType.Drone;

    /// <summary>Returns a random item. Those with more weight come more often.</summary>
    static T PickByWeight<T>(IReadOnlyList<(T Item, float Weight)> entries)
    {
        float roll = GameRandom.Fraction * entries.Sum(static entry => entry.Weight);
        foreach ((T item, float weight) in entries)
        {
            roll -= weight;
            if (roll < 0)
                return item;
        }
        return entries.Last(static entry => entry.Weight > 0).Item;
    }

    /// <summary>
    /// Draws a type of gift, and then the gift. If the player may not have it, there is gold instead.
    /// </summary>
    SurvivalGift PickGift((SurvivalGiftType, float)[] weights, int wave) =>
        PickByWeight<SurvivalGiftType>(weights) switch
        {
            SurvivalGiftType.SuperWing => PickWing() ?? CreateGoldGift(wave),
            SurvivalGiftType.Ship => PickShipOrSkin(wave) ?? CreateGoldGift(wave, isLittle: true),
            SurvivalGiftType.ShipWithoutSkin => PickShip(wave) is { } ship
                ? new(SurvivalGiftType.ShipWithoutSkin, ship)
                : CreateGoldGift(wave, isLittle: true),
            SurvivalGiftType.Drone => PickDrone(wave, isSkinPicked: false) ?? CreateGoldGift(wave, isLittle: true),
            SurvivalGiftType.DroneWithSkin => PickDrone(wave, isSkinPicked: true) ?? CreateGoldGift(wave),
            SurvivalGiftType.Trap => new(SurvivalGiftType.Trap, GameRandom.Range(1, TrapKinds + 1)),
            SurvivalGiftType.Gold => CreateGoldGift(wave),
            SurvivalGiftType.LittleGold => CreateGoldGift(wave, isLittle: true),
            SurvivalGiftType.Crystal => CanGetCrystal(wave)
                ? new(SurvivalGiftType.Crystal)
                : CreateGoldGift(wave, isLittle: true),
            SurvivalGiftType.Evolve => PickEvolveStage() ?? CreateGoldGift(wave),
            SurvivalGiftType.Card => PickCard(),
            SurvivalGiftType.EvolveStone => new(
                SurvivalGiftType.EvolveStone,
                StoneStock.GetKind(StoneStock.PickRandom())
            ),
            var plain => new(plain),
        };

    static bool CanGetCrystal(int wave) =>
        wave >= FirstCrystalWave && MatchRecords.GetCrystalsFromSurvivalToday() < MaxCrystalsPerDay;

    /// <summary>Returns 100 to 1000 gold. It grows every five waves. The little gift has a tenth of this.</summary>
    internal static SurvivalGift CreateGoldGift(int wave, bool isLittle = false)
    {
        int gold = Math.Min(100 * (wave / 5) + 100, 1000);
        return isLittle ? new(SurvivalGiftType.LittleGold, gold / 10) : new(SurvivalGiftType.Gold, gold);
    }

    SurvivalGift PickCard()
    {
        SurvivalCard card = GameRandom.Pick([.. SurvivalCard.All.Where(card => !pickedCards.Contains(card))]);
        pickedCards.Add(card);
        return new(SurvivalGiftType.Card, Card: card);
    }
}
