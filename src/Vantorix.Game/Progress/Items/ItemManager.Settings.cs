namespace Vantorix.Game;

// The player's settings. Each is stored as 1 or 0.
public partial class ItemManager
{
    const string TouchKey = "IsTouch", BottomKey = "IsBottom", HeldKey = "IsHeld";

    /// <summary>The ship moves only while the mouse button is held. Otherwise the mouse is the ship's during a battle.</summary>
    public static bool isHeld;

    /// <summary>The ship goes to the touched point; otherwise it follows the finger's movement.</summary>
    public static bool isDrag;

    /// <summary>The ship is held above the finger.</summary>
    public static bool isBottom;

    public static void UpdateValue()
    {
        isDrag = MGEncryptedData.GetInt(TouchKey) != 0;
        isHeld = MGEncryptedData.GetInt(HeldKey, isDrag ? 1 : 0) != 0;
        isBottom = MGEncryptedData.GetInt(BottomKey) != 0;
    }

    /// <summary>The next of the three ways to steer: with the mouse alone, by dragging, or to where the button is held.</summary>
    public static void ChangeDrag()
    {
        MGEncryptedData.SetInt(TouchKey, isHeld && !isDrag ? 1 : 0);
        MGEncryptedData.SetInt(HeldKey, isDrag ? 0 : 1);
        UpdateValue();
    }

    public static void ChangePositionDrag()
    {
        MGEncryptedData.SetInt(BottomKey, isBottom ? 0 : 1);
        UpdateValue();
    }

    /// <summary>The top bar shows how many changes still wait to be sent.</summary>
    public static int GetMoreInfo() => MGEncryptedData.GetInt("MoreInfo");

    public static void SetMoreInfo(int value)
    {
        MGEncryptedData.SetInt("MoreInfo", value);
        Wallet.ShowSyncText();
    }

    /// <summary>The bomb and shield buttons of a battle stand in the corners; otherwise they follow the ship.</summary>
    public static int GetDockItem() => MGEncryptedData.GetInt("DockItems");
    public static void SetDockItem(int value) => MGEncryptedData.SetInt("DockItems", value);

    public static int GetShowChat() => MGEncryptedData.GetInt("ShowChat", 1);
    public static void SetShowChat(int value) => MGEncryptedData.SetInt("ShowChat", value);
}
