namespace Vantorix.Game;

/// <summary>Six waves with the ship that the mission asks for. No other ship comes down on the way.</summary>
sealed class MissionMode() : BattleMode(GamePlayMode.Campaign, "Mission", "LoadingMission")
{
    const int Waves = 6;
    const float Tougher = 1.2f, CalmAtFirst = 0.5f, BolderEach = 0.12f, DenserEach = 0.06f;

    /// <summary>What each mission adds to the health of its enemies. Long streams that nobody thins out ram the ship.</summary>
    static readonly float[] TougherEach = [0.5f, 0.4f, 0.15f];

    /// <summary>The pictures of their rules.</summary>
    static readonly string[] RuleOf = ["icons/ship", "icons/bomb", "icons/drone"];

    public override bool HasItems => true;
    public override object[] Reported => [GameManager.levelScene, 0, 0];
    public override (string, string)? Title => (Say("txt_mission", Mission.Current.Code), Say("mission_" + Mission.Current.Kind));

    public override (string, string)? Rule => (RuleOf[(int)Mission.Current.Kind], Say("mission_rule_" + Mission.Current.Kind));

    public override void Furnish()
    {
        if (Mission.Current.Kind == MissionKind.Skin)
            SpawnEnemyBomb.Place();
    }

    public override void Load(GameManager battle)
    {
        GameObject level = new("Mission waves", active: false);
        LevelManager waves = level.Add<LevelManager>();
        (waves.level, waves.waveLength) = (GameManager.levelScene, Waves);
        level.SetActive(true);
    }

    public override void Preload(LevelManager waves) => waves.ForEachWave(wave => waves.TakeWave(Make(Mission.Current, wave), false));
    public override void Show(LevelManager waves) => waves.ShowNext();

    /// <summary>Each mission begins at another place of its kind's waves.</summary>
    internal static GameObject Make(Mission mission, int wave)
    {
        string[] lines = WaveBook.Read("Levels/Missions")[mission.Kind.ToString()];
        WavePlan plan = WavePlan.Read(lines[(mission.Number - 1 + wave - 1) % lines.Length]);
        // Late waves need the power that early ones bring.
        plan.Calm(CalmAtFirst + BolderEach * (mission.Number - 1));
        if (plan.Rocks > 0)
            plan.Pelt(1 + DenserEach * (mission.Number - 1));
        float strength = (Tougher + TougherEach[(int)mission.Kind] * (mission.Number - 1)) * LevelLibrary.Strength(mission.Level, 1 + wave);
        WaveData data = WaveBuilder.Build(plan, strength, gifts: wave <= 2 ? 3 : 1, 100 * mission.Level + wave);
        return plan.Formations.Length == 0 ? BaseSpawner.Holding<SpawnRock>(mission.Code, data) : BaseSpawner.Holding<SpawnEnemy>(mission.Code, data);
    }

    public override bool Won(GameManager battle)
    {
        GameManager.goldMake = MissionRewards.PayWin(Mission.Current);
        return true;
    }

    public override bool Lost(GameManager battle) => true;

    public override void Show(BattleResult result, int passed) => result.ShowCrew(new MissionBattle(Mission.Current).Flyers);

    public override void Replay() => UICustomItem.Instance.Show(new MissionBattle(Mission.Current));

    public override void Next()
    {
        UIMissions.isBack = true;
        WaitScene.LoadScene("ChoseLevel");
    }
}
