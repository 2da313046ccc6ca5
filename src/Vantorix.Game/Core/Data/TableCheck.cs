/*
 * Pairs each data file with a function that reads it and returns its errors as text, and hands
 * these pairs to DataCheck. Some tables bring their own FindErrors; the others go through a method
 * here. CheckLoaded is for readers that return null on failure, and CheckReadable for those that
 * throw. The checks of levels, bosses and products look at single entries, so that one bad entry
 * does not hide the next.
 */
namespace Vantorix.Game;

/// <summary>The data check for tables, which reads each with the same code as the game.</summary>
static class TableCheck
{
    /// <summary>Options that only waves of the campaign can have. The check reports them in other files.</summary>
    static readonly string[] CampaignOptions = ["gun", "rescue", "rockets", "sweep", "trap"];

    /// <summary>
    /// The entries hold functions, so building this array reads no table. A function must return an
    /// empty sequence if its file is right. The file name is only a label here: the reader chooses
    /// its own path, so both must be changed together.
    /// </summary>
    static readonly (string File, Func<IEnumerable<string>> Read)[] Tables =
    [
        ("Levels/Campaign.txt", CheckLevels),
        (
            "Levels/Planets.txt",
            static () => WaveFileReader.FindErrors(PlanetWaves.WaveFile, [.. CampaignOptions, "placed"])
        ),
        ("Levels/Missions.txt", static () => WaveFileReader.FindErrors("Levels/Missions", "placed", "trap")),
        (
            "Levels/Guardian.txt",
            static () => WaveFileReader.FindErrors(GuardianWaves.WaveFile, [.. CampaignOptions, "placed"])
        ),
        ("Levels/Hell.txt", static () => WaveFileReader.FindErrors(HellLevels.WaveFile, CampaignOptions)),
        ("Bosses/Campaign.txt", CheckBosses),
        ("Patterns/Bullets.txt", BulletLooks.FindErrors),
        ("Patterns/Volleys.txt", EnemyVolley.FindErrors),
        (
            "Tables/DifficultyPacks.json",
            static () => CheckLoaded(Assets.LoadCopy<CampaignDifficultySettings>("Tables/DifficultyPacks"))
        ),
        (
            "Quests/MissionTrack.json",
            static () => CheckLoaded(Assets.LoadCopy<List<MissionTrackQuest>>("Quests/MissionTrack"))
        ),
        (
            "Quests/WeeklyHunt.json",
            static () => CheckLoaded(Assets.LoadCopy<List<WeeklyHuntStep>>("Quests/WeeklyHunt"))
        ),
        ("Tables/LevelDesign.json", CheckDiveAttacks),
        ("Tables/GameNumbers.json", CheckGameNumbers),
        ("Tables/Packs.txt", PackTable.FindErrors),
        ("Tables/Products.txt", CheckProducts),
        ("Tables/Shop.txt", ShopContents.FindErrors),
        ("Tables/Wheels.txt", WheelTable.FindErrors),
        ("Tables/MatrixItems.txt", static () => CheckReadable(static () => MatrixItem.GetItems(MatrixRank.S))),
        ("Quests/Daily.xml", static () => CheckReadable(static () => QuestManager.Instance.Daily.Table)),
        ("Quests/Weekly.xml", static () => CheckReadable(static () => QuestManager.Instance.Weekly.Table)),
        ("Tables/RewardIcons.txt", Rewards.FindIconErrors),
        ("UniverseX/Talents.txt", static () => CheckReadable(static () => UniverseXTalentTree.All)),
        ("Tables/PilotLevels.tsv", PilotLevelTable.FindErrors),
        ("Tables/OffensiveWords.txt", static () => CheckReadable(static () => ProfanityFilter.BadWords)),
        ("Tables/SaveRecord.txt", SavedGameLayout.FindErrors),
        ("Tables/Countries.txt", Countries.FindErrors),
        ("Settings/Store.json", static () => CheckReadable(static () => StoreSettings.Current)),
        ("Settings/Services.json", static () => CheckReadable(static () => ServiceSettings.Current)),
        ("Settings/Support.json", static () => CheckLoaded(Assets.LoadCopy<SupportSettings>("Settings/Support"))),
    ];

