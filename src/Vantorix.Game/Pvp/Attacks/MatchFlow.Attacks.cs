namespace Vantorix.Game;

/// <summary>What the others must know of this ship to be attacked by it.</summary>
public sealed partial class MatchFlow
{
    const double Told = 4;

    double wingUntil, droneUntil;
    int wing, drone, lentFor, lent;

    /// <summary>Seconds of this flight.</summary>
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

    /// <summary>The fifth skin of each ship has one, the third of all but the first, and two expert items lend one.</summary>
    int SkillOf(int ship, int skin)
    {
        if (ship != lentFor)
            (lentFor, lent) = (ship, Lend(ship));
        if (lent == 3 || (ship > 1 && skin == 3))
            return 3;
        return skin == 5 || lent == 5 ? 5 : 0;
    }

    /// <summary>The rarer an item, the likelier it lends its attack to a ship that is taken.</summary>
    static int Lend(int ship)
    {
        static bool Lends(ExpertItemId id) => Rng.Range(0f, 100) < Inventory.GetValueNewExpertItem(id);
        return ship > 1 && Lends(ExpertItemId.ZorvaneCore) ? 3 : Lends(ExpertItemId.PredatorCore) ? 5 : 0;
    }

    /// <summary>For some seconds, so that nobody misses it.</summary>
    public void TellOfWing(int number) => (wing, wingUntil) = (number, Passed + Told);

    public void TellOfDrone(int number, int skin) => (drone, droneUntil) = (DroneVisit.Tell(number, skin), Passed + Told);
}
