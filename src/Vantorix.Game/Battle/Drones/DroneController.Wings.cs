/*
 * Works out how long drone 7's wings last, then opens them after two seconds through the battle
 * screen.
 */
using System.Collections;

namespace Vantorix.Game;

/// <summary>Drone 7 opens a pair of wings that protects the ship from bullets.</summary>
public partial class DroneController
{
    public float WingSeconds;

    public void PrepareWings()
    {
        WingSeconds = 6 + 0.4f * PowerLevel;
        StartRoutine(OpenWingsLater());
    }

    IEnumerator OpenWingsLater()
    {
        yield return Wait.Seconds(2);
        BattleScreen.Instance?.DroneWings.OpenFor(WingSeconds);
    }
}

public partial class BattleScreen
{
    DroneWings? wings;

    /// <summary>
    /// Created inactive on first use, and again if the earlier wings no longer exist.
    /// </summary>
    public DroneWings DroneWings =>
        wings.Exists() ? wings : wings = Templates.Create("DroneWings", active: false).Get<DroneWings>()!;
}
