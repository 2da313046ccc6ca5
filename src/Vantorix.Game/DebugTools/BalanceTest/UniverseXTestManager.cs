/*
 * Drives the test with a coroutine that, for each attempt, loads the battle scene, equips the
 * ship, turns on the bot and waits until the run ends or a wave takes too long. Meanwhile, events
 * of the mode and the ship fill currentGun with wave times and hits. A finished run is added to
 * result, which is written to files after each set of skills. The registered scene "BalanceTest"
 * reads the options before it starts the test, because they determine the sets.
 */
using System.Collections;
using System.Text.Json;

namespace Vantorix.Game;

/// <summary>
/// Balance test of the roguelite mode. For each set of skills, it plays one automatic run per weapon with a ship that
/// cannot die. It reports the duration of every wave and the number of hits taken.
/// </summary>
public sealed class UniverseXTestManager : Component
{
    const string resultFolderName = "TestResult";
    const string BattleScene = "UniverseX";
    const string TimeScaleOwner = nameof(UniverseXTestManager);
    const float SettleSeconds = 1;

    public static UniverseXTestManager? instance;

    static readonly JsonSerializerOptions Format = new() { WriteIndented = true };

    readonly List<string> lastSelectedSkill = [];
    UXAT_Result? result;
    /// <summary>
    /// The run being recorded. While it is null, the event handlers ignore what happens, for
    /// example during loading.
    /// </summary>
    UXAT_Gun? currentGun;
    double waveStartTime;
    bool isGunFinished;

    static UniverseXTestManager() => World.OnReset(static () => instance = null);

    /// <summary>Options of the running test, or null if there is none.</summary>
    public static UniXAutoTestCfg? Running => instance.IsAlive() ? UniverseXAutoTestConfig.Instance.cfg : null;

    /// <summary>Results so far with the current set of skills.</summary>
    public static string Report => instance.IsAlive() ? $"{instance.result}" : "";

    static UniXAutoTestCfg Cfg => UniverseXAutoTestConfig.Instance.cfg;
    static UniverseXManager Mode => UniverseXManager.Instance;
    static ShipStatsManager Ship => ShipStatsManager.Instance;

    public static void Register() =>
        Scenes.Register(
            "BalanceTest",
            static () =>
            {
                UniverseXAutoTestConfig.Instance.GetConfig();
                NewTest();
            }
        );

    public static void NewTest()
    {
        // Ends a running test first, so that two tests never load scenes and record at the same
        // time.
        Stop();
        // The object must outlive scene changes, because its own coroutine loads the battle scene
        // for every run.
        instance = SingletonObjects.MakePersistent<UniverseXTestManager>(nameof(UniverseXTestManager));
        instance.StartRoutine(instance.TestAll());
    }

    public static void Stop()
    {
        if (instance.IsAlive())
            instance.GameObject.DestroyNow();
    }

    protected override void Wake()
    {
        Mode.OnStartWave += OnStartWave;
        Mode.OnEndGame += OnGunFinish;
        Ship._OnHpChange += OnHpChange;
    }

    protected override void OnDestroy()
    {
        // Gives up the requested speed, including the 0 that OnTestFinish leaves in place.
        TimeScale.Release(TimeScaleOwner);
        Mode.OnStartWave -= OnStartWave;
        Mode.OnEndGame -= OnGunFinish;
        Ship._OnHpChange -= OnHpChange;
    }

    IEnumerator TestAll()
    {
        foreach (SkillSet set in SkillSet.For(Cfg))
        {
            result = new UXAT_Result(set.Actives, set.Passives);
            // A run that timed out adds no entry to guns, so the count stays the same and the same
            // weapon flies again.
            while (result.guns.Count < Cfg.weaponCount)
                yield return TestGun(result.guns.Count + 1, set);
            WriteToFile(set.Name);
        }
        OnTestFinish();
    }

