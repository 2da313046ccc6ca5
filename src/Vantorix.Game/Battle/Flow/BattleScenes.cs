namespace Vantorix.Game;

/// <summary>The battle scenes: each is the same field with other flags on its battle manager.</summary>
public static class BattleScenes
{
    static readonly (string Name, Action<GameManager> Flags)[] Battles =
    [
        ("Level", static m => m.isCampaign = true),
        ("EndLess", static m => m.endless = true),
        ("BossCampaign", static m => m.bossCampaign = true),
        ("BossRush", static m => m.bossRush = true),
        ("MiniBossMode", static m => m.miniBossMode = true),
        ("GameTournament", static m => m.isTournament = m.endless = true),
        ("LevelEvent", static m => m.isEvent = true),
    ];

    public static void Register()
    {
        foreach ((string name, Action<GameManager> flags) in Battles)
            Scenes.Register(name, () => Build(flags));
    }

    /// <summary>The manager wakes first: all others ask it.</summary>
    static void Build(Action<GameManager> flags)
    {
        GameObject rig = new("Camera", active: false);
        rig.Add<Camera>();
        rig.Add<CameraFollow>();
        rig.SetActive(true);
        new GameObject("Background").Add<StarField>();
        GameObject battle = new("GameManager", active: false);
        flags(battle.Add<GameManager>());
        battle.SetActive(true);
        new GameObject("Fly attacks").Add<EnemyAttackDesign>();
        if (GameContext.Instance.isTutorial)
            Templates.Create("MG/Tutorial");
        BattleItems.Build(Templates.Create(PlayerShip.Template, PlayerShip.StartPlace));
        Templates.Create("MG/BattleScreen");
        Templates.Create("MG/BattleTopBar");
    }
}
