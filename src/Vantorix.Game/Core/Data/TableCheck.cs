namespace Vantorix.Game;

/// <summary>The data check for tables, which reads each with the same code as the game.</summary>
static class TableCheck
{
    static readonly (string File, Func<IEnumerable<string>> Read)[] Tables =
    [
        ("Levels/Campaign.txt", Levels),
        ("Levels/Planets.txt", static () => WaveFileReader.FindErrors(PlanetWaves.File)),
        ("Levels/Missions.txt", static () => WaveFileReader.FindErrors("Levels/Missions")),
        ("Levels/Guardian.txt", static () => WaveFileReader.FindErrors(GuardianWaves.File)),
        ("Levels/Hell.txt", static () => WaveFileReader.FindErrors(HellLevels.File)),
        ("Bosses/Campaign.txt", Bosses),
        ("Patterns/Volleys.txt", EnemyVolley.FindErrors),
        (
            "Tables/DifficultyPacks.json",
            static () => CheckLoaded(Assets.FreshData<PackDataConfig>("Tables/DifficultyPacks"))
        ),
        (
            "01 FendrelJson/BattlePass.json",
            static () => CheckLoaded(Assets.FreshData<List<BattlePass>>("01 FendrelJson/BattlePass"))
        ),
        (
            "01 FendrelJson/WeekyQuest.json",
            static () => CheckLoaded(Assets.FreshData<List<WeeklyQuest>>("01 FendrelJson/WeekyQuest"))
        ),
        ("01 FendrelJson/LevelDesign.json", FlyAttacks),
        ("Tables/Packs.txt", Packs.FindErrors),
        ("Tables/Products.txt", Products),
        ("Tables/Shop.txt", ShopShelves.FindErrors),
        ("Tables/Wheels.txt", WheelTable.FindErrors),
        ("Tables/MatrixItems.txt", static () => CheckReadable(static () => MatrixItem.Of(MatrixRank.RANK_S))),
        ("Quests/Daily.xml", static () => CheckReadable(static () => NewQuestManager.instance.Daily.Table)),
        ("Quests/Weekly.xml", static () => CheckReadable(static () => NewQuestManager.instance.Weekly.Table)),
        ("Tables/RewardIcons.txt", Rewards.IconErrors),
        ("UniverseX/Talents.txt", static () => CheckReadable(static () => UniverseXTalent.All)),
        (
            "Tables/PilotLevels.tsv",
            static () => Assets.Exists("Tables/PilotLevels") ? [] : ["Tables/PilotLevels.tsv is missing"]
        ),
        ("Tables/OffensiveWords.txt", static () => CheckReadable(static () => MGProfanityFilter.BadWords)),
        ("Tables/SaveRecord.txt", SaveRecord.FindErrors),
        ("Tables/Countries.txt", FlagManager.FindErrors),
        ("Settings/Store.json", static () => CheckReadable(static () => StoreSettings.Current)),
        ("Settings/Services.json", static () => CheckReadable(static () => ServiceSettings.Current)),
    ];

    public static void Register()
    {
        foreach ((string file, Func<IEnumerable<string>> read) in Tables)
            DataCheck.Register(file, read);
    }

    /// <summary>The reader has already reported what is wrong with the file.</summary>
    static IEnumerable<string> CheckLoaded(object? table) =>
        table == null ? ["A table cannot be read; another error says why."] : [];

    static IEnumerable<string> CheckReadable(Func<object?> read)
    {
        _ = read();
        return [];
    }

    static IEnumerable<string> Levels()
    {
        for (int level = 1; level <= GameNumbers.MAX_LEVEL; level++)
        {
            for (int wave = 1; wave <= LevelLibrary.WaveCount(level); wave++)
            {
                if (ErrorOf(() => LevelLibrary.Plan(level, wave)) is { } error)
                    yield return $"Levels/Campaign.txt: level {level}, wave {wave}: {error}";
            }
        }
    }

    static IEnumerable<string> Bosses() =>
        from boss in Enumerable.Range(1, GameNumbers.TOTAL_BOSS)
        let error = BossBook.FindError(boss)
        where error != null
        select $"Bosses/Campaign.txt: boss {boss} {error}";

    /// <summary>If the packs cannot be read, their own check reports it, rather than every product.</summary>
    static IEnumerable<string> Products() =>
        from product in ErrorOf(static () => Packs.Names) == null ? ProductCatalog.All : []
        let error = ErrorOf(() => product.Goods)
        where error != null
        select $"Tables/Products.txt: {product.Id}: {error}";

    /// <summary>Reading stops at a bad row, so the last level is missing then.</summary>
    static IEnumerable<string> FlyAttacks() =>
        LoadLevelDesign.Of(GameNumbers.MAX_LEVEL) != null
            ? []
            : ["01 FendrelJson/LevelDesign.json: not all rows can be read"];

    static string? ErrorOf(Func<object?> read)
    {
        try
        {
            return read() == null ? "it does not exist" : null;
        }
        catch (Exception error)
        {
            return error.Message;
        }
    }
}
