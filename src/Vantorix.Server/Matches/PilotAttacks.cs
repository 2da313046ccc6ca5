namespace Vantorix.Server;

/// <summary>
/// Attacks of a simulated player's ship on his opponents: the skills of its skins, and now and then a drone or a wing.
/// </summary>
sealed class PilotAttacks(SimulatedPlayer player)
{
    /// <summary>Below this power, nobody owns a skin with a skill.</summary>
    const int MinPower = 200_001;

    const int DroneKinds = 10;
    const int MinEvolvedPower = 400_000;
    const double AttackSeconds = 4;
    const double MinAttackTime = 30;
    const double MaxAttackTime = 220;

    static readonly int[] SuperWings = [6, 8, 14, 15, 16];

    readonly double droneAttackSecond = RollAttackTime(chance: 0.4);
    readonly double wingAttackSecond = RollAttackTime(chance: 0.3);

    /// <summary>The drone's number and skin in one: 24 is drone 2 with skin 4.</summary>
    readonly int droneAndSkin = 10 * (1 + player.Number % DroneKinds) + (player.Number % 3 == 0 ? 4 : 2);
    readonly int wing = SuperWings[player.Number % SuperWings.Length];

    static double RollAttackTime(double chance) =>
        Random.Shared.NextDouble() < chance
            ? MinAttackTime + (MaxAttackTime - MinAttackTime) * Random.Shared.NextDouble()
            : double.MaxValue;

    /// <summary>
    /// Returns the number of the skin whose skill he uses, or 0 for none. It depends only on the player and the ship,
    /// so that he has the same skins in every match.
    /// </summary>
    int SkillOf(int ship) =>
        (((player.Number * 31) + (ship * 17)) % 10) switch
        {
            < 3 => 5,
            < 5 when ship > 1 => 3,
            _ => 0,
        };

    /// <param name="terms">The super league is played without skins, so their skills are not used there.</param>
    public MatchProgress AddAttacks(MatchProgress run, MatchTerms terms)
    {
        if (player.Card.CombatPower < MinPower)
            return run;
        int skill = terms.HasFullStrengthShips ? 0 : SkillOf(run.Ship);
        bool isDroneThere =
            run.SecondsFlown >= droneAttackSecond && run.SecondsFlown < droneAttackSecond + AttackSeconds;
        bool isWingThere = run.SecondsFlown >= wingAttackSecond && run.SecondsFlown < wingAttackSecond + AttackSeconds;
        return run with
        {
            Skill = skill,
            Skin = skill,
            EvolveLevel = player.Card.CombatPower > MinEvolvedPower ? 1 : 0,
            Drone = isDroneThere ? droneAndSkin : 0,
            Wing = isWingThere ? wing : 0,
        };
    }
}
