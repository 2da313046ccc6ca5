namespace Vantorix.Server;

/// <summary>
/// What a simulated player attacks his opponents with: the skills of his ships' skins and, at most once in a match, a
/// drone and a wing.
/// </summary>
sealed class SimulatedAttacks(SimulatedPlayer player)
{
    /// <summary>Below this power, nobody owns a skin with a skill.</summary>
    const int MinPower = 200_001;

    /// <summary>Above this power, ships are evolved.</summary>
    const int MinEvolvedPower = 400_000;

    // The skins of a ship that have a skill against opponents.
    const int ThirdSkin = 3;
    const int FifthSkin = 5;

    // Drones attack only with these skins.
    const int PlainDroneSkin = 2;
    const int StrongDroneSkin = 4;
    const int DroneKindCount = 10;

    /// <summary>Wings that can attack.</summary>
    static readonly int[] SuperWings = [6, 8, 14, 15, 16];

    /// <summary>How long a drone or a wing attacks.</summary>
    const double AttackSeconds = 4;

    // The earliest and the latest second of the match in which such an attack can begin.
    const double FirstAttackSecond = 30;
    const double LastAttackSecond = 220;

    readonly double droneAttackSecond = RollAttackSecond(chance: 0.4);
    readonly double wingAttackSecond = RollAttackSecond(chance: 0.3);
    readonly int droneAndSkin = EncodeDrone(
        drone: 1 + player.Number % DroneKindCount,
        skin: player.Number % 3 == 0 ? StrongDroneSkin : PlainDroneSkin
    );
    readonly int wing = SuperWings[player.Number % SuperWings.Length];

    /// <summary>Combines a drone and its skin into one number, as games send them: 24 is drone 2 with skin 4.</summary>
    static int EncodeDrone(int drone, int skin) => 10 * drone + skin;

    /// <summary>Returns when an attack begins, or a time that never comes.</summary>
    static double RollAttackSecond(double chance) =>
        Machine.Random.NextDouble() < chance
            ? FirstAttackSecond + (LastAttackSecond - FirstAttackSecond) * Machine.Random.NextDouble()
            : double.MaxValue;

    /// <summary>
    /// Returns the number of the skin whose skill he uses, or 0 for none. It depends only on the player and the ship,
    /// so that he has the same skins in every match.
    /// </summary>
    int GetAttackingSkin(int ship)
    {
        // Looks random, but is always the same for this player and ship.
        int zeroToNine = (player.Number * 31 + ship * 17) % 10;
        return zeroToNine switch
        {
            < 3 => FifthSkin,
            // The first ship's third skin has no skill.
            < 5 when ship > 1 => ThirdSkin,
            _ => 0,
        };
    }

    /// <summary>
    /// Adds to a player's progress what he attacks with at that moment. The opponents' games then carry the attacks
    /// out.
    /// </summary>
    public MatchProgress AddAttacks(MatchProgress progress, MatchTerms terms)
    {
        if (player.Card.CombatPower < MinPower)
            return progress;
        // The super league is played without skins, so their skills are not used there.
        int skin = terms.IsSuperLeague ? 0 : GetAttackingSkin(progress.Ship);
        bool IsAttacking(double start) =>
            progress.SecondsFlown >= start && progress.SecondsFlown < start + AttackSeconds;
        return progress with
        {
            // A skill has the number of its skin.
            Skill = skin,
            Skin = skin,
            EvolveLevel = player.Card.CombatPower > MinEvolvedPower ? 1 : 0,
            Drone = IsAttacking(droneAttackSecond) ? droneAndSkin : 0,
            Wing = IsAttacking(wingAttackSecond) ? wing : 0,
        };
    }
}
