namespace Vantorix.Game;

/// <summary>
/// Who begins a match with a strong ship would shoot down the first waves as they come in, so his enemies have a least health. A plain ship
/// meets none that had less anyway, however strong its rivals are.
/// </summary>
public sealed class PVPStartHPController
{
    const int Plain = 100, Strongest = 500, OfPower = 45;
    const float OfRivals = 0.25f;

    static readonly int[] OfSkin = [0, 20, 40, 80];
    static readonly float[] OfLeague = [2.5f, 4, 6, 7, 9, 14];

    readonly int least;

    /// <param name="own">As <see cref="StrengthOf"/> tells it.</param>
    /// <param name="league">By which the enemies have their health, from 0.</param>
    public PVPStartHPController(int own, int[] rivals, int league)
    {
        double strength = rivals.Length == 0 ? 0 : own + OfRivals * (rivals.Average(rival => Math.Clamp(rival, Plain, own)) - own);
        // Where everybody has everything, all meet the same.
        least = (int)(ItemManager.isPvpFullSkill ? OfLeague[^1] : strength / Plain * OfLeague[Math.Clamp(league, 0, OfLeague.Length - 1)]);
    }

    /// <summary>How strong a ship begins, in percent of a plain one.</summary>
    public static int StrengthOf(int skin, int power) => Math.Min(Strongest, (Plain + OfPower * power) * (100 + OfSkin[Math.Clamp(skin, 0, OfSkin.Length - 1)]) / 100);

    public int GetEnemyHP(int health) => Math.Max(health, least);
}
