namespace Vantorix.Game;

/// <summary>
/// The current position of an object, or its last one. A pool may reuse a dead enemy at once as another one elsewhere,
/// so <see cref="GameObject.Generation"/> is compared as well.
/// </summary>
public struct LastSeen(Transform thing)
{
    readonly int life = thing.GameObject.Generation;
    Vector2 place = thing.Position;

    public readonly bool IsTargetAlive =>
        thing.IsAlive() && thing.GameObject.Active && thing.GameObject.Generation == life;

    public Vector2 Follow() => IsTargetAlive ? place = thing.Position : place;
}
