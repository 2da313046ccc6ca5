namespace Vantorix.Game;

/// <summary>
/// The current position of an object, or its last one. A pool may reuse a dead enemy at once as another one elsewhere,
/// so <see cref="GameObject.Generation"/> is compared as well.
/// </summary>
public struct LastSeen(Transform target)
{
    readonly int life = target.GameObject.Generation;
    Vector2 place = target.Position;

    public readonly bool IsTargetAlive =>
        target.IsAlive() && target.GameObject.Active && target.GameObject.Generation == life;

    public Vector2 Follow()
    {
        if (IsTargetAlive)
            place = target.Position;
        return place;
    }
}
