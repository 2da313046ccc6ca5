namespace Vantorix.Game;

public static class DeathSwitch
{
    /// <summary>Whether the ship can die. This is a global switch.</summary>
    public static bool CanDie { get; private set; } = true;

    static DeathSwitch() => World.OnReset(static () => CanDie = true);

    public static void SetCanDie(bool value) => CanDie = value;
}
