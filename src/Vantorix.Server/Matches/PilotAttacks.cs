namespace Vantorix.Server;

/// <summary>
/// Attacks of a simulated player's ship on his opponents: the skills of its skins, and now and then a drone or a wing.
/// </summary>
sealed class PilotAttacks(SimulatedPlayer player)
{
    /// <summary>Below this power, nobody owns a skin with a skill.</summary>
    const int MinPower = 200_001;

    /// <summary>Above this power, ships are evolved.</summary>
    const int MinEvolvedPower = 400_000;

    const int DroneKinds = 10;

    /// <summary>How long a drone or a wing attacks.</summary>
    const double AttackSeconds = 4;

    // Seconds of flight between which such an attack begins.
    const double MinAttackTime = 30;
    const double MaxAttackTime = 220;

    static readonly int[] SuperWings = [6, 8, 14, 15, 16];

    readonly double droneAttackSecond = RollAttackTime(chance: 0.4);
    readonly double wingAttackSecond = RollAttackTime(chance: 0.3);

    /// <summary>The drone's number and skin in one: 24 is drone 2 with skin 4.</summary>
    readonly int droneAndSkin = 10 * (1 + player.Number % DroneKinds) + (player.Number % 3 == 0 ? 4 : 2);
    readonly int wing = SuperWings[player.Number % SuperWings.Length];

    /// <summary>Returns when an attack begins, or a time that never comes.</summary>
    static double RollAttackTime(double chance) =>
        Random.Shared.NextDouble() < chance
            ? MinAttackTime + (MaxAttackTime - MinAttackTime) * Random.Shared.NextDouble()
            : double.MaxValue;

    /// <summary>
    /// Returns the number of the skin whose skill he uses, or 0 for none. It depends only on the player and the ship,
    /// so that he has the same skins in every match.
    /// </summary>
    int SkillOf(int ship)
    {
        // Looks random, but is always the same for this player and ship.
        int zeroToNine = (player.Number * 31 + ship * 17) % 10;
        return zeroToNine switch
        {
            < 3 => 5,
            < 5 when ship > 1 => 3,
            _ => 0,
        };
    }

    public MatchProgress AddAttacks(MatchProgress progress, MatchTerms terms)
    {
        if (player.Card.CombatPower < MinPower)
            return progress;
        // The super league is played without skins, so their skills are not used there.
        int skill = terms.HasFullStrengthShips ? 0 : SkillOf(progress.Ship);
        bool IsAttacking(double begin) =>
            progress.SecondsFlown >= begin && progress.SecondsFlown < begin + AttackSeconds;
        return progress with
        {
            Skill = skill,
            Skin = skill,
            EvolveLevel = player.Card.CombatPower > MinEvolvedPower ? 1 : 0,
            Drone = IsAttacking(droneAttackSecond) ? droneAndSkin : 0,
            Wing = IsAttacking(wingAttackSecond) ? wing : 0,
        };
    }
}
