namespace Vantorix.Game;

/// <summary>The list of keys and their functions, in the settings and in the pause menu.</summary>
public sealed class KeyList : Component
{
    /// <summary>Explains the selected steering mode.</summary>
    public Text steering = null!;

    /// <summary>Rows that only apply to battles with items.</summary>
    public GameObject[] itemRows = [];

    protected override void OnEnable()
    {
        Refresh();
        bool hasItems = !GameManager.hasInstance || GameManager.Instance.canShowInGameItem;
        foreach (GameObject row in itemRows)
            row.SetActive(hasItems);
    }

    public void Refresh() => steering.Value = Localize(ItemManager.isHoldToMove ? "key_fly_held" : "key_fly_free");

    /// <summary>The name of the selected steering mode.</summary>
    public static string SteeringModeName
    {
        get
        {
            if (ItemManager.isDrag)
                return Localize("setting_touch");
            return Localize(ItemManager.isHoldToMove ? "setting_drag" : "setting_free");
        }
    }
}
