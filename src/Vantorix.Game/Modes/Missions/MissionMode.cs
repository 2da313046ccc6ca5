namespace Vantorix.Game;

/// <summary>Six waves with the ship of the mission. No other ships drop during the battle.</summary>
sealed class MissionMode() : BattleMode(BattleModeId.Campaign, BattleSceneName, LoadingSceneName)
{
    public const string BattleSceneName = "Mission";
    public const string LoadingSceneName = "LoadingMission";

    /// <summary>Icons of the rules, by kind of mission.</summary>
    static readonly string[] RuleIcons = ["icons/ship", "icons/bomb", "icons/drone"];

    static readonly DropRules DroneMissionDrops = new() { DronePercent = 0 };

    public override DropRules Drops => CurrentMission.IsForDrone ? DroneMissionDrops : base.Drops;
    public override bool CanTakeItems => true;

    /// <summary>The level, and the lowest difficulties, in the same order as in the campaign.</summary>
    public override object[] ReportedDetails => [CurrentBattle.Level, 0, 0];
    public override (string, string)? Title => (Localize("txt_mission", Mission.Current.Code), Subtitle);

    static string Subtitle
    {
        get
        {
            Mission mission = Mission.Current;
            string kind = Localize("mission_" + mission.Kind);
            return mission.Kind == MissionKind.Drone ? $"{kind} · {Difficulties.GetName(mission.Step)}" : kind;
        }
    }

    public override (string, string)? Rule =>
        (RuleIcons[(int)Mission.Current.Kind], Localize("mission_rule_" + Mission.Current.Kind));

    public override void AddSceneObjects()
    {
        if (Mission.Current.Kind == MissionKind.Skin)
            BombEnemySpawner.Create();
        else if (Mission.Current.Kind == MissionKind.Ship)
            new GameObject("Stray rocks").Add<StrayRocks>();
    }

    public override void LoadLevel(BattleManager battle) =>
        LevelLoader.CreateWaves(
            CurrentBattle.Level,
            MissionWaves.Count,
            static wave => MissionWaves.BuildReinforcements(Mission.Current, wave)
        );

    public override void CreateWaves(LevelManager waves) =>
        waves.ForEachWave(wave => waves.AddWave(MissionWaves.CreateWave(Mission.Current, wave), isBoss: false));

    public override void ShowNextWave(LevelManager waves) => waves.ShowNextWave();

    public override bool HandleWin(BattleManager battle)
    {
        BattleEarnings.Gold = MissionRewards.GrantWinRewards(Mission.Current);
        return true;
    }

    public override bool HandleLoss(BattleManager battle) => true;

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowPictures(new MissionBattle(Mission.Current).ShipPictures);
        if (BattleEarnings.Gold == 0)
            result.HideGold();
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

    public override void Replay() => MissionsPopup.OpenLoadout(Mission.Current.ForReplay);

    public override void ContinueAfterWin()
    {
        MissionsPopup.ShouldReopen = true;
        LoadingOverlay.LoadScene("ChoseLevel");
    }
}
