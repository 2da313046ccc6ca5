namespace Vantorix.Game;

/// <summary>The player's settings. Each is stored as 1 or 0.</summary>
public static class GameSettings
{
    const string MoveToPointerKey = "IsTouch";
    const string StayAbovePointerKey = "IsBottom";
    const string HoldToMoveKey = "IsHeld";

    /// <summary>
    /// Whether the ship only moves while the mouse button is held. Otherwise, the game captures the mouse during a
    /// battle.
    /// </summary>
    public static bool ShouldHoldToMove;

    /// <summary>Whether the ship moves to the pointer. Otherwise, it follows the pointer's movement.</summary>
    public static bool ShouldMoveToPointer;

    /// <summary>Whether the ship stays a little above the pointer.</summary>
    public static bool ShouldStayAbovePointer;

    public static void LoadSteering()
    {
        ShouldMoveToPointer = SaveData.GetInt(MoveToPointerKey) != 0;
        ShouldHoldToMove = SaveData.GetInt(HoldToMoveKey, ShouldMoveToPointer ? 1 : 0) != 0;
        ShouldStayAbovePointer = SaveData.GetInt(StayAbovePointerKey) != 0;
    }

    /// <summary>
    /// Switches to the next way to steer. There are three: the ship follows the mouse without a button; it follows the
    /// mouse while the button is held; or it moves to the pointer while the button is held.
    /// </summary>
    public static void SwitchSteering()
    {
        (bool shouldHoldToMove, bool shouldMoveToPointer) = (ShouldHoldToMove, ShouldMoveToPointer) switch
        {
            (false, false) => (true, false),
            (true, false) => (true, true),
            (_, true) => (false, false),
        };
        SaveData.SetInt(MoveToPointerKey, shouldMoveToPointer ? 1 : 0);
        SaveData.SetInt(HoldToMoveKey, shouldHoldToMove ? 1 : 0);
        LoadSteering();
    }

    public static void ToggleAbovePointer()
    {
        SaveData.SetInt(StayAbovePointerKey, ShouldStayAbovePointer ? 0 : 1);
        LoadSteering();
    }

    /// <summary>Whether the top bar shows how many changes still wait to be sent.</summary>
    public static bool ArePendingChangesShown() => SaveData.GetInt(SaveKeys.ArePendingChangesShown) == 1;

    public static void SetPendingChangesShown(bool value)
    {
        SaveData.SetInt(SaveKeys.ArePendingChangesShown, value ? 1 : 0);
        TopBar.RefreshPendingChanges();
    }

    /// <summary>
    /// Whether the bomb and shield buttons stay in the corners during a battle. Otherwise, they follow the ship.
    /// </summary>
    public static bool AreBoosterButtonsDocked() => SaveData.GetInt(SaveKeys.AreBoosterButtonsDocked) == 1;

    public static void SetBoosterButtonsDocked(bool value) =>
        SaveData.SetInt(SaveKeys.AreBoosterButtonsDocked, value ? 1 : 0);

    public static bool IsChatShown() => SaveData.GetInt(SaveKeys.IsChatShown, 1) == 1;

    public static void SetChatShown(bool value) => SaveData.SetInt(SaveKeys.IsChatShown, value ? 1 : 0);
}
