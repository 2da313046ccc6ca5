namespace Vantorix.Game;

public static class MGBufferLite
{
    /// <summary>The global switch that lets the ship die.</summary>
    public static bool canDie { get; private set; } = true;

    static MGBufferLite() => World.OnReset(static () => canDie = true);

    public static void Set_CanDie(bool value) => canDie = value;
}
