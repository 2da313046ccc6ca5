using System.Diagnostics.CodeAnalysis;

namespace Vantorix.Engine;

/// <summary>Tests whether an object still exists. A destroyed one counts as missing, like null.</summary>
public static class Alive
{
    public static bool Exists([NotNullWhen(true)] this GameObject? target) => target is { IsDestroyed: false };

    public static bool Exists([NotNullWhen(true)] this Component? target) => target is { IsDestroyed: false };

    public static bool Exists([NotNullWhen(true)] this Transform? target) =>
        target is { GameObject.IsDestroyed: false };
}