    /// <summary>
    /// Must be called before the data check runs, as nothing else here hands over the table checks.
    /// </summary>
    public static void Register()
    {
        foreach ((string file, Func<IEnumerable<string>> read) in Tables)
            DataCheck.Register(file, read);
    }

    /// <summary>The reader has already reported what is wrong with the file.</summary>
    static IEnumerable<string> CheckLoaded(object? table) =>
        table == null ? ["A table cannot be read; another error says why."] : [];

    /// <summary>Reads a table that throws an exception if it is wrong. The data check reports that.</summary>
    static IEnumerable<string> CheckReadable(Func<object?> read)
    {
        // Only the evaluation matters, and the value is dropped. A null counts as readable here,
        // unlike in FindError. This method is no iterator, so the exception comes at the call and
        // not when the result is enumerated.
        _ = read();
        return [];
    }

    /// <summary>
    /// Compares the last level in the file with the constant first, then builds the plan of every
    /// wave. As an iterator, it does this work only while the caller enumerates the errors.
    /// </summary>
    static IEnumerable<string> CheckLevels()
    {
        if (LevelLibrary.LastLevel != CampaignLevels.Count)
            yield return $"Levels/Campaign.txt: the last level is {LevelLibrary.LastLevel}, "
                + $"but {nameof(CampaignLevels)}.{nameof(CampaignLevels.Count)} is {CampaignLevels.Count}";
        for (int level = 1; level <= GameNumbers.CampaignLevelCount; level++)
        {
            // Waves count from 1, like levels, and the last one is included. A level with a wave
            // count of 0 is passed over without an error.
            for (int wave = 1; wave <= LevelLibrary.GetWaveCount(level); wave++)
            {
                // The lambda captures the loop variables, which is fine because FindError calls it
                // at once. An error reads like "level 3, wave 2: it does not exist".
                if (FindError(() => LevelLibrary.GetPlan(level, wave)) is { } error)
                    yield return $"Levels/Campaign.txt: level {level}, wave {wave}: {error}";
            }
        }
    }

    /// <summary>
    /// The second argument of Range is a count, so the last boss checked is FirstBoss + BossCount.
    /// For example, a first boss of 0 and a count of 5 would check 0 to 5.
    /// </summary>
    static IEnumerable<string> CheckBosses() =>
        from boss in Enumerable.Range(LevelLibrary.FirstBoss, GameNumbers.BossCount + 1)
        let error = BossEntry.FindError(boss)
        where error != null
        select $"Bosses/Campaign.txt: boss {boss} {error}";

    /// <summary>If the packs cannot be read, their own check reports it, rather than every product.</summary>
    static IEnumerable<string> CheckProducts()
    {
        // This is evaluated at once, while the query below runs only when the caller enumerates
        // it.
        bool arePacksReadable = FindError(static () => PackTable.Names) == null;
        if (!arePacksReadable)
            return [];
        // Each product is read in its own FindError call, so the check goes on after a product
        // that throws.
        return from product in ProductCatalog.All
            let error = FindError(() => product.Contents)
            where error != null
            select $"Tables/Products.txt: {product.Id}: {error}";
    }

    /// <summary>
    /// There is no catch here: an exception goes to the caller, as with CheckReadable.
    /// </summary>
    static IEnumerable<string> CheckGameNumbers()
    {
        // This reads the numbers of effects in the file, and throws an exception if they are wrong.
        ImpactEffectCounter.ResetCounts();
        return [];
    }

    /// <summary>Reading stops at a bad row, so the last level is missing then.</summary>
    static IEnumerable<string> CheckDiveAttacks() =>
        FlyAttackTable.Find(GameNumbers.CampaignLevelCount) != null
            ? []
            :
            [
                $"Tables/LevelDesign.json: there is no row for level {GameNumbers.CampaignLevelCount}, or one before it cannot be read",
            ];

    /// <summary>
    /// Turns the outcome of a read into text: null if it gave a value, a fixed text if it gave
    /// null, and the message if it threw an exception. Callers add the file and the entry in front.
    /// </summary>
    static string? FindError(Func<object?> read)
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
