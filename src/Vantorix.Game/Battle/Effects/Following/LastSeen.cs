namespace Vantorix.Game;

/// <summary>
/// The current position of an object, or its last one. A pool may reuse a dead enemy at once as another one elsewhere, so <see
/// cref="GameObject.Life"/> is compared as well.
/// </summary>
public struct LastSeen(Transform thing)
{
    readonly int life = thing.GameObject.Life;
    Vector2 place = thing.Position;

    public readonly bool IsThere => thing.IsAlive() && thing.GameObject.Active && thing.GameObject.Life == life;

    public Vector2 Follow() => IsThere ? place = thing.Position : place;
}
