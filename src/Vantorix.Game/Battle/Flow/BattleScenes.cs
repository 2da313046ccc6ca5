namespace Vantorix.Game;

/// <summary>The battle scenes: each is the same field with other flags on its battle manager.</summary>
public static class BattleScenes
{
    public static void Register()
    {
        foreach (BattleMode mode in BattleMode.All)
            Scenes.Register(mode.Scene, () => Build(mode));
    }

    /// <summary>The manager wakes first: all others ask it.</summary>
    static void Build(BattleMode mode)
    {
        FirstCalls.Rehearse();
        GameObject rig = new("Camera", active: false);
        rig.Add<Camera>();
        rig.Add<CameraFollow>();
        rig.SetActive(true);
        GameObject battle = new("GameManager", active: false);
        battle.Add<GameManager>().Mode = mode;
        battle.SetActive(true);
        new GameObject("Background").Add<StarField>();
        new GameObject("Fly attacks").Add<EnemyAttackDesign>();
        if (GameContext.Instance.isTutorial)
            Templates.Create("MG/Tutorial");
        BattleItems.Build(Templates.Create(PlayerShip.Template, PlayerShip.StartPlace));
        Templates.Create("MG/BattleScreen");
        Templates.Create("MG/BattleTopBar");
        mode.Furnish();
    }
}
