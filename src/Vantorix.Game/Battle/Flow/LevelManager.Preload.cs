using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Loads the waves of each mode. They are created inactive, so that starting one only has to activate it.
/// </summary>
public partial class LevelManager
{
    const string BossFolder = "DataBossCampaign/LevelBoss";

    /// <summary>
    /// Added to the number of a mini-boss, as its template has a "level" beyond those of the campaign.
    /// </summary>
    const int MiniBossOffset = 600;
    const int MaxMiniBosses = 20;
    const int ChallengeWaves = 15;

    /// <summary>Numbers of the mini-bosses in the order in which they come.</summary>
    public int[] MiniBossOrder = [];
    public int MiniBossStage;

    // The waves of the daily challenge, by its prize.
    public List<ChallengeWaveChoice> GoldChallengeWaves = [];
    public List<ChallengeWaveChoice> CrystalChallengeWaves = [];
    public List<ChallengeWaveChoice> TicketChallengeWaves = [];
    public List<ChallengeWaveChoice> StoneChallengeWaves = [];
    public List<ChallengeWaveChoice> PieceChallengeWaves = [];
    public readonly List<string> ChosenChallengeWaves = [];

    /// <summary>Loads the waves in the next frame.</summary>
    public IEnumerator PreloadWaves(BattleModeId gameMode, Action? onLoaded)
    {
        HasPreloaded = false;
        yield return null;
        if (gameMode == BattleModeId.Match && !GameContext.Instance.IsTutorial)
            WaveDisplay.Instance?.ShowLoading();
        BattleManager.Instance.Mode.CreateWaves(this);
        // Endless runs load their waves later, in PreloadEndlessLevel.
        if (gameMode == BattleModeId.Endless)
            yield break;
        yield return Wait.Seconds(LoadDoneDelay);
        HasPreloaded = true;
        onLoaded?.Invoke();
    }

    internal void ForEachWave(Action<int> load)
    {
        for (int wave = 1; wave <= WaveCount; wave++)
            load(wave);
    }

    internal void PreloadCampaign()
    {
        int? bossNumber = LevelLibrary.BossOf(Level);
        bool hasBoss = bossNumber != null;
        string bossTemplate = BossBook.WavePathOf(bossNumber ?? 0, CurrentBattle.CampaignDifficultyIndex + 1);
        // If its boss is missing, the level ends after the wave before it.
        if (hasBoss && !Templates.Exists(bossTemplate))
        {
            hasBoss = false;
            WaveCount--;
        }
        ForEachWave(wave =>
        {
            bool isBoss = hasBoss && wave == WaveCount;
            LoadWave(isBoss ? bossTemplate : $"Level{Level}-{wave}", isBoss);
        });
    }

    /// <summary>
    /// Loads the waves listed in the level's template. The entry of a wave is "LEVEL-WAVE", and that of a boss is the
    /// campaign level that it comes from.
    /// </summary>
    internal void PreloadListedWaves(bool lastIsBoss) =>
        ForEachWave(wave =>
        {
            string entry = wave <= ListedWaves.Length ? ListedWaves[wave - 1] : "";
            bool isBoss = lastIsBoss && wave == WaveCount;
            string template = isBoss
                ? $"{BossFolder}{entry}-{EventBossDifficulty(ReadBossLevel(entry))}"
                : "Level" + entry;
            LoadWave(template, isBoss);
        });

    static int ReadBossLevel(string entry) => int.TryParse(entry, out int number) ? number : 0;

    /// <summary>
    /// Returns the difficulty on which the boss of a campaign level appears in events. It is counted from 1.
    /// </summary>
    static int EventBossDifficulty(int bossLevel) =>
        bossLevel switch
        {
            >= 40 and <= 72 => 3,
            > 99 => 1,
            _ => 2,
        };

    internal void PreloadMiniBosses()
    {
        MiniBossStage = WaveCount = Math.Clamp(CurrentBattle.MiniBossStage, 1, MaxMiniBosses);
        MiniBossOrder = [.. Enumerable.Range(1, MiniBossStage)];
        GameRandom.Shuffle(MiniBossOrder);
        foreach (int boss in MiniBossOrder)
            LoadWave(BossBook.MiniBossWavePathOf(boss), true);
    }

