using System.Numerics;

namespace Vantorix.Engine;

/// <summary>A contact between two colliders, as seen by one of them.</summary>
public readonly record struct Contact(Collider OtherCollider, Collider OwnCollider, Vector2 Point)
{
    public GameObject Object => OtherCollider.GameObject;
    public string Tag => OtherCollider.GameObject.Tag;
    public int Layer => OtherCollider.GameObject.Layer;

    /// <summary>Whether neither collider is passable, so that they push each other apart.</summary>
    public bool IsSolid => !OtherCollider.IsPassable && !OwnCollider.IsPassable;
}

/// <summary>A collider hit by a cast.</summary>
public readonly record struct CastHit(Collider Collider, Vector2 Point, float Distance, Vector2 Normal)
{
    public GameObject Object => Collider.GameObject;
}
