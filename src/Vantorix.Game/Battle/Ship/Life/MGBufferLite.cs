namespace Vantorix.Game;

public static class MGBufferLite
{
    /// <summary>Whether the ship can die. This is a global switch.</summary>
    public static bool canDie { get; private set; } = true;

    static MGBufferLite() => World.OnReset(static () => canDie = true);

    public static void Set_CanDie(bool value) => canDie = value;
}
