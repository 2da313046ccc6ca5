using System.Collections;

namespace Vantorix.Game;

/// <summary>The pilot squad "Big Boy", which raises the power level every 30 seconds.</summary>
public sealed class BigBoySquad(PlayerShip ship)
{
    const float IntervalSeconds = 30;

    Routine? routine;

    /// <summary>Deactivating the ship ends the routine, so call it again after a revive.</summary>
    internal void Start()
    {
        if (!BattlePilots.HasSquad(PilotSquad.BigBoy))
            return;
        ship.StopRoutine(routine);
        routine = ship.StartRoutine(RaisePowerPeriodically());
    }

    IEnumerator RaisePowerPeriodically()
    {
        while (true)
        {
            yield return Wait.Seconds(IntervalSeconds);
            ship.ShowMergeFlash();
            ship.Controller.Power.Raise(1);
            PowerDisplay.Refresh();
        }
    }
}
