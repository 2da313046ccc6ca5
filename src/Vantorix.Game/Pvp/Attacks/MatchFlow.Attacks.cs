namespace Vantorix.Game;

/// <summary>Data about this player's ship that the other clients need for its attacks.</summary>
public sealed partial class MatchFlow
{
    const double Told = 4;

    double wingUntil, droneUntil;
    int wing, drone, lentFor, lent;

    /// <summary>Seconds since the start of the battle.</summary>
    public double Flown => Passed;

    MatchRun WithSkills(MatchRun now) => now with
    {
        skill = SkillOf(now.ship, now.skin),
        evolve = ItemManager.GetShipUnlockEvolve(now.ship),
        isQuick = PlayerController.HasSquad(PilotSquad.Sniper),
        wing = WingNow,
        drone = DroneNow,
        isGolden = UIGameplay.instance?.IsGoldenShip() == true,
        costume = Costumes.Worn(now.ship),
    };

    int WingNow => Passed < wingUntil ? wing : 0;

    int DroneNow => Passed < droneUntil ? drone : 0;

    /// <summary>
    /// Returns the match skill. Every fifth skin has one, and every third skin except that of the first ship. Two expert items can lend one to other
    /// skins.
    /// </summary>
    int SkillOf(int ship, int skin)
    {
        if (ship != lentFor)
            (lentFor, lent) = (ship, Lend(ship));
        if (lent == 3 || (ship > 1 && skin == 3))
            return 3;
        return skin == 5 || lent == 5 ? 5 : 0;
    }

    /// <summary>Draws whether an expert item lends its skill to a newly collected ship. Rarer items have a higher chance.</summary>
    static int Lend(int ship)
    {
        static bool Lends(ExpertItemId id) => Rng.Range(0f, 100) < Inventory.GetValueNewExpertItem(id);
        return ship > 1 && Lends(ExpertItemId.ZorvaneCore) ? 3 : Lends(ExpertItemId.PredatorCore) ? 5 : 0;
    }

    /// <summary>Reports the wing for some seconds, so that no client misses it.</summary>
    public void TellOfWing(int number) => (wing, wingUntil) = (number, Passed + Told);

    public void TellOfDrone(int number, int skin) => (drone, droneUntil) = (DroneVisit.Tell(number, skin), Passed + Told);
}