    IEnumerator TestGun(int weapon, SkillSet set)
    {
        currentGun = null;
        Scenes.Load(BattleScene);
        yield return null;
        yield return Wait.Seconds(SettleSeconds);
        currentGun = new UXAT_Gun(weapon);
        isGunFinished = false;
        waveStartTime = Time.Now;
        EquipShip(weapon, set);
        MGPlayerAI bot = MGPlayerAI.Switch(true);
        bot.useMelee = Cfg.melee;
        bot.canEvade = !Cfg.melee;
        TimeScale.Request(TimeScaleOwner, Cfg.speed);
        // OnWave resets waveStartTime, so the limit applies to each wave and not to the whole run.
        // With 300 seconds, three waves of 200 seconds each still pass.
        yield return Wait.Until(() => isGunFinished || Time.Now - waveStartTime > Cfg.waveTimeout);
        if (isGunFinished)
            result!.guns.Add(currentGun);
        else
            result!.timeouts++;
    }

    /// <summary>
    /// Equips the weapon and the skills of the set. In a test with skill sets, all of them have level 2.
    /// </summary>
    static void EquipShip(int weapon, SkillSet set)
    {
        const int SetLevel = 2;
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        // A set without active skills leaves the weapon at level 1.
        host.SetWeapon(weapon, set.Actives.Length == 0 ? 1 : SetLevel);
        foreach (int index in set.Actives)
            host.SetSkill(host.activeSkills[index], SetLevel);
        foreach (int index in set.Passives)
            host.SetSkill(host.passiveSkills[index], SetLevel);
    }

    /// <summary>Counts a hit and restores the ship's health.</summary>
    void OnHpChange(int hp)
    {
        // Refilling the health may raise this event again. The health is then at its maximum, so
        // the call ends here and the hit counts once.
        if (currentGun == null || hp >= Ship.MaxHp)
            return;
        currentGun.hits++;
        Ship.Hp = Ship.MaxHp;
    }

    /// <summary>
    /// The event gives the number of the wave that starts, from 1, while OnWave takes the index of
    /// the one that ended. When wave 3 starts, wave 2 is recorded, which has index 1. Wave 1 gives
    /// -1, which only starts the clock.
    /// </summary>
    void OnStartWave(int wave) => OnWave(wave - 2);

    /// <summary>Records the duration of the wave with that index and starts timing the next one.</summary>
    public void OnWave(int waveIndex)
    {
        if (currentGun == null)
            return;
        if (waveIndex >= 0)
        {
            // The name is empty if the mode has no ID at this index.
            string name = Mode.WaveDataIds.ElementAtOrDefault(waveIndex) ?? "";
            float seconds = (float)(Time.Now - waveStartTime);
            string cards = string.Join(", ", lastSelectedSkill);
            currentGun.waves.Add(new UXAT_Wave(waveIndex + 1, name, seconds, cards));
            // Each wave lists only the skills chosen since the previous record.
            lastSelectedSkill.Clear();
        }
        waveStartTime = Time.Now;
    }

    public void OnChooseSkill(UniverseXSkill skill) => lastSelectedSkill.Add($"{Describe(skill)}");

    static UXAT_Skill Describe(UniverseXSkill skill) => new(skill.CardData.Name, skill.SkillLevel);

    void OnGunFinish(bool isWon)
    {
        if (currentGun == null)
            return;
        // No further wave starts after the last one, so it is recorded here. If CurrentWave is 3,
        // the index is 2.
        OnWave(Mode.CurrentWave - 1);
        UniverseXCallSkill host = UniverseXCallSkill.Instance!;
        currentGun.aSkills = [.. host.PlayerActiveSkills.Select(Describe)];
        currentGun.pSkills = [.. host.PlayerPassiveSkills.Select(Describe)];
        // Ends the wait in TestGun. Won and lost runs both count as finished.
        isGunFinished = true;
    }

    void WriteToFile(string name)
    {
        DirectoryInfo folder = Directory.CreateDirectory(Path.Combine(Prefs.Folder, resultFolderName));
        string file = Path.Combine(folder.FullName, name);
        // Writing after each set keeps the results of earlier sets if the test is stopped later.
        // Files of the same name are overwritten.
        File.WriteAllText(file + ".txt", $"{result}");
        File.WriteAllText(file + "_data.json", JsonSerializer.Serialize(result, Format));
        Log.Info($"Balance test: {file}.txt\n{result}");
    }

    void OnTestFinish()
    {
        // Events from the scene that is still loaded must not change the finished results.
        currentGun = null;
        TimeScale.Request(TimeScaleOwner, 0);
        // With a screen, the object stays alive so that Report still returns the last results.
        if (!World.Headless)
            return;
        Console.WriteLine(result);
        World.Quit();
    }
}
