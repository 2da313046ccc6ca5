namespace Vantorix.Game;

/// <summary>The battle scenes: each is the same field with other flags on its battle manager.</summary>
public static class BattleScenes
{
    static readonly (string Name, Action<GameManager> Flags)[] Scenes =
    [
        ("Level", m => m.isCampaign = true),
        ("EndLess", m => m.endless = true),
        ("BossCampaign", m => m.bossCampaign = true),
        ("BossRush", m => m.bossRush = true),
        ("MiniBossMode", m => m.miniBossMode = true),
        ("MultiPlayerGame", m => m.multiPlayer = m.endless = true),
        ("4PlayerGame", m => m.fourPvP = m.endless = true),
        ("4PlayerTeamGame", m => m.fourPvP = m.pvpTeam = m.endless = true),
        ("GameTournament", m => m.isTournament = m.endless = true),
        ("LevelEvent", m => m.isEvent = true),
    ];

    public static void Register()
    {
        foreach ((string name, Action<GameManager> flags) in Scenes)
            Vantorix.Engine.Scenes.Register(name, () => Build(flags));
    }

    static void Build(Action<GameManager> flags)
    {
        new GameObject("Camera").Add<Camera>();
        new GameObject("Background").Add<StarField>();
        if (Templates.Exists("MG/CanvasHUD"))
            Templates.Create("MG/CanvasHUD");
        GameObject manager = new("GameManager", active: false);
        flags(manager.Add<GameManager>());
        manager.SetActive(true);
        Templates.Create("Player", new Vector2(0, -9));
    }
}
