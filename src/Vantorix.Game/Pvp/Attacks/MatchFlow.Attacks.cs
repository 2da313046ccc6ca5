namespace Vantorix.Game;

/// <summary>What the others must know of this ship to be attacked by it.</summary>
public sealed partial class MatchFlow
{
    const double Told = 4;

    double wingUntil, droneUntil;
    int wing, drone;

    /// <summary>Seconds of this flight.</summary>
    public double Flown => Passed;

    MatchRun WithSkills(MatchRun now) => now with
    {
        skill = SkillOf(now.ship, now.skin),
        evolve = ItemManager.GetShipUnlockEvolve(now.ship),
        isQuick = PlayerController.HasSquad(PilotSquad.Sniper),
        wing = WingNow,
        drone = DroneNow,
        isGolden = Player.Instance.skinEffect is { ActiveSelf: true },
    };

    int WingNow => Passed < wingUntil ? wing : 0;

    int DroneNow => Passed < droneUntil ? drone : 0;

    /// <summary>The fifth skin of each ship has one, the third of all but the first, and two expert items lend one.</summary>
    static int SkillOf(int ship, int skin)
    {
        if (ship > 1 && (skin == 3 || Inventory.GetValueNewExpertItem(ExpertItemId.ZorvaneCore) > 0))
            return 3;
        return skin == 5 || Inventory.GetValueNewExpertItem(ExpertItemId.PredatorCore) > 0 ? 5 : 0;
    }

    /// <summary>For some seconds, so that nobody misses it.</summary>
    public void TellOfWing(int number) => (wing, wingUntil) = (number, Passed + Told);

    public void TellOfDrone(int number, int skin) => (drone, droneUntil) = (DroneVisit.Tell(number, skin), Passed + Told);
}
