namespace Vantorix.Game;

/// <summary>
/// Starts a battle against any campaign boss at once, with a ship that cannot die. The options --level and --difficulty
/// choose the boss. Keys: N next boss, D next difficulty, K end the boss's phase, 1 to 5 fire one of its shots, T start
/// its extra attack. For screenshots, F3 skips a phase and F4 removes all enemies.
/// </summary>
public sealed class BossGallery : Component
{
    const int LevelsPerBoss = BossRecord.LevelsPerBoss;

    DevBattle battle = null!;

    int CurrentBoss => battle.Level / LevelsPerBoss;

    public static void Register() =>
        Scenes.Register(nameof(BossGallery), static () => new GameObject(nameof(BossGallery)).Add<BossGallery>());

    protected override void Start()
    {
        GameObject.Persist();
        GameObject.Add<MGScreenshotManager>();
        battle = DevBattle.From(GameStart.Options) ?? new DevBattle { Level = LevelsPerBoss };
        Show(CurrentBoss, battle.Difficulty);
    }

    public void Show(int boss, int difficulty)
    {
        battle = battle with
        {
            Level = LevelsPerBoss * Math.Clamp(boss, 1, GameNumbers.MAX_LEVEL / LevelsPerBoss),
            Difficulty = difficulty,
            Wave = int.MaxValue,
            Immortal = true,
        };
        battle.Begin();
    }

    protected override void Update()
    {
        if (Input.KeyDown(Key.N))
            Show(CurrentBoss + 1, battle.Difficulty);
        if (Input.KeyDown(Key.D))
            Show(CurrentBoss, (battle.Difficulty + 1) % BossBook.TierCount);
        if (Input.KeyDown(Key.K))
            EndPhase();
        for (int shot = 1; shot <= 5; shot++)
        {
            if (Input.KeyDown(Key.D0 + shot))
                MGBossController.instances.ForEach(boss => boss.SwitchShotType(shot, ""));
        }
        if (Input.KeyDown(Key.T))
            MGBossController.instances.ForEach(static boss => boss.trick?.TryStart(atOnce: true));
    }

    public void EndPhase()
    {
        foreach (MGBossController boss in MGBossController.instances.ToArray())
            boss.KillCurrentPhase(false);
    }
}
