namespace Vantorix.Game;

/// <summary>
/// Gives enemies a minimum health, which grows with the firepower of the player's ship at the start of the match.
/// Otherwise, a strong ship would destroy the first waves as they appear. For a plain ship, one without a skin or a
/// power talent, the minimum is too low to matter.
/// </summary>
public sealed class EnemyHealthFloor
{
    // Firepower is in percent of a plain ship.
    const int PlainFirepower = 100;
    const int MaxFirepower = 500;
    const int FirepowerPerTalentLevel = 45;

    /// <summary>How far weaker opponents pull the player's firepower towards their average.</summary>
    const float OpponentWeight = 0.25f;

    /// <summary>Extra firepower for each skin, from the first.</summary>
    static readonly int[] SkinBonusPercents = [0, 20, 40, 80];

    /// <summary>The minimum for a plain ship, by the strength of the enemies.</summary>
    static readonly float[] HealthByStrengthLevel = [2.5f, 4, 6, 7, 9, 14];

    readonly int minHealth;

    /// <param name="ownFirepower">What <see cref="CalculateFirepower"/> returns for the player's ship.</param>
    /// <param name="opponentFirepowers">The same for each opponent.</param>
    /// <param name="strengthLevel">See <see cref="MatchLevelGenerator.StrengthLevel"/>.</param>
    public EnemyHealthFloor(int ownFirepower, int[] opponentFirepowers, int strengthLevel)
    {
        // In the super league all players have the same ships, so the minimum is the same for all.
        if (CurrentBattle.IsSuperLeagueMatch)
        {
            minHealth = (int)HealthByStrengthLevel[^1];
            return;
        }
        // Without opponents, there is no minimum.
        if (opponentFirepowers.Length == 0)
            return;
        // Opponents with more firepower count as equal, because they are no reason for tougher enemies.
        double opponentAverage = opponentFirepowers.Average(opponent =>
            Math.Clamp(opponent, PlainFirepower, ownFirepower)
        );
        double firepower = ownFirepower + OpponentWeight * (opponentAverage - ownFirepower);
        float plainHealth = HealthByStrengthLevel[Math.Clamp(strengthLevel, 0, HealthByStrengthLevel.Length - 1)];
        minHealth = (int)(firepower / PlainFirepower * plainHealth);
    }

    /// <summary>Returns the firepower at the start of a match, in percent of a plain ship.</summary>
    /// <param name="talentLevel">Level of the talent with which ships start at a higher weapon power.</param>
    public static int CalculateFirepower(int skin, int talentLevel)
    {
        int firepowerWithTalent = PlainFirepower + FirepowerPerTalentLevel * talentLevel;
        int skinBonusPercent = SkinBonusPercents[Math.Clamp(skin, 0, SkinBonusPercents.Length - 1)];
        return Math.Min(MaxFirepower, firepowerWithTalent * (100 + skinBonusPercent) / 100);
    }

    public int ApplyTo(int health) => Math.Max(health, minHealth);
}
