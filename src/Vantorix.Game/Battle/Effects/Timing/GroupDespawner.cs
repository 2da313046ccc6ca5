namespace Vantorix.Game;

/// <summary>
/// Despawns a group once its last member is inactive, and reactivates all its members on the next spawn.
/// </summary>
public class GroupDespawner : Component
{
    /// <summary>Members that keep the group alive; all children when empty.</summary>
    public GameObject[] CoreMembers = [];

    protected override void OnEnable()
    {
        foreach (Transform child in Transform.Children)
            child.GameObject.SetActive(true);
    }

    protected override void Update()
    {
        bool isAnyActive =
            CoreMembers.Length > 0
                ? Array.Exists(CoreMembers, static member => member.IsActive)
                : Transform.Children.Any(static child => child.GameObject.IsActive);
        if (!isAnyActive && !BattlePool.Despawn(Transform))
            GameObject.SetActive(false);
    }
}
