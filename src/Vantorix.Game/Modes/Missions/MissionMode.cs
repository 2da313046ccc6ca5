namespace Vantorix.Game;

/// <summary>Six waves with the ship of the mission. No other ships drop during the battle.</summary>
sealed class MissionMode() : BattleMode(GamePlayMode.Campaign, Battle, Way)
{
    public const string Battle = "Mission", Way = "LoadingMission";

    /// <summary>Icons of the rules, by kind of mission.</summary>
    static readonly string[] RuleOf = ["icons/ship", "icons/bomb", "icons/drone"];

    /// <summary>Names of the steps of a drone mission.</summary>
    static readonly string[] Difficulties = ["btn_medium", "btn_hard", "title_crazy_mode"];

    public override bool HasItems => true;
    public override object[] Reported => [GameManager.levelScene, 0, 0];
    public override (string, string)? Title => (Say("txt_mission", Mission.Current.Code), Line);

    static string Line => Say("mission_" + Mission.Current.Kind) + (Mission.Current.Kind == MissionKind.Drone ? " · " + Say(Difficulties[Mission.Current.Step]) : "");

    public override (string, string)? Rule => (RuleOf[(int)Mission.Current.Kind], Say("mission_rule_" + Mission.Current.Kind));

    public override void Furnish()
    {
        if (Mission.Current.Kind == MissionKind.Skin)
            SpawnEnemyBomb.Place();
        else if (Mission.Current.Kind == MissionKind.Ship)
            new GameObject("Stray rocks").Add<StrayRocks>();
    }

    public override void Load(GameManager battle) =>
        GameManager.BringWaves(GameManager.levelScene, MissionWaves.Count, static wave => MissionWaves.Outriders(Mission.Current, wave));

    public override void Preload(LevelManager waves) => waves.ForEachWave(wave => waves.TakeWave(MissionWaves.Make(Mission.Current, wave), false));
    public override void Show(LevelManager waves) => waves.ShowNext();

    public override bool Won(GameManager battle)
    {
        GameManager.goldMake = MissionRewards.PayWin(Mission.Current);
        return true;
    }

    public override bool Lost(GameManager battle) => true;

    public override void Show(BattleResult result, int passed)
    {
        result.ShowCrew(new MissionBattle(Mission.Current).Flyers);
        if (GameManager.goldMake == 0)
            result.HideGold();
    }

    public override string? Remark(int passed) => HowLittleWasLacking(passed);

    public override void Replay() => UIMissions.Fly(Mission.Current.Again);

    public override void Next()
    {
        UIMissions.isBack = true;
        WaitScene.LoadScene("ChoseLevel");
    }
}
