namespace Vantorix.Game;

// Draws the ship, skin, drone or wing of a gift.
public sealed partial class SurvivalGiftLottery
{
    const int ShipCount = 10;
    const int WingCount = 10;

    /// <summary>Number of the first of the three strongest ships.</summary>
    const int FirstStrongShip = 8;

    /// <summary>
    /// How often each of the ten ships is drawn. A row applies to all waves up to its number that have no earlier row.
    /// </summary>
    static readonly (int UpTo, float[] Weights)[] ShipWeightsByWave =
    [
        (1, [15, 15, 15, 15, 15, 15, 4, 3, 2, 1]),
        (2, [0, 0, 0, 24, 24, 23, 23, 3, 2, 1]),
        (4, [13, 13, 13, 13, 13, 13, 13, 4, 3, 2]),
        (5, [0, 0, 0, 0, 25, 24, 23, 23, 3, 2]),
        (9, [12, 12, 12, 12, 12, 12, 10, 10, 5, 3]),
        (10, [0, 0, 0, 0, 0, 25, 24, 24, 24, 3]),
        (15, [11, 11, 11, 11, 11, 11, 10, 10, 10, 4]),
        (16, [0, 0, 0, 0, 0, 0, 25, 25, 25, 25]),
        (int.MaxValue, [10, 10, 10, 10, 10, 10, 10, 10, 10, 10]),
    ];

    /// <summary>By ship: the wave from which its skins become more frequent.</summary>
    static readonly int[] FirstSkinWaveByShip = [1, 2, 2, 3, 4, 5, 6, 7, 10, 16];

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

    /// <summary>The last ship of the sequence that players of the master league go through.</summary>
    int lastMasterShip = 1;

    /// <summary>
    /// Continues the sequence of ships in the master league after a ship that the player got earlier.
    /// </summary>
    public void SkipMasterShipsTo(int ship) => lastMasterShip = Math.Max(lastMasterShip, ship);

    static int CurrentShip => PlayerController.HasInstance ? PlayerController.Instance.CurrentShip : 1;

    /// <summary>Draws a ship with a skin, or without one. Returns null if the player may not have it.</summary>
    SurvivalGift? PickShipOrSkin(int wave)
    {
        if (isMaster)
            return PickMasterShipOrSkin(wave);
        int ship = PickAnyShip(wave);
        int skin = PickSkin(ship, wave);
        return skin == 0 ? new(SurvivalGiftType.Ship, ship) : new(SurvivalGiftType.Skin, ship, skin);
    }

    /// <summary>In the master league, a skin is for another ship than a gift without a skin.</summary>
    SurvivalGift? PickMasterShipOrSkin(int wave)
    {
        int shipForSkin = PickShipForSkin();
        int skin = PickSkin(shipForSkin, wave);
        if (skin == 0)
            return PickMasterShip() is { } ship ? new(SurvivalGiftType.Ship, ship) : null;
        // Take a lower skin if the player does not own this one.
        while (skin > 0 && !IsOwnedUnusedSkin(shipForSkin, skin))
            skin--;
        return skin == 0 ? null : new(SurvivalGiftType.Skin, shipForSkin, skin);
    }

    /// <summary>Draws the number of a ship. Returns null if the player may not have any.</summary>
    int? PickShip(int wave) => isMaster ? PickMasterShip() : PickAnyShip(wave);

    int PickAnyShip(int wave)
    {
        // Each win of the day delays the better ships by two waves.
        int delayedWave = wave - 2 * wins;
        float[] weights = ShipWeightsByWave.First(row => delayedWave <= row.UpTo).Weights;
        return PickByWeight([.. weights.Select(static (weight, index) => (index + 1, weight))]);
    }

    /// <summary>
    /// Returns the player's own ships one after the other, and after that random ones of the three strongest.
    /// </summary>
    int? PickMasterShip()
    {
        lastMasterShip++;
        if (lastMasterShip <= ShipCount && Ships.IsOwned(lastMasterShip))
            return lastMasterShip;
        int[] strongShips =
        [
            .. Enumerable
                .Range(FirstStrongShip, ShipCount - FirstStrongShip + 1)
                .Where(static ship => Ships.IsOwned(ship) && ship != CurrentShip),
        ];
        return strongShips.Length > 0 ? GameRandom.Pick(strongShips) : null;
    }

    /// <summary>
    /// Draws a skin from 1 to 4, or 0 for none. The later the wave, the more often there is one, and the better it is.
    /// </summary>
    int PickSkin(int ship, int wave)
    {
        const int MaxWaves = 20;
        int delay = ship switch
        {
            < 7 => 0,
            7 => handicap / 3,
            8 => handicap / 2,
            _ => handicap,
        };
        int wavesWithMoreSkins = Math.Clamp(wave - FirstSkinWaveByShip[ship - 1] - delay, 0, MaxWaves);
        // The chances of the skins in percent.
        float first = (isMaster ? 30 : 20) + 0.5f * wavesWithMoreSkins;
        float second = isMaster ? 20 + 0.5f * wavesWithMoreSkins : 10 + wavesWithMoreSkins;
        float thirdAndFourth = isMaster ? second : 10 + 1.5f * wavesWithMoreSkins;
        return PickByWeight([
            (0, Math.Max(0, 100 - first - second - thirdAndFourth)),
            (1, first),
            (2, second),
            (3, thirdAndFourth / 2),
            (4, thirdAndFourth / 2),
        ]);
    }

    /// <summary>
    /// Draws the ship of a skin. Players who already fly one of the best ships get one of the three strongest.
    /// </summary>
    static int PickShipForSkin()
    {
        int current = CurrentShip;
        if (current >= ShipCount - 1)
            return GameRandom.Range(FirstStrongShip, ShipCount + 1);
        // The current ship or the next one.
        return GameRandom.Range(current, current + 2);
    }

    /// <summary>Returns whether the player owns the skin but does not use it at the moment.</summary>
    static bool IsOwnedUnusedSkin(int ship, int skin) =>
        Skins.IsOwned(ship, skin) && BattleSkins.GetSkinRef(ship) != skin;

    SurvivalGift? PickDrone(int wave, bool isSkinPicked)
    {
        int droneCount = DroneCountByWave.Last(row => wave >= row.From).Drones;
        int drone = GameRandom.Range(1, droneCount + 1);
        if (isMaster && !Drones.IsOwned(drone))
            return null;
        bool hasSkin = isSkinPicked && (!isMaster || Drones.HasSkin(drone, 1));
        return new(hasSkin ? SurvivalGiftType.DroneWithSkin : SurvivalGiftType.Drone, drone);
    }

    SurvivalGift? PickWing()
    {
        int[] wings =
        [
            .. Enumerable
                .Range(1, WingCount)
                .Where(wing => !isMaster || ProtectedData.Get(SaveKeys.WingsOwned + wing) > 0),
        ];
        return wings.Length > 0 ? new(SurvivalGiftType.SuperWing, GameRandom.Pick(wings)) : null;
    }

    /// <summary>
    /// In the master league, the ship evolves one level at a time, up to the level that the player has unlocked.
    /// </summary>
    SurvivalGift? PickEvolveStage()
    {
        const int MaxLevel = 3;
        if (!isMaster)
            return new(SurvivalGiftType.Evolve, GameRandom.Range(1, MaxLevel + 1));
        int nextLevel = BattleEquipment.EvolveStages[CurrentShip] + 1;
        int unlockedLevel = Math.Min(MaxLevel, PlayerHangar.GetEvolveStage(CurrentShip));
        return nextLevel <= unlockedLevel ? new(SurvivalGiftType.Evolve, nextLevel) : null;
    }
}
