namespace Vantorix.Game;

/// <summary>The world boss as the server last described it, and the player's part in the fight.</summary>
public static class SharedBossStatus
{
    /// <summary>The world boss as the server last described it. Null until then.</summary>
    public static WorldBoss? Boss;

    /// <summary>The player's total damage to <see cref="Boss"/>.</summary>
    public static long OwnDamage;
}
