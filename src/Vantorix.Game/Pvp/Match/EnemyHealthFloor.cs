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

    /// <summary>Extra firepower for each skin.</summary>
    static readonly int[] SkinBonusPercents = [0, 20, 40, 80];

    /// <summary>The minimum for a plain ship.</summary>
    static readonly float[] HealthByLeague = [2.5f, 4, 6, 7, 9, 14];

    readonly int minHealth;

    /// <param name="ownFirepower">What <see cref="FirepowerOf"/> returns for the player's ship.</param>
    /// <param name="rivalFirepowers">The same for each opponent.</param>
    /// <param name="league">The league that determines the health of enemies, from 0.</param>
    public EnemyHealthFloor(int ownFirepower, int[] rivalFirepowers, int league)
    {
        // In the super league all players have the same ships, so the minimum is the same for all.
        if (GameSession.IsSuperLeagueMatch)
        {
            minHealth = (int)HealthByLeague[^1];
            return;
        }
        if (rivalFirepowers.Length == 0)
            return;
        double averageRival = rivalFirepowers.Average(rival => Math.Clamp(rival, PlainFirepower, ownFirepower));
        double firepower = ownFirepower + OpponentWeight * (averageRival - ownFirepower);
        float plainHealth = HealthByLeague[Math.Clamp(league, 0, HealthByLeague.Length - 1)];
        minHealth = (int)(firepower / PlainFirepower * plainHealth);
    }

    /// <summary>Returns the firepower at the start of a match, in percent of a plain ship.</summary>
    public static int FirepowerOf(int skin, int power)
    {
        int skinBonus = SkinBonusPercents[Math.Clamp(skin, 0, SkinBonusPercents.Length - 1)];
        int firepower = (PlainFirepower + FirepowerPerPowerLevel * power) * (100 + skinBonus) / 100;
        return Math.Min(MaxFirepower, firepower);
    }

    public int ApplyTo(int health) => Math.Max(health, minHealth);
}
