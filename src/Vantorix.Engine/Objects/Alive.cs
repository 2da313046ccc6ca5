using System.Diagnostics.CodeAnalysis;

namespace Vantorix.Engine;

/// <summary>The one test for "still there": a destroyed thing counts as missing.</summary>
public static class Alive
{
    public static bool IsAlive([NotNullWhen(true)] this GameObject? thing) => thing is { IsDestroyed: false };

    public static bool IsAlive([NotNullWhen(true)] this Component? thing) => thing is { IsDestroyed: false };

    public static bool IsAlive([NotNullWhen(true)] this Transform? thing) => thing is { GameObject.IsDestroyed: false };
}
