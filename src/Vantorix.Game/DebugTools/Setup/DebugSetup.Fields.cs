/*
 * Defines the player data and options that developers can edit, tying each label to a save key or
 * to code that reads and writes the value. LoadFields fills the entries from the save data, the
 * rows edit them in memory, and SaveSettings writes them back through the setters below. The
 * arrays Fields and Switches decide which entries take part, and in which order.
 */
namespace Vantorix.Game;

// The fields and switches for the player's data, and what saving them does.
public sealed partial class DebugSetup
{
    const int AllDifficultiesPassed = 3;

    /// <summary>The field for wings can take away those up to this number. It only adds the others.</summary>
    const int LastRemovableWing = 9;

    public readonly SetupField GoldField = SetupField.ForNumber("Gold", SaveKeys.Gold, isProtected: true);
    public readonly SetupField CrystalField = SetupField.ForNumber("Crystals", SaveKeys.Crystals, isProtected: true);
    /// <summary>
    /// Saving a level also passes the levels before it, as the number alone would leave their stars
    /// unchanged.
    /// </summary>
    public readonly SetupField LevelField = SetupField.ForNumber(
        "Campaign level",
        SaveKeys.CampaignLevel,
        PassLevelsBefore,
        isProtected: true
    );
    public readonly SetupField ShipsField = SetupField.ForOwnedItems(
        "Ships",
        GameNumbers.ShipCount,
        static ship => ProtectedData.Get(Ships.GetOwnedKey(ship)),
        SetOwnedShips
    );
    public readonly SetupField WingsField = SetupField.ForOwnedItems(
        "Wings",
        GameNumbers.WingCount,
        ReadWing,
        SetOwnedWings
    );
    public readonly SetupField EndlessMilestoneField = SetupField.ForNumber(
        "Endless milestone",
        EndlessProgress.StageNumberKey
    );
    public readonly SetupField CombatPowerField = SetupField.ForNumber("Combat power", CombatPowerCalculator.CheatKey);
    /// <summary>
    /// Only adds drones: one that is missing from the list stays as it is.
    /// </summary>
    public readonly SetupField DronesField = SetupField.ForOwnedItems(
        "Drones",
        GameNumbers.DroneCount,
        static drone => Drones.IsOwned(drone) ? 1 : 0,
        static drones => SetEach(drones, static drone => ProtectedData.Set(SaveKeys.DroneOwned + drone, 1))
    );
    /// <summary>
    /// Empty as long as the save has no event level. The setter uses only the first number and
    /// raises it to at least 1, so 0 is stored as 1.
    /// </summary>
    public readonly SetupField EventLevelField = new(
        "Event level",
        static () => SaveData.HasKey(EventProgress.LevelKey) ? $"{ProtectedData.Get(EventProgress.LevelKey)}" : "",
        static numbers => ProtectedData.Set(EventProgress.LevelKey, Math.Max(1, numbers[0]))
    );
    /// <summary>
    /// An amount to add to the stock, not the new total.
    /// </summary>
    public readonly SetupField AddedPiecesField = SetupField.ForNumber("Pieces to add", "CheatPiece", AddPieces);
    public readonly SetupField PlanetLevelField = SetupField.ForNumber(
        "Planet level",
        "CheatHeroLevel",
        static level => ProtectedData.Set(SaveKeys.PlanetLevel, level)
    );
    public readonly SetupField MiniBossStageField = SetupField.ForNumber(
        "Mini boss stage",
        "CheatMiniBoss",
        static stage => ProtectedData.Set(SaveKeys.MiniBossStage, stage)
    );
    /// <summary>
    /// The number is the wanted total, but AddCoins takes a change, so the setter passes the
    /// difference: with 300 coins, 500 adds 200 and 100 adds -200.
    /// </summary>
    public readonly SetupField EventCoinField = SetupField.ForNumber(
        "Event coins",
        "CheatEventCoin" + EventRuns.BigEventName,
        static coins =>
            EventCounters.AddCoins(coins - EventCounters.GetCoins(), EventCoinSource.None, TransactionSource.None, null)
    );
    public readonly SetupField RandomMatchShipField = SetupField.ForNumber(
        "Random match ship",
        "CheatRandomShip",
        static ship => RandomMatchShip = ship
    );

