namespace Vantorix.Game;

/// <summary>Six waves with the ship of the mission. No other ships drop during the battle.</summary>
/// <remarks>
/// Each kind of mission has a danger of its own. With a ship, rocks fall among the enemies. With a skin, bombs fall the
/// whole time. With a drone, there are traps, and many enemies leave their formation. Boosters and other drones are not
/// allowed there.
/// </remarks>
sealed class MissionMode() : BattleMode(BattleModeId.Campaign, BattleSceneName, LoadingSceneName)
{
    public const string BattleSceneName = "Mission";
    public const string LoadingSceneName = "LoadingMission";

    /// <summary>The chance that a whole mission brings an evolve stone.</summary>
    const float StonePercent = 2.5f;

    /// <summary>Icons of the rules, by kind of mission.</summary>
    static readonly string[] RuleIcons = ["icons/ship", "icons/bomb", "icons/drone"];

    static readonly DropRules DroneMissionDrops = new() { DronePercent = 0 };

    static Mission Mission => RunningMission.Current;

    static bool IsForDrone => Mission.Kind == MissionKind.Drone;

    public override ShipRules ShipRules { get; } = new() { CanChange = false };
    public override DropRules DropRules =>
        (IsForDrone ? DroneMissionDrops : base.DropRules) with
        {
            Times = DropTimes.Of(CurrentBattle.Level),
        };
    public override bool CanTakeItems => !IsForDrone;
    public override ReviveRules ReviveRules => new() { CrystalPercent = OperatorSettings.MissionCrystalRevivePercent };

    /// <summary>There is one roll in each wave, so the number of the roll is that of the wave.</summary>
    public override float GetStoneChance(EvolveStoneDrops stones, int roll) =>
        EvolveStoneDrops.GetWaveChance(StonePercent, wave: roll);

    public override string RockTemplate => "ElectricRock";
    public override string EnemyExplosion => "OrangeBurst";

    /// <summary>
    /// From the second step of a drone mission on, enemies teleport or dive at the ship: 10 % of them in the first
    /// mission, and up to 28 % in the last step of the tenth.
    /// </summary>
    public override AttackChances ChooseAttacks(int wave)
    {
        const float MaxDivePercent = 20;
        int earlierSteps = Mission.Step - 1;
        if (!IsForDrone || earlierSteps == 0)
            return default;
        float percent = 10 + earlierSteps * (Mission.Number - 1);
        float divePercent = Math.Min(percent, MaxDivePercent);
        return new(Dive: divePercent, AimedDive: divePercent, Teleport: percent);
    }

    public override float SurpriseShotPercent =>
        Mission switch
        {
            { Kind: MissionKind.Drone } => 0,
            { Number: < 4 } => 7,
            { Number: < 8 } => 8,
            _ => 25,
        };

    /// <summary>Only the missions of drones have traps.</summary>
    public override TrapSchedule? Traps =>
        Mission is { Kind: MissionKind.Drone, Number: int number }
            ? new(MinInterval: 20, MaxInterval: 30 - number, KindCount: 5 + number)
            : null;

    /// <summary>The level, and the lowest difficulties, in the same order as in the campaign.</summary>
    public override object[] ReportedDetails => [CurrentBattle.Level, 0, 0];
    public override (string, string)? Title => (Localize("txt_mission", Mission.Code), Subtitle);

    static string Subtitle
    {
        get
        {
            string kind = Localize("ship_mission_" + Mission.Kind);
            return IsForDrone ? $"{kind} · {Difficulties.GetName(Mission.Step)}" : kind;
        }
    }

    public override string LevelText => $"<color=#FF9A9A>{WaveText}</color>";

    public override (string, string)? Rule =>
        (RuleIcons[(int)Mission.Kind], Localize("ship_mission_rule_" + Mission.Kind));

    public override void PrepareShip(PlayerShip ship)
    {
        BattleEquipment.StartShip = Mission.Number;
        if (Mission.Kind == MissionKind.Ship)
            BattleSkins.TakeOffAll();
        if (!IsForDrone)
            return;
        ship.BorrowedDrone.ShowForMission(Mission.Number);
        ActiveBoosters.HasExtraLife = false;
    }

    public override void AddSceneObjects()
    {
        if (Mission.Kind == MissionKind.Skin)
            BombEnemySpawner.Create();
        else if (Mission.Kind == MissionKind.Ship)
            new GameObject("Stray rocks").Add<StrayRocks>();
    }

    public override void LoadLevel(BattleManager battle) =>
        LevelLoader.CreateGeneratedLevel(
            CurrentBattle.Level,
            MissionWaves.Count,
            static wave => MissionWaves.BuildReinforcements(Mission, wave)
        );

    public override void CreateWaves(LevelManager waves) =>
        waves.ForEachWave(wave => waves.AddWave(MissionWaves.CreateWave(Mission, wave), isBoss: false));

    public override void ShowNextWave(LevelManager waves) => waves.ShowNextWave();

    public override void AdaptEnemy(EnemySpawner spawner, EnemyData enemy, FlightData flight) =>
        WaveAdjustments.AdaptToSkill(enemy, flight);

    public override void SetUpEnemy(Enemy enemy) =>
        enemy.SetFullHealth(MissionWaves.ScaleHealth(Mission, enemy.MaxHealth));

    public override void HandleWin(BattleManager battle) =>
        BattleEarnings.Gold = MissionRewards.GrantWinRewards(Mission);

    /// <summary>A defeat pays nothing.</summary>
    public override void HandleLoss(BattleManager battle) { }

    public override void ShowResult(BattleResult result, int passedWaves)
    {
        result.ShowPictures(new MissionBattle(Mission).ShipPictures);
        if (BattleEarnings.Gold == 0)
            result.HideGold();
    }

    public override string? GetDefeatRemark(int passedWaves) => GetNarrowMissRemark(passedWaves);

    public override void Replay() => MissionsPopup.OpenLoadout(Mission.ForReplay);

    public override void ContinueAfterWin()
    {
        MissionsPopup.ShouldReopen = true;
        LoadingOverlay.LoadScene("CampaignMap");
    }
}
