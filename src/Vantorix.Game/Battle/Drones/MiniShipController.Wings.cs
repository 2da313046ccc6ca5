/*
 * Opens the wings two seconds after ShowWings, on a DroneWings object that the UI creates on first
 * use.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Drone 7 opens a pair of wings that protects the ship from bullets.</summary>
public partial class MiniShipController
{
    public float timeShield;

    public void ShowWings()
    {
        // 6 at power level 0, 10 at level 10.
        timeShield = 6 + 0.4f * levelPower;
        StartRoutine(WaitShowWings());
    }

    IEnumerator WaitShowWings()
    {
        yield return Wait.Seconds(2);
        UIGameplay.instance?.droneWings.SetInfo(timeShield);
    }
}

public partial class UIGameplay
{
    DroneWings? wings;

    /// <summary>
    /// Replaces the wings once they are no longer alive.
    /// </summary>
    public DroneWings droneWings =>
        wings.IsAlive() ? wings : wings = Templates.Create("DroneWings", active: false).Get<DroneWings>()!;
}
