namespace Vantorix.Game;

/// <summary>Functions that the whole game calls. The one object only hosts routines.</summary>
public partial class MGUtils : Component
{
    static MGUtils? _instance;

    /// <summary>Made anew after a change of scene.</summary>
    public static MGUtils instance => _instance.IsAlive() ? _instance : _instance = new GameObject("[MGUtils]").Add<MGUtils>();

    public static bool IsNullOrEmpty<T>(T[]? array) => array == null || array.Length == 0;

    /// <summary>A negative number leaves the flag as it is.</summary>
    public static void SetBoolByInt(ref bool setBool, int byInt)
    {
        if (byInt >= 0)
            setBool = byInt != 0;
    }

    public static void KillTween(Tween? tween)
    {
        if (tween is { IsActive: true })
            tween.Kill();
    }

    public static void SetWindowTitle(string title)
    {
        if (World.Headless && !Console.IsOutputRedirected)
            Console.Title = title;
    }
}
