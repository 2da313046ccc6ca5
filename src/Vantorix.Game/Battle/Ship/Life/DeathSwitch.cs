namespace Vantorix.Game;

/// <summary>Makes the ship immortal, for developers and tests.</summary>
public static class DeathSwitch
{
    /// <summary>Whether the ship can die, in this battle and all others.</summary>
    public static bool CanDie { get; private set; } = true;

    static DeathSwitch() => World.OnReset(static () => CanDie = true);

    public static void SetCanDie(bool value) => CanDie = value;
}
