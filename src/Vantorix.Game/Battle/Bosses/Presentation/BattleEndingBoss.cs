/*
 * Keeps a shared list of enabled bosses, and reports a cleared field to BattleManager when one is
 * disabled and no other is active.
 */
namespace Vantorix.Game;

/// <summary>Ends a battle without waves when the last of its bosses disappears.</summary>
public class BattleEndingBoss : Component
{
    public static readonly List<BattleEndingBoss> ActiveBosses = [];

    static BattleEndingBoss() => World.OnSceneEnd(ActiveBosses.Clear);

    protected override void OnEnable() => ActiveBosses.AddDistinct(this);

    protected override void OnDisable()
    {
        ActiveBosses.Remove(this);
        // Quitting or unloading a scene also disables bosses, which must not count as clearing the
        // field.
        if (World.IsQuitting || Scenes.IsUnloading || LevelManager.HasInstance)
            return;
        if (ActiveBosses.Exists(static boss => boss.Exists() && boss.IsActiveAndEnabled))
            return;
        DeveloperLog.Log(Developer.None, "The last boss is gone");
        BattleManager.Instance?.OnFieldCleared();
    }
}
