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
        rig.Add<BattleCamera>();
        rig.SetActive(true);
        GameObject battle = new("GameManager", active: false);
        battle.Add<BattleManager>().Mode = mode;
        battle.SetActive(true);
        new GameObject("Background").Add<StarField>();
        new GameObject("Fly attacks").Add<FlyAttackPlanner>();
        if (GameContext.Instance.IsTutorial)
            Templates.Create("Battle/BattleTutorial");
        BombAndShieldBuilder.Build(Templates.Create(PlayerShipTemplate.Name, PlayerShipTemplate.StartPosition));
        Templates.Create("Battle/BattleScreen");
        Templates.Create("Battle/BattleTopBar");
        mode.AddSceneObjects();
    }
}
