namespace Vantorix.Game;

/// <summary>How far the player has come in the endless mode. All of it is saved.</summary>
/// <remarks>
/// The mode consists of stages. The player completes a stage by beating its last wave, and then goes on to the next
/// one. After a defeat, the next run does not start from the beginning of the stage, but after the last boss that was
/// defeated in it. For example, stage 7 has bosses in the waves 10, 20, 30 and 40. After a defeat in wave 27, the next
/// run starts in wave 21.
/// </remarks>
public static class EndlessProgress
{
    internal const string StageNumberKey = "mileStoneWave";
    const string MostPassedWavesKey = "highestEndlessWave";
    const string SavedWaveIndexKey = "EndlessWaveIndex";
    const string SkippedWavesKey = "EndlessPaidWaves";
    const string HasFinishedLastStageKey = "resetmileStoneWave22";

    /// <summary>
    /// Number of the current stage, from 1. One more than the number of stages once all are completed.
    /// </summary>
    public static int StageNumber => Math.Max(1, SaveData.GetInt(StageNumberKey, 1));

    public static EndlessStage CurrentStage => EndlessStage.Get(StageNumber);

    public static EndlessStage LastCompletedStage => EndlessStage.Get(StageNumber - 1);

    /// <summary>
    /// Number of waves that the current run skips, because it starts after a boss. An earlier run has paid for them.
    /// </summary>
    public static int SkippedWaves
    {
        get => SaveData.GetInt(SkippedWavesKey);
        set => SaveData.SetInt(SkippedWavesKey, value);
    }

    /// <summary>Index of the wave with which a saved run continues.</summary>
    public static int SavedWaveIndex
    {
        get => SaveData.GetInt(SavedWaveIndexKey);
        set => SaveData.SetInt(SavedWaveIndexKey, value);
    }

    /// <summary>All waves of the completed stages, plus the best result in the current one.</summary>
    public static int Points
    {
        get
        {
            bool hasCompletedAllStages = SaveData.GetInt(HasFinishedLastStageKey) == 1;
            if (hasCompletedAllStages)
                return EndlessStage.All.Sum(static stage => stage.LastWave);
            return EndlessStage.All.Take(StageNumber - 1).Sum(static stage => stage.LastWave) + GetMostPassedWaves();
        }
    }

    /// <summary>Returns the largest number of waves that the player has beaten in the current stage.</summary>
    public static int GetMostPassedWaves() => SaveData.GetInt(MostPassedWavesKey);

    public static void SaveMostPassedWaves(int passedWaves)
    {
        if (passedWaves > GetMostPassedWaves())
            SaveData.SetInt(MostPassedWavesKey, passedWaves);
    }

    /// <summary>
    /// Returns the index of the wave at which a new run starts, which is the one after the last defeated boss.
    /// </summary>
    /// <param name="passedWaves">The number of waves that the player has beaten in the current stage.</param>
    public static int GetStartWaveIndex(int passedWaves) =>
        CurrentStage
            .Bosses.Select(static boss => boss.Wave)
            .Where(wave => wave <= passedWaves && wave < CurrentStage.LastWave)
            .DefaultIfEmpty()
            .Max();

    /// <summary>Goes on to the next stage. The next run begins with its first wave.</summary>
    public static void AdvanceStage() => BeginStage(StageNumber + 1);

    /// <summary>Makes the player repeat the last stage once all are completed.</summary>
    public static void RepeatLastStage()
    {
        if (StageNumber <= EndlessStage.All.Length)
            return;
        SaveData.SetInt(HasFinishedLastStageKey, 1);
        BeginStage(EndlessStage.All.Length);
    }

    static void BeginStage(int number)
    {
        SaveData.SetInt(StageNumberKey, number);
        SaveData.SetInt(MostPassedWavesKey, 0);
        SavedWaveIndex = 0;
    }
}
