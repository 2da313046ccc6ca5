namespace Vantorix.Game;

/// <summary>How likely a wave enemy is to have each special attack, in percent.</summary>
/// <param name="AimedDive">Chance that a dive aims at the ship.</param>
/// <param name="DeathShot">Chance that the enemy fires when it dies.</param>
public readonly record struct AttackChances(
    float Dive = 0,
    float AimedDive = 0,
    float Teleport = 0,
    float DeathShot = 0
)
{
    /// <summary>Returns true with the given chance in percent. A chance of 0 draws no random number.</summary>
    public static bool Roll(float chance) => chance != 0 && GameRandom.Range(0f, 101f) <= chance;
}
