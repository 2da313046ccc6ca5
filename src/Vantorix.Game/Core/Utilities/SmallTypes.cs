/*
 * Carries data in public fields that other code can change at will, except for CollisionInfo,
 * which hands a Hit to event handlers and is fixed once made. The array holders start with null
 * unless their creator sets a value, while MGListInt starts with an empty list that can be filled
 * at once.
 */
namespace Vantorix.Game;

// Plain records that templates fill; arrays of them stand for lists of lists.

/// <summary>Both ends belong to the range.</summary>
public struct FloatRange(float min, float max)
{
    public float min = min, max = max;

    public readonly float GetRandomWithin() => Rng.Range(min, max);
}

public class FloatArray
{
    public float[]? array;
}

public class MGArrayFloat(float[]? array = null)
{
    public float[]? array = array;
}

public class MGArrayInt
{
    public int[]? array;
}

public class MGArrayBool
{
    public bool[]? array;
}

public class MGArrayString
{
    public string[]? array;
}

public class MGArrayObject
{
    public object[]? array;
}

public class MGArrayTransform
{
    public Transform[]? transforms;
}

public class MGListInt
{
    public List<int> array = [];
}

public class MGPair_Transform_Float
{
    public Transform? transform;
    public float number;
}

public class MGPair_Transform_Position
{
    public Transform? t;
    public Vector2 p;
}

public class CollisionInfo(Hit hit) : EventArgs
{
    public Hit Hit { get; } = hit;
}
