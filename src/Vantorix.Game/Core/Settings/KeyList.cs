namespace Vantorix.Game;

/// <summary>The list of keys and their functions, in the settings and in the pause menu.</summary>
public sealed class KeyList : Component
{
    /// <summary>Explains the selected steering mode.</summary>
    public Text SteeringText = null!;

    /// <summary>Rows that only apply to battles with items.</summary>
    public GameObject[] ItemKeyRows = [];

    protected override void OnEnable()
    {
        Refresh();
        bool hasItems = !BattleManager.HasInstance || BattleManager.Instance.Mode.CanTakeItems;
        foreach (GameObject row in ItemKeyRows)
            row.SetActive(hasItems);
    }

    public void Refresh() =>
        SteeringText.Value = Localize(GameSettings.ShouldHoldToMove ? "key_fly_held" : "key_fly_free");

    /// <summary>The name of the selected steering mode.</summary>
    public static string SteeringModeName
    {
        get
        {
            if (GameSettings.ShouldMoveToPointer)
                return Localize("setting_touch");
            return Localize(GameSettings.ShouldHoldToMove ? "setting_drag" : "setting_move_mouse");
        }
    }
}
