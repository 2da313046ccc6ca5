namespace Vantorix.Game;

/// <summary>
/// Gives enemies a minimum health. Otherwise, a player who starts with a strong ship would destroy the first waves as
/// they appear. For a plain ship the minimum is too low to matter, however strong the opponents are.
/// </summary>
public sealed class EnemyHealthFloor
{
    const int PlainFirepower = 100;
    const int MaxFirepower = 500;
    const int FirepowerPerPowerLevel = 45;
    const float OpponentWeight = 0.25f;

    /// <summary>In percent.</summary>
    static readonly int[] SkinBonusPercents = [0, 20, 40, 80];
    static readonly float[] HealthByLeague = [2.5f, 4, 6, 7, 9, 14];

    readonly int minHealth;

    /// <param name="own">Firepower of the player's ship, as returned by <see cref="FirepowerOf"/>.</param>
    /// <param name="league">The league that determines the health of enemies, from 0.</param>
    public EnemyHealthFloor(int own, int[] rivals, int league)
    {
        // In the super league all players have the same ships, so the minimum is the same for all.
        if (PlayerState.IsSuperLeagueMatch)
        {
            minHealth = (int)HealthByLeague[^1];
            return;
        }
        if (rivals.Length == 0)
            return;
        double opponents = rivals.Average(rival => Math.Clamp(rival, PlainFirepower, own));
        double strength = own + OpponentWeight * (opponents - own);
        float plainHealth = HealthByLeague[Math.Clamp(league, 0, HealthByLeague.Length - 1)];
        minHealth = (int)(strength / PlainFirepower * plainHealth);
    }

    /// <summary>Returns the firepower at the start of a match, in percent of a plain ship.</summary>
    public static int FirepowerOf(int skin, int power)
    {
        int skinBonus = SkinBonusPercents[Math.Clamp(skin, 0, SkinBonusPercents.Length - 1)];
        int strength = (PlainFirepower + FirepowerPerPowerLevel * power) * (100 + skinBonus) / 100;
        return Math.Min(MaxFirepower, strength);
    }

    public int ApplyTo(int health) => Math.Max(health, minHealth);
}
