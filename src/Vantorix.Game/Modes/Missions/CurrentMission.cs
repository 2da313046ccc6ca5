namespace Vantorix.Game;

/// <summary>The mission that the next or current battle is for, if any.</summary>
public static class CurrentMission
{
    /// <summary>Whether it is a mission of any kind: for a ship, a skin or a drone.</summary>
    public static bool IsRunning;
    public static bool IsForSkin;
    public static bool IsForDrone;
    public static int Number;
    public static int DroneMissionNumber;

    /// <summary>The step of a drone mission, which is also its difficulty.</summary>
    public static int DroneMissionStep = 1;
}
