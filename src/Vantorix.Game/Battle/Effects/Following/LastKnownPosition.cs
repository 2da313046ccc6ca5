namespace Vantorix.Game;

/// <summary>
/// The current position of an object, or its last one. A pool may reuse a dead enemy at once as another one elsewhere,
/// so <see cref="GameObject.SpawnCount"/> is compared as well.
/// </summary>
public struct LastKnownPosition(Transform target)
{
    readonly int generation = target.GameObject.SpawnCount;
    Vector2 position = target.Position;

    public readonly bool IsTargetAlive =>
        target.Exists() && target.GameObject.IsActive && target.GameObject.SpawnCount == generation;

    /// <summary>Null if the target is no longer alive.</summary>
    public readonly Transform? LivingTarget => IsTargetAlive ? target : null;

    public static LastKnownPosition Of(Transform? target) => target == null ? default : new(target);

    public Vector2 GetPosition()
    {
        if (IsTargetAlive)
            position = target.Position;
        return position;
    }
}
