namespace Vantorix.Game;

/// <summary>
/// Reports what this player's attacks depend on. <see cref="MatchAttacks"/> reads it on the other clients.
/// </summary>
public sealed class AttackReport : Component
{
    /// <summary>Seconds for which an attack is reported, so that no client misses it.</summary>
    const double ReportSeconds = 4;

    // The attacks of wings and drones that are being reported.
    double wingReportedUntil;
    double droneReportedUntil;
    int reportedWing;
    int reportedDrone;

    // The match skill that an expert item has lent to the ship, or 0. It is drawn again for each new ship.
    int lentShip;
    int lentSkill;

    double PhaseSeconds => Get<MatchFlow>()!.PhaseSeconds;

    internal int Wing => PhaseSeconds < wingReportedUntil ? reportedWing : 0;

    internal int Drone => PhaseSeconds < droneReportedUntil ? reportedDrone : 0;

    /// <summary>Removes the attacks of an earlier match.</summary>
    internal void Clear()
    {
        wingReportedUntil = 0;
        droneReportedUntil = 0;
    }

    internal MatchProgress AddTo(MatchProgress run) =>
        run with
        {
            Skill = GetMatchSkill(run.Ship, run.Skin),
            EvolveLevel = PlayerHangar.GetEvolveStage(run.Ship),
            IsSkillFrequent = BattlePilots.HasSquad(PilotSquad.Sniper),
            Wing = Wing,
            Drone = Drone,
            IsGoldenGaugeFull = BattleScreen.Instance?.GoldenShip.IsActive == true,
            Costume = Costumes.GetEquippedCostume(run.Ship),
        };

    /// <summary>
    /// Returns the match skill: 3, 5 or 0, as explained at <see cref="MatchAttack"/>. All fifth skins have one, and all
    /// third skins except that of ship 1. Two expert items can lend one to other skins.
    /// </summary>
    int GetMatchSkill(int ship, int skin)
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
        if (ship > 1 && RollLending(ExpertItemId.ZorvaneCore))
            return 3;
        return RollLending(ExpertItemId.PredatorCore) ? 5 : 0;

        static bool RollLending(ExpertItemId id) => GameRandom.Range(0f, 100) < Inventory.GetBattleRuleValue(id);
    }

    public void ReportWing(int number)
    {
        reportedWing = number;
        wingReportedUntil = PhaseSeconds + ReportSeconds;
    }

    public void ReportDrone(int number, int skin)
    {
        reportedDrone = OpponentDroneAttack.Encode(number, skin);
        droneReportedUntil = PhaseSeconds + ReportSeconds;
    }
}
