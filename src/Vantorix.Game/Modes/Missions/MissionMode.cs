namespace Vantorix.Game;

/// <summary>Six waves with the ship of the mission. No other ships drop during the battle.</summary>
sealed class MissionMode() : BattleMode(BattleModeId.Campaign, BattleSceneName, LoadingSceneName)
{
    public const string BattleSceneName = "Mission";
    public const string LoadingSceneName = "LoadingMission";

    /// <summary>The chance that a whole mission brings an evolve stone.</summary>
    const float StonePercent = 2.5f;

    /// <summary>Icons of the rules, by kind of mission.</summary>
    static readonly string[] RuleIcons = ["icons/ship", "icons/bomb", "icons/drone"];

    static readonly DropRules DroneMissionDrops = new() { DronePercent = 0 };

    static bool IsForDrone => Mission.Current.Kind == MissionKind.Drone;

    public override ShipRules Ship { get; } = new() { CanChange = false };
    public override DropRules Drops =>
        (IsForDrone ? DroneMissionDrops : base.Drops) with
        {
            Times = DropTimes.Of(CurrentBattle.Level),
        };
    public override bool CanTakeItems => !IsForDrone;
    public override ReviveRules Revival => new() { CrystalPercent = OperatorSettings.MissionCrystalRevivePercent };

    public override float GetStoneChance(EvolveStoneDrops stones, int roll) =>
        EvolveStoneDrops.GetWaveShare(StonePercent, wave: roll);

    public override string RockTemplate => "StoneSpecial";
    public override string EnemyExplosion => "ExplosionSpecial";

    /// <summary>In the later steps of drone missions, many enemies leave their formation.</summary>
    public override AttackChances ChooseAttacks(int wave)
    {
        Mission mission = Mission.Current;
        int passedSteps = mission.Step - 1;
        if (mission.Kind != MissionKind.Drone || passedSteps == 0)
            return default;
        float teleport = passedSteps * (mission.Number - 1) + 10;
        float dive = Math.Min(teleport, 20);
        return new(Dive: dive, AimedDive: dive, Teleport: teleport);
    }

    public override float SurpriseShotPercent =>
        Mission.Current switch
        {
            { Kind: MissionKind.Drone } => 0,
            { Number: < 4 } => 7,
            { Number: < 8 } => 8,
            _ => 25,
        };

    /// <summary>Only the missions of drones have traps.</summary>
    public override TrapSchedule? Traps =>
        Mission.Current is { Kind: MissionKind.Drone, Number: int number }
            ? new(MinInterval: 20, MaxInterval: 30 - number, KindCount: 5 + number)
            : null;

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

    public override string LevelText => $"<color=#FF9A9A>{WaveText}</color>";

    public override (string, string)? Rule =>
        (RuleIcons[(int)Mission.Current.Kind], Localize("mission_rule_" + Mission.Current.Kind));

    public override void PrepareShip(PlayerShip ship)
    {
        Mission mission = Mission.Current;
        BattleEquipment.StartShip = mission.Number;
        if (mission.Kind == MissionKind.Ship)
            SurvivalGifts.ResetSkins();
        if (mission.Kind != MissionKind.Drone)
            return;
        ship.BorrowedDrone.ShowForMission(mission.Number);
        ActiveBoosters.HasExtraLife = false;
    }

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

    public override void AdaptEnemy(EnemySpawner wave, EnemyData enemy, FlightData flight) =>
        WaveAdjustments.AdaptToSkill(enemy, flight);

    public override void SetUpEnemy(Enemy enemy) =>
        enemy.SetFullHealth(MissionWaves.ScaleHealth(Mission.Current, enemy.MaxHealth));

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
