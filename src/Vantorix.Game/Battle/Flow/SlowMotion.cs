namespace Vantorix.Game;

/// <summary>How much slower time runs in slow motion, and for how long.</summary>
public static class SlowMotion
{
    public static float TimeScale = 0.1f;
    public static float BoosterFuelSeconds = 60;

    /// <summary>The fuel at the start of the battle. 0 if the player cannot slow time down.</summary>
    public static float MaxFuelSeconds;
}
