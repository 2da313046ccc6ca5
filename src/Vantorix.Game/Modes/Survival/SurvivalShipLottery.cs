namespace Vantorix.Game;

/// <summary>
/// Draws the ships and skins among the gifts of a survival race. Usually, the player is lent any ship, and the wave
/// decides how good it is. In the master league, players only get their own ships and skins.
/// </summary>
/// <param name="wins">Number of races that the player has won today.</param>
/// <param name="handicap">See <see cref="SurvivalGiftLottery.CalculateTodaysHandicap"/>.</param>
sealed class SurvivalShipLottery(bool isMasterLeague, int wins, int handicap)
{
    const int ShipCount = 10;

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

    /// <summary>The last ship that was offered or taken in the master league, where they come in their order.</summary>
    int lastOwnShip = 1;

    static int CurrentShip => PlayerController.HasInstance ? PlayerController.Instance.CurrentShip : 1;

    /// <summary>
    /// Must be called when the player takes a ship, so that the master league does not offer a worse one later.
    /// </summary>
    public void OnShipTaken(int ship) => lastOwnShip = Math.Max(lastOwnShip, ship);

    /// <summary>Draws a ship, sometimes with a skin. Returns null if the player may not have it.</summary>
    public SurvivalGift? PickShipOrSkin(int wave)
    {
        if (isMasterLeague)
            return PickOwnSkinOrShip(wave);
        int ship = PickLentShip(wave);
        return CreateGift(ship, PickSkin(ship, wave));
    }

    /// <summary>Draws a ship without a skin. Returns null if the player may not have any.</summary>
    public SurvivalGift? PickShipWithoutSkin(int wave)
    {
        int? ship = isMasterLeague ? PickNextOwnShip() : PickLentShip(wave);
        return ship is { } number ? new(SurvivalGiftType.ShipWithoutSkin) { Ship = number } : null;
    }

    static SurvivalGift CreateGift(int ship, int skin) =>
        new(skin == 0 ? SurvivalGiftType.Ship : SurvivalGiftType.Skin) { Ship = ship, Skin = skin };

    /// <summary>Draws any of the ten ships.</summary>
    int PickLentShip(int wave)
    {
        // Each win of the day delays the better ships by two waves.
        int delayedWave = wave - 2 * wins;
        float[] weights = ShipWeightsByWave.First(row => delayedWave <= row.UpTo).Weights;
        return SurvivalGiftLottery.PickByWeight([.. weights.Select(static (weight, index) => (index + 1, weight))]);
    }

    /// <summary>
    /// Draws a skin for the ship that the player flies, or for the next one. If chance decides against a skin, the gift
    /// is the next of the player's ships.
    /// </summary>
    SurvivalGift? PickOwnSkinOrShip(int wave)
    {
        int shipForSkin = PickShipForSkin();
        int skin = PickSkin(shipForSkin, wave);
        if (skin == 0)
            return PickNextOwnShip() is { } ship ? CreateGift(ship, skin: 0) : null;
        // Take a lower skin if the player does not own this one.
        while (skin > 0 && !IsOwnedUnusedSkin(shipForSkin, skin))
            skin--;
        return skin == 0 ? null : CreateGift(shipForSkin, skin);
    }

    /// <summary>
    /// Returns the ship after the last one. If the player does not own it, returns one of the three strongest instead.
    /// </summary>
    int? PickNextOwnShip()
    {
        lastOwnShip++;
        if (lastOwnShip <= ShipCount && Ships.IsOwned(lastOwnShip))
            return lastOwnShip;
        int[] strongShips =
        [
            .. Enumerable
                .Range(FirstStrongShip, ShipCount - FirstStrongShip + 1)
                .Where(static ship => Ships.IsOwned(ship) && ship != CurrentShip),
        ];
        return strongShips.Length > 0 ? GameRandom.Pick(strongShips) : null;
    }

    /// <summary>
    /// Returns the current ship or the next one. Players who already fly one of the two best ships get one of the three
    /// strongest.
    /// </summary>
    static int PickShipForSkin()
    {
        int current = CurrentShip;
        return current >= ShipCount - 1
            ? GameRandom.Range(FirstStrongShip, ShipCount + 1)
            : GameRandom.Range(current, current + 2);
    }

    /// <summary>
    /// Draws a skin from 1 to 4, or 0 for none. The later the wave, the more often there is one, and the better it is.
    /// </summary>
    int PickSkin(int ship, int wave)
    {
        const int MaxWaves = 20;
        // The handicap delays the skins of the strongest ships.
        int delay = ship switch
        {
            < 7 => 0,
            7 => handicap / 3,
            8 => handicap / 2,
            _ => handicap,
        };
        int wavesWithMoreSkins = Math.Clamp(wave - FirstSkinWaveByShip[ship - 1] - delay, 0, MaxWaves);
        // The chances of the skins in percent.
        float first = (isMasterLeague ? 30 : 20) + 0.5f * wavesWithMoreSkins;
        float second = isMasterLeague ? 20 + 0.5f * wavesWithMoreSkins : 10 + wavesWithMoreSkins;
        float thirdAndFourth = isMasterLeague ? second : 10 + 1.5f * wavesWithMoreSkins;
        return SurvivalGiftLottery.PickByWeight([
            (0, Math.Max(0, 100 - first - second - thirdAndFourth)),
            (1, first),
            (2, second),
            (3, thirdAndFourth / 2),
            (4, thirdAndFourth / 2),
        ]);
    }

    /// <summary>Returns whether the player owns the skin but does not use it at the moment.</summary>
    static bool IsOwnedUnusedSkin(int ship, int skin) => Skins.IsOwned(ship, skin) && BattleSkins.GetSkin(ship) != skin;
}
