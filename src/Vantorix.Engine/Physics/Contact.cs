using System.Numerics;

namespace Vantorix.Engine;

/// <summary>One side's view of two shapes that touch.</summary>
public readonly record struct Contact(Collider Other, Collider Own, Vector2 Point)
{
    public GameObject Object => Other.GameObject;
    public string Tag => Other.GameObject.Tag;
    public int Layer => Other.GameObject.Layer;

    /// <summary>Neither side is a mere trigger: things bump.</summary>
    public bool IsSolid => !Other.IsTrigger && !Own.IsTrigger;
}

/// <summary>What a cast met.</summary>
public readonly record struct Hit(Collider Collider, Vector2 Point, float Distance, Vector2 Normal)
{
    public GameObject Object => Collider.GameObject;
}
