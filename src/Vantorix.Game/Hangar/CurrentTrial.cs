namespace Vantorix.Game;

/// <summary>The ship, skin and drone that the player tries in the next battle, by number. 0 stands for none.</summary>
public static class CurrentTrial
{
    /// <summary>Whether it is a trial that the big event offers.</summary>
    public static bool IsForEvent;
    public static bool HasDroppedShip;

    /// <summary>Ends a trial, so that the next battle does not use the borrowed ship, skin or drone.</summary>
    public static void End()
    {
        Skin = Ship = Drone = 0;
        IsForEvent = false;
    }

    public static int Ship;
    public static int Skin;
    public static int Drone;
}
