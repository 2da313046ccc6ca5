namespace Vantorix.Server;

/// <summary>
/// Attacks of a simulated player's ship on his opponents: the skills of its skins, and now and then a drone or a wing.
/// </summary>
sealed class PilotAttacks(SimulatedPlayer rival)
{
    /// <summary>Below this power, nobody owns a skin with a skill.</summary>
    const int MinPower = 200_001;

    const int Kinds = 10;
    const int Evolved = 400_000;
    const double AttackSeconds = 4;
    const double Soonest = 30;
    const double Latest = 220;

    static readonly int[] Wings = [6, 8, 14, 15, 16];

    readonly double droneAt = RollAttackTime(0.4);
    readonly double wingAt = RollAttackTime(0.3);
    readonly int drone = 10 * (1 + rival.Number % Kinds) + (rival.Number % 3 == 0 ? 4 : 2);
    readonly int wing = Wings[rival.Number % Wings.Length];

    static double RollAttackTime(double chance) =>
        Random.Shared.NextDouble() < chance
            ? Soonest + (Latest - Soonest) * Random.Shared.NextDouble()
            : double.MaxValue;

    /// <summary>Depends only on the player and the ship, so that he has the same skins in every match.</summary>
    int SkillOf(int ship) =>
        (((rival.Number * 31) + (ship * 17)) % 10) switch
        {
            < 3 => 5,
            < 5 when ship > 1 => 3,
            _ => 0,
        };

    /// <param name="terms">The super league is played without skins, so their skills are not used there.</param>
    public MatchRun AddAttacks(MatchRun run, MatchTerms terms)
    {
        if (rival.Card.e < MinPower)
            return run;
        int skill = terms.IsSuper ? 0 : SkillOf(run.ship);
        return run with
        {
            skill = skill,
            skin = skill,
            evolve = rival.Card.e > Evolved ? 1 : 0,
            drone = run.flown >= droneAt && run.flown < droneAt + AttackSeconds ? drone : 0,
            wing = run.flown >= wingAt && run.flown < wingAt + AttackSeconds ? wing : 0,
        };
    }
}
