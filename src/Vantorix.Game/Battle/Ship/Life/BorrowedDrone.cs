namespace Vantorix.Game;

/// <summary>The drone that a mission or a trial puts beside the ship, whatever the player owns.</summary>
public sealed class BorrowedDrone(PlayerShip ship)
{
    /// <summary>Lifetime in seconds of a drone that stays for the whole battle.</summary>
    const float UnlimitedSeconds = 100000;

    const float TrialSeconds = 27;

    /// <summary>Seconds until a drone on trial may restart.</summary>
    float secondsToTrialRestart;

    /// <summary>The drone that the player flies with in a drone mission.</summary>
    public DroneController? MissionDrone { get; private set; }

    /// <summary>
    /// Power levels that the mission's drone has gained in this battle. It keeps them when the ship is lost.
    /// </summary>
    public int PowerGained { get; private set; }

    /// <summary>Whether the drone on trial has to leave and come back, so that the player sees all that it does.</summary>
    static bool IsTrialRepeated => CurrentTrial.Drone != 0 && DroneKind.Of(CurrentTrial.Drone).ActsOncePerFlight;

    internal void ShowForMission()
    {
        int drone = CurrentMission.DroneMissionNumber;
        MissionDrone = ship.FindDrone(drone)?.Get<DroneController>();
        Show(drone);
    }

    internal void ShowForTrial()
    {
        Show(CurrentTrial.Drone);
        secondsToTrialRestart = TrialSeconds;
    }

    /// <summary>Shows the drone with this number, and hides the others. 0 changes nothing.</summary>
    void Show(int number)
    {
        if (ship.FindDrone(number) is not { } droneObject)
            return;
        // This drone is hidden, too, so that it restarts even if it is just leaving.
        foreach (GameObject other in ship.Drones)
            other.SetActive(false);
        droneObject.SetActive(true);
        if (droneObject.Get<DroneController>() is not { } drone)
            return;
        drone.Side = DroneController.Left;
        BattleManager.Instance.Drones.Left = number;
        if (IsTrialRepeated && !CurrentMission.IsForDrone)
            drone.SecondsLeft = TrialSeconds;
        else if (BattleManager.Instance.Mode.IsTrial || CurrentMission.IsForDrone)
            drone.SecondsLeft = UnlimitedSeconds;
    }

    /// <summary>Brings the drone on trial back some time after it has left.</summary>
    internal void Update()
    {
        if (!IsTrialRepeated || CurrentMission.IsForDrone || !BattleManager.Instance.Mode.IsTrial)
            return;
        secondsToTrialRestart -= Time.Delta;
        bool isStillThere = ship.FindDrone(CurrentTrial.Drone) is { IsActive: true };
        if (secondsToTrialRestart <= 0 && !isStillThere)
            ShowForTrial();
    }

    /// <summary>In a drone mission, the drone gains a power level whenever the ship does.</summary>
    internal void RaisePower()
    {
        if (!CurrentMission.IsForDrone || MissionDrone is not { PowerLevel: < DroneController.MaxPower })
            return;
        PowerGained++;
        MissionDrone.PowerLevel++;
        MissionDrone.Weapon.UpdateStrength();
    }

    internal void HalvePower()
    {
        if (!CurrentMission.IsForDrone || MissionDrone == null)
            return;
        MissionDrone.PowerLevel /= 2;
        MissionDrone.Weapon.UpdateStrength();
    }
}
