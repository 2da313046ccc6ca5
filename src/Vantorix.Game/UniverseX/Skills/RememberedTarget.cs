namespace Vantorix.Game;

/// <summary>
/// A target that a skill remembers for later. The object of a dead enemy is soon reused for another one, and only the
/// number of times that it was spawned tells the two apart.
/// </summary>
readonly record struct RememberedTarget(IDamageable Target, int SpawnCount)
{
    public RememberedTarget(IDamageable target)
        : this(target, target.GameObject.SpawnCount) { }

    /// <summary>Whether the target is still there, dead or alive, and its object has not become another one.</summary>
    public bool IsPresent =>
        Target.GameObject is { IsDestroyed: false, IsActive: true } gameObject && gameObject.SpawnCount == SpawnCount;

    public bool IsAlive => IsPresent && Target.Health > 0;
}