    static BossInfo? RushBoss => BossRushState.Bosses.ElementAtOrDefault(BossRushState.BossNumber - 1);

    internal void PreloadBossRush()
    {
        if (RushBoss is not { } boss)
            return;
        bool isMiniBoss = BossRushState.BossKind == BossKind.MiniBoss;
        int bossLevel = isMiniBoss ? MiniBossOffset + boss.Number : BossRecord.LevelsPerBoss * boss.Number;
        LoadWave($"{BossFolder}{bossLevel}-1", true);
    }

    internal void PreloadChallenge()
    {
        List<ChallengeWaveChoice> pool = CurrentChallenge.Prize switch
        {
            ChallengePrize.Gold => GoldChallengeWaves,
            ChallengePrize.Crystal => CrystalChallengeWaves,
            ChallengePrize.Ticket => TicketChallengeWaves,
            ChallengePrize.Stone => StoneChallengeWaves,
            _ => PieceChallengeWaves,
        };
        ChosenChallengeWaves.AddRange(
            pool.Take(ChallengeWaves)
                .Select(static entry => GameRandom.Range(0, 2) == 0 ? entry.FirstChoice : entry.SecondChoice)
        );
        for (int i = 0; i < ChosenChallengeWaves.Count; i++)
        {
            int wave = i + 1;
            // There is a boss in the middle and at the end.
            bool isBoss = wave is 8 or ChallengeWaves || ChosenChallengeWaves.Count == 1;
            LoadWave((isBoss ? BossFolder : "Level") + ChosenChallengeWaves[i], isBoss);
        }
    }

    /// <summary>
    /// Loads one wave by the name of its template. If it is missing, the others keep their index, and it is skipped
    /// when its turn comes.
    /// </summary>
    public void LoadWave(string template, bool isBoss)
    {
        string rushVariant = template + "_BR";
        bool hasRushVariant = BattleManager.Instance.Mode.IsBossRush && Templates.Exists(rushVariant);
        GameObject? wave = WaveTemplates.Create(hasRushVariant ? rushVariant : template);
        if (wave != null)
            WaveIds.Add(template);
        else
            Log.Error($"There is no wave \"{template}\", so it is skipped.");
        AddWave(wave, isBoss);
    }

    /// <summary>
    /// Adds a wave and deactivates it. A wave with a spawner deactivates itself, once the spawner has read its data.
    /// </summary>
    internal void AddWave(GameObject? wave, bool isBoss)
    {
        BaseSpawner? spawner = wave?.Get<BaseSpawner>();
        WaveObjects.Add(wave);
        Spawners.Add(spawner);
        if (wave == null || spawner != null)
            return;
        if (!isBoss)
        {
            foreach (Transform child in wave.Transform.Children.ToArray())
                child.GameObject.SetActive(false);
        }
        else if (wave.GetInChildren<BossController>(true)?.Transform.Parent is { } holder)
        {
            holder.GameObject.SetActive(false);
        }
        wave.SetActive(false);
    }

    /// <summary>Shows the first wave, unless the mode does so itself.</summary>
    void OnLoadDone()
    {
        DropCounters.LastShipDropRealTime = (float)Time.NowIncludingPauses;
        switch (playMode)
        {
            case BattleModeId.Endless:
                ContinueEndlessRun(checkWin: false);
                break;
            case BattleModeId.Match:
                BattleLoadedNotifier.ReportBattleLoaded();
                break;
            case BattleModeId.Survival or BattleModeId.BossWorld or BattleModeId.ClanBoss:
                break;
            default:
                // The tutorial shows its waves itself.
                if (!GameContext.Instance.IsTutorial)
                    BattleManager.Instance.Mode.ShowNextWave(this);
                break;
        }
    }
}

/// <summary>The candidates for one wave of the daily challenge.</summary>
public sealed class ChallengeWaveChoice
{
    public string FirstChoice { get; set; } = "";
    public string SecondChoice { get; set; } = "";
}
