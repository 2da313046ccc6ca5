using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A contact between two colliders, as seen by one of them.</summary>
public readonly record struct Contact(Collider Other, Collider Own, Vector2 Point)
{
    public GameObject Object => Other.GameObject;
    public string Tag => Other.GameObject.Tag;
    public int Layer => Other.GameObject.Layer;

    /// <summary>Whether neither collider is passable, so that they push each other apart.</summary>
    public bool IsSolid => !Other.IsPassable && !Own.IsPassable;
}

/// <summary>A collider hit by a cast.</summary>
public readonly record struct CastHit(Collider Collider, Vector2 Point, float Distance, Vector2 Normal)
{
    public GameObject Object => Collider.GameObject;
}
