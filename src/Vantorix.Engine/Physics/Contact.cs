using System.Numerics;

namespace Vantorix.Engine;

/// <summary>One side's view of two shapes that touch.</summary>
public readonly record struct Contact(Collider Other, Collider Own, Vector2 Point)
{
    public GameObject Object => Other.GameObject;
    public string Tag => Other.GameObject.Tag;
    public int Layer => Other.GameObject.Layer;
}
