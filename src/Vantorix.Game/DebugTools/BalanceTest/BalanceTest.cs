using System.Collections;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Balance test of Universe X. For each set of skills, it plays one automatic run per weapon with a ship that cannot
/// die. It reports the duration of every wave and the number of hits taken.
/// </summary>
public sealed class BalanceTest : Component
{
    const string ResultFolderName = "TestResult";
    const string BattleScene = "UniverseX";
    const string TimeScaleOwner = nameof(BalanceTest);
    const float SettleSeconds = 1;

    public static BalanceTest? Instance;

    static readonly JsonSerializerOptions JsonFormat = new() { WriteIndented = true };

    readonly List<string> skillsChosenInWave = [];
    SkillSetResult? currentResult;
    WeaponResult? currentWeaponResult;
    double waveStartTime;

    /// <summary>Whether the run with the current weapon has ended, rather than timed out.</summary>
    bool isRunFinished;

    static BalanceTest() => World.OnReset(static () => Instance = null);

    /// <summary>Options of the running test, or null if there is none.</summary>
    public static BalanceTestOptions? RunningOptions =>
        Instance.Exists() ? BalanceTestOptionsFile.Instance.Options : null;

    /// <summary>Results so far with the current set of skills.</summary>
    public static string Report => Instance.Exists() ? $"{Instance.currentResult}" : "";

    static BalanceTestOptions CurrentOptions => BalanceTestOptionsFile.Instance.Options;
    static UniverseXManager UniverseMode => UniverseXManager.Instance;
    static UniverseXShipStats ShipStats => UniverseXShipStats.Instance;

    public static void Register() =>
        Scenes.Register(
            "BalanceTest",
            static () =>
            {
                BalanceTestOptionsFile.Instance.ReadOrCreate();
                StartTest();
            }
        );

    public static void StartTest()
    {
        StopTest();
        Instance = SingletonObjects.CreatePersistent<BalanceTest>(nameof(BalanceTest));
        Instance.StartRoutine(Instance.TestAllSets());
    }

    public static void StopTest()
    {
        if (Instance.Exists())
            Instance.GameObject.DestroyNow();
    }

    protected override void Wake()
    {
        UniverseMode.Run.OnWaveStarted += RecordPreviousWave;
        UniverseMode.Run.OnEnded += FinishRun;
        ShipStats.OnHealthChange += CountHitAndHeal;
    }

    protected override void OnDestroy()
    {
        GameSpeed.Release(TimeScaleOwner);
        UniverseMode.Run.OnWaveStarted -= RecordPreviousWave;
        UniverseMode.Run.OnEnded -= FinishRun;
        ShipStats.OnHealthChange -= CountHitAndHeal;
    }

    IEnumerator TestAllSets()
    {
        foreach (SkillSet set in SkillSet.GetSetsToTest(CurrentOptions))
        {
            currentResult = new SkillSetResult(set.Actives, set.Passives);
            // A run that takes too long has no result, so the same weapon flies again.
            while (currentResult.WeaponResults.Count < CurrentOptions.WeaponCount)
                yield return TestWeapon(currentResult.WeaponResults.Count + 1, set);
            WriteToFile(set.Name);
        }
        FinishTest();
    }

    IEnumerator TestWeapon(int weapon, SkillSet set)
    {
        currentWeaponResult = null;
        Scenes.Load(BattleScene);
        yield return null;
        yield return Wait.Seconds(SettleSeconds);
        currentWeaponResult = new WeaponResult(weapon);
        isRunFinished = false;
        waveStartTime = Time.Now;
        EquipShip(weapon, set);
        PlayerBot bot = PlayerBot.SetEnabled(true);
        bot.ShouldStayClose = CurrentOptions.ShouldBotStayClose;
        bot.CanEvade = !CurrentOptions.ShouldBotStayClose;
        GameSpeed.Request(TimeScaleOwner, CurrentOptions.GameSpeed);
        yield return Wait.Until(() => isRunFinished || Time.Now - waveStartTime > CurrentOptions.WaveTimeoutSeconds);
        if (isRunFinished)
            currentResult!.WeaponResults.Add(currentWeaponResult);
        else
            currentResult!.TimeoutCount++;
    }

    /// <summary>
    /// Equips the weapon and the skills of the set. In a test with skill sets, all of them have level 2.
    /// </summary>
    static void EquipShip(int weapon, SkillSet set)
    {
        const int SetLevel = 2;
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        skills.SetWeapon(weapon, set.Actives.Length == 0 ? 1 : SetLevel);
        foreach (int index in set.Actives)
            skills.SetSkillLevel(skills.AllActiveSkills[index], SetLevel);
        foreach (int index in set.Passives)
            skills.SetSkillLevel(skills.AllPassiveSkills[index], SetLevel);
    }

    /// <summary>Counts a hit and restores the ship's health.</summary>
    void CountHitAndHeal(int hp)
    {
        if (currentWeaponResult == null || hp >= ShipStats.MaxHealth)
            return;
        currentWeaponResult.HitCount++;
        ShipStats.ChangeHealth(ShipStats.MaxHealth - ShipStats.CurrentHealth);
    }

    /// <param name="wave">The wave that starts.</param>
    void RecordPreviousWave(int wave) => RecordWave(wave - 1);

    /// <summary>
    /// Records the duration of a wave and starts timing the next one. Before the first wave, the number is 0 and there
    /// is nothing to record.
    /// </summary>
    public void RecordWave(int wave)
    {
        if (currentWeaponResult == null)
            return;
        if (wave > 0)
        {
            string name = UniverseMode.Run.WaveIds.ElementAtOrDefault(wave - 1) ?? "";
            float seconds = (float)(Time.Now - waveStartTime);
            string skills = string.Join(", ", skillsChosenInWave);
            currentWeaponResult.WaveResults.Add(new WaveResult(wave, name, seconds, skills));
            skillsChosenInWave.Clear();
        }
        waveStartTime = Time.Now;
    }

    public void RecordChosenSkill(UniverseXSkill skill) => skillsChosenInWave.Add($"{Describe(skill)}");

    static TestedSkill Describe(UniverseXSkill skill) => new(skill.CardData.Name, skill.SkillLevel);

    void FinishRun(bool isWon)
    {
        if (currentWeaponResult == null)
            return;
        RecordWave(UniverseMode.Run.CurrentWave);
        UniverseXSkillManager skills = UniverseXSkillManager.Instance!;
        currentWeaponResult.ActiveSkills = [.. skills.PlayerActiveSkills.Select(Describe)];
        currentWeaponResult.PassiveSkills = [.. skills.PlayerPassiveSkills.Select(Describe)];
        isRunFinished = true;
    }

    void WriteToFile(string name)
    {
        DirectoryInfo folder = Directory.CreateDirectory(Path.Combine(SavedValues.Folder, ResultFolderName));
        string file = Path.Combine(folder.FullName, name);
        File.WriteAllText(file + ".txt", $"{currentResult}");
        File.WriteAllText(file + "_data.json", JsonSerializer.Serialize(currentResult, JsonFormat));
        Log.Info($"Balance test: {file}.txt\n{currentResult}");
    }

    void FinishTest()
    {
        currentWeaponResult = null;
        GameSpeed.Request(TimeScaleOwner, 0);
        if (!World.IsHeadless)
            return;
        Console.WriteLine(currentResult);
        World.Quit();
    }
}
