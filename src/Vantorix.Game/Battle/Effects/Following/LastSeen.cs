namespace Vantorix.Game;

/// <summary>Where somebody is, or was last: who falls may come out of his pool again at once, as another and elsewhere.</summary>
public struct LastSeen(Transform thing)
{
    readonly int life = thing.GameObject.Life;
    Vector2 place = thing.Position;

    public readonly bool IsThere => thing.IsAlive() && thing.GameObject.Active && thing.GameObject.Life == life;

    public Vector2 Follow() => IsThere ? place = thing.Position : place;
}
