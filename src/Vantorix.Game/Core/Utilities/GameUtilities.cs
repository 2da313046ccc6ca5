namespace Vantorix.Game;

/// <summary>Small helpers that belong to no other class.</summary>
public static class GameUtilities
{
    public static bool IsNullOrEmpty<T>(T[]? array) => array == null || array.Length == 0;

    /// <summary>Sets the flag unless the number is negative.</summary>
    public static void SetUnlessNegative(ref bool flag, int number)
    {
        if (number >= 0)
            flag = number != 0;
    }

    public static void KillTween(Tween? tween)
    {
        if (tween is { IsActive: true })
            tween.Stop();
    }

    public static void SetWindowTitle(string title)
    {
        if (World.IsHeadless && !Console.IsOutputRedirected)
            Console.Title = title;
    }
}
