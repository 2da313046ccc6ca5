/*
 * Defines which player data and test options can be edited, and how each is read from and written
 * to the save data. LoadFields fills the objects in Fields and Switches, the controls edit them in
 * memory, and OnSave checks the fields and then writes both arrays. An empty field is skipped on
 * saving, so its data stays unchanged. Some fields also run a callback on saving that brings
 * related data into line.
 */
namespace Vantorix.Game;

public sealed partial class MGDebugSetup
{
    const int AllDifficultiesPassed = 3;
    /// <summary>
    /// OwnWings clears wings 1 to 9 before it adds the listed ones. Wings with higher numbers stay
    /// owned even when they are missing from the list.
    /// </summary>
    const int LastRemovableWing = 9;

    /// <summary>
    /// Read once per component, when the key of ifEventCoin is built. A later change of the event
    /// name does not alter that key.
    /// </summary>
    static string Event => GAMESTATE.nameEvent;

    public readonly SetupField ifGold = SetupField.Number("Gold", SaveKeys.GOLD, encoded: true);
    public readonly SetupField ifCrystal = SetupField.Number("Crystals", SaveKeys.CRYSTAl, encoded: true);
    public readonly SetupField ifLevelUnlock = SetupField.Number(
        "Campaign level",
        SaveKeys.LEVEL,
        PassLevelsBefore,
        encoded: true
    );
    public readonly SetupField ifBossUnlock = SetupField.Number("Terra", "Terra", encoded: true);
    public readonly SetupField ifGunUnlocks = SetupField.Owned(
        "Ships",
        GameNumbers.MAX_SHIP,
        static ship => DecodeData.Get(UpgradeWP.GetSpaceShipPrefsNew(ship)),
        OwnShips
    );
    public readonly SetupField ifWingUnlocks = SetupField.Owned("Wings", GameNumbers.MAX_WING, GetSuperWing, OwnWings);
    public readonly SetupField ifEndlessWaveStage = SetupField.Number(
        "Endless milestone",
        EndlessLevelGenerator.MilestoneKey
    );
    public readonly SetupField ifCombatPower = SetupField.Number("Combat power", CombatPowerManager.CheatKey);
    /// <summary>
    /// Saving only adds drones. If 1, 2 and 3 are owned and the field says "2", all three remain,
    /// and the next load shows "1,2,3" again.
    /// </summary>
    public readonly SetupField ifDrones = SetupField.Owned(
        "Drones",
        GameNumbers.MAX_DRONE,
        ItemManager.GetMiniShip,
        static drones => SetEach(drones, static drone => DecodeData.Set(SaveKeys.MINI_SHIP + drone, 1))
    );
    /// <summary>
    /// Looks up LevelKey on each read and write instead of fixing it at construction. Without a
    /// stored level the field is empty, and a typed 0 is stored as 1.
    /// </summary>
    public readonly SetupField ifEventLevel = new(
        "Event level",
        static () => MGEncryptedData.HasKey(EventProgress.LevelKey) ? $"{DecodeData.Get(EventProgress.LevelKey)}" : "",
        static numbers => DecodeData.Set(EventProgress.LevelKey, Math.Max(1, numbers[0]))
    );
    /// <summary>
    /// An amount to add, not a total. The number is also kept under its own key and loaded again,
    /// so saving 50 twice adds 100 pieces unless the field is emptied in between.
    /// </summary>
    public readonly SetupField ifPiece = SetupField.Number(
        "Pieces to add",
        "CheatPiece",
        static pieces => ItemManager.AddPiece(pieces, PieceSource.MGBuffer, null, TransactionSource.None)
    );
    /// <summary>
    /// The field loads the number last saved here from its own key, not the hero's present level,
    /// which may have changed in play. The same goes for the mini boss stage.
    /// </summary>
    public readonly SetupField ifHeroLevel = SetupField.Number(
        "Hero level",
        "CheatHeroLevel",
        static level => DecodeData.Set(SaveKeys.LEVEL_HERO, level)
    );
    public readonly SetupField ifMiniBossStage = SetupField.Number(
        "Mini boss stage",
        "CheatMiniBoss",
        static stage => DecodeData.Set(SaveKeys.MINI_BOSS_STAGE, stage)
    );
    /// <summary>
    /// Turns the wanted total into a difference, because AddEventCoin adds: with 120 coins,
    /// entering 100 adds -20.
    /// </summary>
    public readonly SetupField ifEventCoin = SetupField.Number(
        "Event coins",
        "CheatEventCoin" + Event,
        static coins =>
            ItemManager.AddEventCoin(
                coins - ItemManager.GetEventCoin(),
                EventCoinSource.NONE,
                TransactionSource.None,
                null
            )
    );
    /// <summary>
    /// Loading only fills the field; testRandomShip is set when the fields are saved. A minus sign
    /// fails validation, so 0 is the way to ask for a random ship.
    /// </summary>
    public readonly SetupField ifRandomShip = SetupField.Number(
        "Random match ship",
        "CheatRandomShip",
        static ship => testRandomShip = ship
    );

