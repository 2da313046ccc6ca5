namespace Vantorix.Game;

/// <summary>
/// Draws the three gifts of a wave: mostly power in the first, mostly a ship or drone in the second, and traps, ships
/// or gold in the third. In the master league, players only get ships, drones, wings and evolve stages that they own.
/// </summary>
/// <param name="wins">Number of races that the player has won today.</param>
/// <param name="handicap">See <see cref="CalculateTodaysHandicap"/>.</param>
public sealed class SurvivalGiftLottery(bool isMasterLeague, int wins = 0, int handicap = 0)
{
    const int MaxStonesPerDay = 2;
    const int FirstCrystalWave = 12;
    const int TrapKinds = 10;
    const int WingCount = 10;

    /// <summary>One in this many drones has a skin.</summary>
    const int DroneSkinOdds = 3;

    /// <summary>How many of the drones can be drawn from a wave on.</summary>
    static readonly (int From, int Drones)[] DroneCountByWave =
    [
        (1, 3),
        (4, 4),
        (5, 5),
        (6, 6),
        (7, 7),
        (8, 8),
        (10, 9),
        (13, 10),
    ];

    /// <summary>
    /// How often the first gift is power or an evolve stage, in percent. A row applies from a wave on. <see
    /// cref="GetGoodGiftFactor"/> lowers both.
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

    readonly SurvivalShipLottery ships = new(isMasterLeague, wins, handicap);

    /// <summary>Whether an evolve stone has been taken in this race.</summary>
    bool hasStone;

    /// <summary>
    /// Returns a level from 0 to 3 that makes good gifts rarer. It is higher for players who have won today, or who
    /// were first on several days.
    /// </summary>
    public static int CalculateTodaysHandicap()
    {
        const int MaxHandicap = 3;
        int afterWins = Math.Min(SurvivalPricing.WinsToday, MaxHandicap);
        int afterDaysAtTop = Math.Min(SurvivalRecords.DaysInFirstPlace, MaxHandicap);
        // The days at the top count less with each race of today.
        return Math.Max(afterWins, afterDaysAtTop - SurvivalPricing.RacesToday);
    }

    public SurvivalGift[] PickGifts(int wave) =>
        [
            PickGift(GetFirstGiftWeights(wave), wave),
            PickGift(GetSecondGiftWeights(), wave),
            PickGift(GetThirdGiftWeights(), wave),
        ];

    /// <summary>Must be called when the player takes a gift, because it affects the next ones.</summary>
    public void OnGiftTaken(SurvivalGift gift)
    {
        if (gift.Ship > 0)
            ships.OnShipTaken(gift.Ship);
        if (gift.Type == SurvivalGiftType.EvolveStone)
            hasStone = true;
    }

    /// <summary>
    /// The first gift is mostly power. If it is none of the good gifts, it is a little gold or, in the master league,
    /// one of the player's ships.
    /// </summary>
    (SurvivalGiftType, float)[] GetFirstGiftWeights(int wave)
    {
        const float CardPercent = 15;
        const float StonePercent = 5;
        (_, float powerPercent, float evolvePercent) = PowerOddsByWave.Last(row => wave >= row.From);
        bool canGetCard = pickedCards.Count < SurvivalCard.All.Length;
        bool canGetStone = !hasStone && SurvivalRecords.StonesToday < MaxStonesPerDay;
        float factor = GetGoodGiftFactor(wave);
        float power = factor * powerPercent;
        float evolve = factor * evolvePercent;
        float card = canGetCard ? factor * CardPercent : 0;
        float stone = canGetStone ? StonePercent : 0;
        float rest = Math.Max(0, 100 - power - evolve - card - stone);
        return
        [
            (SurvivalGiftType.Power, power),
            (isMasterLeague ? SurvivalGiftType.Ship : SurvivalGiftType.LittleGold, rest),
            (SurvivalGiftType.Evolve, evolve),
            (SurvivalGiftType.Card, card),
            (SurvivalGiftType.EvolveStone, stone),
        ];
    }

