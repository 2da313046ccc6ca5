namespace Vantorix.Game;

// The player's settings. Each is stored as 1 or 0.
public partial class ItemManager
{
    const string TouchKey = "IsTouch";
    const string BottomKey = "IsBottom";
    const string HoldToMoveKey = "IsHeld";

    /// <summary>
    /// Whether the ship only moves while the mouse button is held. Otherwise, the game captures the mouse during a
    /// battle.
    /// </summary>
    public static bool isHoldToMove;

    /// <summary>Whether the ship moves to the pointer. Otherwise, it follows the pointer's movement.</summary>
    public static bool isDrag;

    /// <summary>Whether the ship stays a little above the pointer.</summary>
    public static bool isBottom;

    public static void UpdateValue()
    {
        isDrag = MGEncryptedData.GetInt(TouchKey) != 0;
        isHoldToMove = MGEncryptedData.GetInt(HoldToMoveKey, isDrag ? 1 : 0) != 0;
        isBottom = MGEncryptedData.GetInt(BottomKey) != 0;
    }

    /// <summary>
    /// Switches to the next of three ways to steer: by mouse without a button, by dragging, or to the pointer while the
    /// button is held.
    /// </summary>
    public static void ChangeDrag()
    {
        MGEncryptedData.SetInt(TouchKey, isHoldToMove && !isDrag ? 1 : 0);
        MGEncryptedData.SetInt(HoldToMoveKey, isDrag ? 0 : 1);
        UpdateValue();
    }

    public static void ChangePositionDrag()
    {
        MGEncryptedData.SetInt(BottomKey, isBottom ? 0 : 1);
        UpdateValue();
    }

    /// <summary>Returns 1 if the top bar shows how many changes still wait to be sent.</summary>
    public static int GetMoreInfo() => MGEncryptedData.GetInt(SaveKeys.MORE_INFO);

    public static void SetMoreInfo(int value)
    {
        MGEncryptedData.SetInt(SaveKeys.MORE_INFO, value);
        Wallet.ShowSyncText();
    }

    /// <summary>
    /// Returns 1 if the bomb and shield buttons stay in the corners during a battle. Otherwise, they follow the ship.
    /// </summary>
    public static int GetDockItem() => MGEncryptedData.GetInt(SaveKeys.DOCK_ITEMS);

    public static void SetDockItem(int value) => MGEncryptedData.SetInt(SaveKeys.DOCK_ITEMS, value);

    public static int GetShowChat() => MGEncryptedData.GetInt(SaveKeys.SHOW_CHAT, 1);

    public static void SetShowChat(int value) => MGEncryptedData.SetInt(SaveKeys.SHOW_CHAT, value);
}
