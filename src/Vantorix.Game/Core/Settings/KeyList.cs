namespace Vantorix.Game;

/// <summary>Which key does what, in the settings and in the pause.</summary>
public sealed class KeyList : Component
{
    /// <summary>How one flies, by the player's choice.</summary>
    public Text steering = null!;

    /// <summary>What only a battle with items has use for.</summary>
    public GameObject[] ofItems = [];

    protected override void OnEnable()
    {
        Refresh();
        bool hasItems = !GameManager.hasInstance || GameManager.Instance.canShowInGameItem;
        foreach (GameObject row in ofItems)
            row.SetActive(hasItems);
    }

    public void Refresh() => steering.Value = Say(ItemManager.isHeld ? "key_fly_held" : "key_fly_free");

    /// <summary>The names of the ways to steer.</summary>
    public static string Chosen => Say(ItemManager.isDrag ? "setting_touch" : ItemManager.isHeld ? "setting_drag" : "setting_free");
}