    public readonly SetupSwitch SkipTutorialsSwitch = new("Skip tutorials", "SkipTuts");
    /// <summary>
    /// ApplySettings has no option for this one. It works through the key that it shares with
    /// CurrentPlayer.
    /// </summary>
    public readonly SetupSwitch SkipCloudSaveSwitch = new("Skip the cloud save", CurrentPlayer.NewGameKey);

    // ApplySettings sets an option for each of these, where it is explained.
    public readonly SetupSwitch OmitPlayerIdSwitch = new("Requests without an id", "SkipPassword");
    public readonly SetupSwitch AcceptPlainDataSwitch = new("Accept plain data", PlainDataKey, isFlag: true);
    public readonly SetupSwitch AcceptAnyVersionSwitch = new("Accept any version", AnyVersionKey, isFlag: true);
    public readonly SetupSwitch LogRepeatsSwitch = new("Log repeated lines", "LogRepeats");
    /// <summary>
    /// On by default, because LoadFields writes 1 under this key if it is missing.
    /// </summary>
    public readonly SetupSwitch LoggingSwitch = new("Log", LoggingKey);
    public readonly SetupSwitch DisableProfileLogSwitch = new("Disable profile log", ProfileChangeLog.DisabledKey);

    /// <summary>
    /// Built on first use and then kept, so that rows, loading and saving share one array. Its
    /// order is that of the rows, and it also decides which invalid field SaveSettings reports
    /// first. A new field is not shown, loaded or saved until it is listed here.
    /// </summary>
    public SetupField[] Fields =>
        field ??= [
            GoldField,
            CrystalField,
            LevelField,
            ShipsField,
            WingsField,
            DronesField,
            AddedPiecesField,
            CombatPowerField,
            PlanetLevelField,
            MiniBossStageField,
            EndlessMilestoneField,
            EventLevelField,
            EventCoinField,
            RandomMatchShipField,
        ];

    public SetupSwitch[] Switches =>
        field ??= [
            SkipTutorialsSwitch,
            LoggingSwitch,
            LogRepeatsSwitch,
            SkipCloudSaveSwitch,
            OmitPlayerIdSwitch,
            AcceptPlainDataSwitch,
            AcceptAnyVersionSwitch,
            DisableProfileLogSwitch,
        ];

    static void AddPieces(int pieces)
    {
        // "MGBuffer" is what the profile log calls the developers' tools.
        ItemStock.AddOrSpendShipPieces(pieces, PieceSource.MGBuffer, null, TransactionSource.None);
    }

    /// <summary>
    /// For level 39, levels 1 to 38 get their stars and 39 stays as it is. Stars of later levels
    /// are not removed, so a lower number does not undo a higher one.
    /// </summary>
    static void PassLevelsBefore(int level)
    {
        // Rounds down, so the result grows only when the level reaches the next multiple of
        // LevelsPerBoss.
        ProtectedData.Set(SaveKeys.HighestBossLevelSeen, level / BossRecord.LevelsPerBoss);
        for (int passed = 1; passed < level; passed++)
            ProtectedData.Set(SaveKeys.LevelStars + passed, AllDifficultiesPassed);
    }

    /// <summary>
    /// Writes every ship, so the list must be complete: "1,3" takes ship 2 away.
    /// </summary>
    static void SetOwnedShips(int[] ships)
    {
        for (int ship = 1; ship <= GameNumbers.ShipCount; ship++)
            ProtectedData.Set(Ships.GetOwnedKey(ship), ships.Contains(ship) ? 1 : 0);
    }

    /// <summary>Adds the wings in the list, and takes away those of the first nine that are not in it.</summary>
    static void SetOwnedWings(int[] wings)
    {
        // Clearing comes first, or it would wipe what the list has just set. With 2 and 10 in the
        // list, wings 1 to 9 go to 0, then 2 and 10 to 1.
        for (int wing = 1; wing <= LastRemovableWing; wing++)
            WriteWing(wing, 0);
        SetEach(wings, static wing => WriteWing(wing, 1));
    }

    static void SetEach(int[] numbers, Action<int> set) => Array.ForEach(numbers, set);

    public static int ReadWing(int wing) => ReadProtected(SaveKeys.WingsOwned + wing);

    public static void WriteWing(int wing, int value) => WriteProtected(value, SaveKeys.WingsOwned + wing);

    public static int ReadProtected(string key) => ProtectedData.DecodeValue(SaveData.GetString(key));

    public static void WriteProtected(int value, string key) =>
        SaveData.SetString(key, ProtectedData.EncodeValue(value), canWait: false);
}
