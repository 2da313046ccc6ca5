namespace Vantorix.Game;

/// <summary>
/// The battle scenes. They all have the same field, and differ only in the mode of their battle manager.
/// </summary>
public static class BattleScenes
{
    public static void Register()
    {
        foreach (BattleMode mode in BattleMode.All)
            Scenes.Register(mode.Scene, () => Build(mode));
    }

    /// <summary>Wakes the battle manager before the other objects of the battle, because they all use it.</summary>
    static void Build(BattleMode mode)
    {
        Warmup.RunWithData();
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
        BattleItems.Build(Templates.Create(PlayerShip.Template, PlayerShip.StartPosition));
        Templates.Create("MG/BattleScreen");
        Templates.Create("MG/BattleTopBar");
        mode.AddSceneObjects();
    }
}
