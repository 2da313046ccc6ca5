namespace Vantorix.Game;

/// <summary>The strength of a drone's weapon at each power level.</summary>
/// <param name="VolleyDelay">Seconds between two volleys at power level 0.</param>
/// <param name="DelayReduction">Seconds by which each power level shortens that delay.</param>
/// <param name="Damage">
/// Damage of a single shot, by power level. It is lower from the levels on at which a volley gains shots.
/// </param>
/// <param name="Speed">Speed of the bullets, by power level; null for drones without bullets.</param>
public sealed record DroneAttack(float VolleyDelay, float DelayReduction, float[] Damage, float[]? Speed = null);
