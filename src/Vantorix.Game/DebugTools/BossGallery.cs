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
        GameObject.KeepAcrossScenes();
        GameObject.Add<ScreenshotHotkeys>();
        battle = DevBattle.FromOptions(GameStart.Options) ?? new DevBattle { Level = LevelsPerBoss };
        StartBattle(CurrentBoss, battle.Difficulty);
    }

    public void StartBattle(int boss, int difficulty)
    {
        battle = battle with
        {
            Level = LevelsPerBoss * Math.Clamp(boss, 1, GameNumbers.CampaignLevelCount / LevelsPerBoss),
            Difficulty = difficulty,
            Wave = int.MaxValue,
            IsImmortal = true,
        };
        battle.Start();
    }

    protected override void Update()
    {
        if (Input.WasKeyPressed(Key.N))
            StartBattle(CurrentBoss + 1, battle.Difficulty);
        if (Input.WasKeyPressed(Key.D))
            StartBattle(CurrentBoss, battle.Difficulty % Difficulties.Count + 1);
        if (Input.WasKeyPressed(Key.K))
            EndBossPhase();
        for (int shot = 1; shot <= 5; shot++)
        {
            if (Input.WasKeyPressed(Key.D0 + shot))
                BossController.AllBosses.ForEach(boss => boss.Attacks.Play(shot));
        }
        if (Input.WasKeyPressed(Key.T))
            BossController.AllBosses.ForEach(static boss => boss.Trick?.TryStart(isForced: true));
    }

    public void EndBossPhase()
    {
        foreach (BossController boss in BossController.AllBosses.ToArray())
            boss.KillCurrentPhaseParts(shouldKeepOneHp: false);
    }
}
