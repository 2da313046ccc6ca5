using System.Diagnostics.CodeAnalysis;

namespace Vantorix.Engine;

/// <summary>Tests whether an object still exists. A destroyed one counts as missing, like null.</summary>
public static class Alive
{
    public static bool IsAlive([NotNullWhen(true)] this GameObject? thing) => thing is { IsDestroyed: false };

    public static bool IsAlive([NotNullWhen(true)] this Component? thing) => thing is { IsDestroyed: false };

    public static bool IsAlive([NotNullWhen(true)] this Transform? thing) => thing is { GameObject.IsDestroyed: false };
}
