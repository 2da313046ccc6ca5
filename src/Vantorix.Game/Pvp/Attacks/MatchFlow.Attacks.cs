namespace Vantorix.Game;

/// <summary>Data about this player's ship that the other clients need for its attacks.</summary>
public sealed partial class MatchFlow
{
    const double ReportSeconds = 4;

    double wingUntil;
    double droneUntil;
    int wing;
    int drone;
    int lentShip;
    int lentSkill;

    /// <summary>Seconds since the start of the battle.</summary>
    public double BattleSeconds => PhaseSeconds;

    MatchRun WithSkills(MatchRun run) =>
        run with
        {
            skill = SkillOf(run.ship, run.skin),
            evolve = ItemManager.GetShipUnlockEvolve(run.ship),
            isQuick = PlayerController.HasSquad(PilotSquad.Sniper),
            wing = CurrentWing,
            drone = CurrentDrone,
            isGolden = UIGameplay.instance?.IsGoldenShip() == true,
            costume = Costumes.EquippedCostume(run.ship),
        };

    int CurrentWing => PhaseSeconds < wingUntil ? wing : 0;

    int CurrentDrone => PhaseSeconds < droneUntil ? drone : 0;

    /// <summary>
    /// Returns the match skill. Every fifth skin has one, and every third skin except that of the first ship. Two
    /// expert items can lend one to other skins.
    /// </summary>
    int SkillOf(int ship, int skin)
    {
        if (ship != lentShip)
        {
            lentShip = ship;
            lentSkill = RollLentSkill(ship);
        }
        if (lentSkill == 3 || (ship > 1 && skin == 3))
            return 3;
        return skin == 5 || lentSkill == 5 ? 5 : 0;
    }

    /// <summary>
    /// Draws whether an expert item lends its skill to a newly collected ship. Rarer items have a higher chance.
    /// </summary>
    static int RollLentSkill(int ship)
    {
        static bool Lends(ExpertItemId id) => Rng.Range(0f, 100) < Inventory.GetValueNewExpertItem(id);
        return ship > 1 && Lends(ExpertItemId.ZorvaneCore) ? 3
            : Lends(ExpertItemId.PredatorCore) ? 5
            : 0;
    }

    /// <summary>Reports the attack for some seconds, so that no client misses it.</summary>
    public void ReportWing(int number)
    {
        wing = number;
        wingUntil = PhaseSeconds + ReportSeconds;
    }

    /// <inheritdoc cref="ReportWing"/>
    public void ReportDrone(int number, int skin)
    {
        drone = OpponentDroneAttack.Encode(number, skin);
        droneUntil = PhaseSeconds + ReportSeconds;
    }
}