    /// <summary>
    /// Returns the factor for the chance that the first gift is a good one. In the first five waves, it falls from 0.9
    /// to 0.82 for all players. After that, it is 1 without a handicap, and 0.7 with the highest one.
    /// </summary>
    float GetGoodGiftFactor(int wave)
    {
        const int LastEarlyWave = 5;
        return wave <= LastEarlyWave ? (92 - 2 * wave) / 100f : 1 - handicap / 10f;
    }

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
    internal static T PickByWeight<T>(IReadOnlyList<(T Item, float Weight)> entries)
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
    SurvivalGift PickGift((SurvivalGiftType, float)[] weights, int wave)
    {
        SurvivalGiftType type = PickByWeight<SurvivalGiftType>(weights);
        return type switch
        {
            SurvivalGiftType.SuperWing => PickWing() ?? CreateGoldGift(wave),
            SurvivalGiftType.Ship => ships.PickShipOrSkin(wave) ?? CreateLittleGoldGift(wave),
            SurvivalGiftType.ShipWithoutSkin => ships.PickShipWithoutSkin(wave) ?? CreateLittleGoldGift(wave),
            SurvivalGiftType.Drone => PickDrone(wave, hasSkin: false) ?? CreateLittleGoldGift(wave),
            SurvivalGiftType.DroneWithSkin => PickDrone(wave, hasSkin: true) ?? CreateGoldGift(wave),
            SurvivalGiftType.Trap => new(type) { Trap = GameRandom.Range(1, TrapKinds + 1) },
            SurvivalGiftType.Gold => CreateGoldGift(wave),
            SurvivalGiftType.LittleGold => CreateLittleGoldGift(wave),
            SurvivalGiftType.Crystal => wave >= FirstCrystalWave && SurvivalRecords.CanGetCrystals
                ? new(type)
                : CreateLittleGoldGift(wave),
            SurvivalGiftType.Evolve => PickEvolveStage() ?? CreateGoldGift(wave),
            SurvivalGiftType.Card => new(type) { Card = PickCard() },
            SurvivalGiftType.EvolveStone => new(type) { Stone = StoneStock.GetKind(StoneLottery.PickRandom()) },
            _ => new(type),
        };
    }

    static SurvivalGift CreateGoldGift(int wave) => new(SurvivalGiftType.Gold) { Amount = GetGold(wave) };

    static SurvivalGift CreateLittleGoldGift(int wave) =>
        new(SurvivalGiftType.LittleGold) { Amount = GetGold(wave) / 10 };

    /// <summary>Returns 100 to 1000 gold. It grows every five waves.</summary>
    static int GetGold(int wave) => Math.Min(100 * (wave / 5) + 100, 1000);

    SurvivalCard PickCard()
    {
        SurvivalCard card = GameRandom.Pick([.. SurvivalCard.All.Where(card => !pickedCards.Contains(card))]);
        pickedCards.Add(card);
        return card;
    }

    /// <summary>Returns null in the master league if the player does not own the drone.</summary>
    SurvivalGift? PickDrone(int wave, bool hasSkin)
    {
        int droneCount = DroneCountByWave.Last(row => wave >= row.From).Drones;
        int drone = GameRandom.Range(1, droneCount + 1);
        if (isMasterLeague)
        {
            if (!Drones.IsOwned(drone))
                return null;
            hasSkin &= Drones.HasSkin(drone, 1);
        }
        return new(hasSkin ? SurvivalGiftType.DroneWithSkin : SurvivalGiftType.Drone) { Drone = drone };
    }

    /// <summary>Returns null in the master league if the player owns no wings.</summary>
    SurvivalGift? PickWing()
    {
        int[] wings =
        [
            .. Enumerable
                .Range(1, WingCount)
                .Where(wing => !isMasterLeague || ProtectedData.Get(SaveKeys.WingsOwned + wing) > 0),
        ];
        return wings.Length > 0 ? new(SurvivalGiftType.SuperWing) { Wing = GameRandom.Pick(wings) } : null;
    }

    /// <summary>
    /// In the master league, the ship evolves one stage at a time, up to the one that the player has unlocked.
    /// </summary>
    SurvivalGift? PickEvolveStage()
    {
        const int MaxStage = 3;
        if (!isMasterLeague)
            return new(SurvivalGiftType.Evolve) { EvolveStage = GameRandom.Range(1, MaxStage + 1) };
        int ship = PlayerController.HasInstance ? PlayerController.Instance.CurrentShip : 1;
        int nextStage = BattleEquipment.EvolveStages[ship] + 1;
        int unlockedStage = Math.Min(MaxStage, PlayerHangar.GetEvolveStage(ship));
        return nextStage <= unlockedStage ? new(SurvivalGiftType.Evolve) { EvolveStage = nextStage } : null;
    }
}
