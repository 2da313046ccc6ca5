namespace Vantorix.Game;

/// <summary>
/// The drone that a mission or a trial puts beside the ship, whatever the player owns. In a mission, it grows stronger
/// with the ship. On trial, it can leave and come back, so that the player sees all that it does.
/// </summary>
public sealed class BorrowedDrone(PlayerShip ship)
{
    const float TrialSeconds = 27;

    bool isOnTrial;

    /// <summary>Seconds until a drone on trial may come back.</summary>
    float secondsToTrialRestart;

    /// <summary>The number of the drone, or 0 if the battle has none.</summary>
    public int Number { get; private set; }

    /// <summary>The drone of a drone mission; null in a trial.</summary>
    public DroneController? MissionDrone { get; private set; }

    /// <summary>
    /// Power levels that the mission's drone has gained in this battle. It keeps them when the ship is lost.
    /// </summary>
    public int PowerGained { get; private set; }

    /// <summary>Whether the drone is on trial, and does something only once before it leaves.</summary>
    bool IsTrialRepeated => isOnTrial && DroneKind.Of(Number).ActsOncePerFlight;

    internal void ShowForMission(int number)
    {
        Number = number;
        MissionDrone = ship.FindDrone(number)?.Get<DroneController>();
        Show();
    }

    internal void ShowForTrial(int number)
    {
        isOnTrial = true;
        Number = number;
        Show();
        secondsToTrialRestart = TrialSeconds;
    }

    /// <summary>Shows the drone, and hides all others.</summary>
    void Show()
    {
        if (ship.FindDrone(Number) is not { } droneObject)
            return;
        // This drone is hidden, too, so that it restarts even if it is just leaving.
        foreach (GameObject other in ship.Drones)
            other.SetActive(false);
        droneObject.SetActive(true);
        if (droneObject.Get<DroneController>() is not { } drone)
            return;
        drone.Side = DroneController.Left;
        BattleManager.Instance.Drones.Left = Number;
        if (IsTrialRepeated)
            drone.SecondsLeft = TrialSeconds;
    }

    /// <summary>Brings the drone on trial back some time after it has left.</summary>
    internal void Update()
    {
        if (!IsTrialRepeated)
            return;
        secondsToTrialRestart -= Time.Delta;
        bool isStillThere = ship.FindDrone(Number) is { IsActive: true };
        if (secondsToTrialRestart <= 0 && !isStillThere)
            ShowForTrial(Number);
    }

    /// <summary>Brings the mission's drone back, which was lost with the ship.</summary>
    internal void Revive()
    {
        if (MissionDrone != null)
            Show();
    }

    /// <summary>In a drone mission, the drone gains a power level whenever the ship does.</summary>
    internal void RaisePower()
    {
        if (MissionDrone is not { PowerLevel: < DroneController.MaxPower })
            return;
        PowerGained++;
        MissionDrone.PowerLevel++;
        MissionDrone.Weapon.UpdateStrength();
    }

    /// <summary>
    /// Halves the power of the mission's drone. It is back when the drone appears again, because <see
    /// cref="PowerGained"/> stays as it is.
    /// </summary>
    internal void HalvePower()
    {
        if (MissionDrone == null)
            return;
        MissionDrone.PowerLevel /= 2;
        MissionDrone.Weapon.UpdateStrength();
    }
}