    public readonly SetupSwitch tSkipTuts = new("Skip tutorials", "SkipTuts");
    public readonly SetupSwitch tSkipSync = new("Skip the cloud save", CurrentPlayer.NewGameKey);
    public readonly SetupSwitch tSkipPassword = new("Requests without an id", "SkipPassword");
    /// <summary>
    /// Must be a flag, because the skipEncValid property reads the same key as a boolean.
    /// ApplySettings writes through that property, so this switch is stored even without OnSave.
    /// The same holds for tSkipLastVer.
    /// </summary>
    public readonly SetupSwitch tSkipEncValid = new("Accept plain data", PlainDataKey, isFlag: true);
    public readonly SetupSwitch tSkipLastVer = new("Accept any version", AnyVersionKey, isFlag: true);
    public readonly SetupSwitch tLogRepeats = new("Log repeated lines", "LogRepeats");
    public readonly SetupSwitch tLogging = new("Log", LoggingKey);
    public readonly SetupSwitch tDisableUpb = new("Disable profile log", UpdateProfileBehaviour.DisabledKey);

    /// <summary>
    /// Built on first use and then reused, so all callers share the same objects and their edits.
    /// The order is that of display, validation and saving. A field missing here would be neither
    /// shown nor saved.
    /// </summary>
    public SetupField[] Fields =>
        field ??= [
            ifGold,
            ifCrystal,
            ifLevelUnlock,
            ifGunUnlocks,
            ifWingUnlocks,
            ifDrones,
            ifPiece,
            ifCombatPower,
            ifHeroLevel,
            ifMiniBossStage,
            ifEndlessWaveStage,
            ifBossUnlock,
            ifEventLevel,
            ifEventCoin,
            ifRandomShip,
        ];

    public SetupSwitch[] Switches =>
        field ??= [
            tSkipTuts,
            tLogging,
            tLogRepeats,
            tSkipSync,
            tSkipPassword,
            tSkipEncValid,
            tSkipLastVer,
            tDisableUpb,
        ];

    /// <summary>
    /// For level 39 this stores 39 / 4 = 9 as the boss level and marks levels 1 to 38 as passed.
    /// Levels 0 and 1 mark nothing. Choosing a lower level later leaves earlier marks in place.
    /// </summary>
    static void PassLevelsBefore(int level)
    {
        DecodeData.Set(SaveKeys.LEVEL_BOSS, level / 4);
        for (int passed = 1; passed < level; passed++)
            DecodeData.Set(SaveKeys.PASS_CAMPAIGN + passed, AllDifficultiesPassed);
    }

    /// <summary>
    /// The list replaces the present ships: those not listed are set to 0, and numbers above
    /// MAX_SHIP are ignored.
    /// </summary>
    static void OwnShips(int[] ships)
    {
        for (int ship = 1; ship <= GameNumbers.MAX_SHIP; ship++)
            DecodeData.Set(UpgradeWP.GetSpaceShipPrefsNew(ship), ships.Contains(ship) ? 1 : 0);
    }

    /// <summary>Removes older wings that are not in the list. Newer wings can only be added.</summary>
    static void OwnWings(int[] wings)
    {
        // Clearing has to come first, or it would remove the wings just added. With "2,12", wings
        // 1 to 9 are cleared and then 2 and 12 are set.
        for (int wing = 1; wing <= LastRemovableWing; wing++)
            SetSuperWing(wing, 0);
        SetEach(wings, static wing => SetSuperWing(wing, 1));
    }

    static void SetEach(int[] numbers, Action<int> set) => Array.ForEach(numbers, set);

    public static int GetSuperWing(int wing) => ReadCode(SaveKeys.SUPER_WING + wing);

    public static void SetSuperWing(int wing, int value) => WriteCode(value, SaveKeys.SUPER_WING + wing);

    public static int ReadCode(string key) => DecodeData.DecodeValue(MGEncryptedData.GetString(key));

    public static void WriteCode(int value, string key) =>
        MGEncryptedData.SetString(key, DecodeData.EncodeValue(value), skipSaveGap: true);
}
