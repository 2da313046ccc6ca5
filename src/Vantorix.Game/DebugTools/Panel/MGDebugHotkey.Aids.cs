/*
 * Extra inspection aids for the debug panel: helper components on the panel's own object, pivot
 * markers and a saved place for the current ship, and shortcuts to tool windows. Whatever touches
 * the ship looks it up at the moment of the click and does nothing without one. RememberPlace and
 * PutBack share one field, so saving has to come before restoring.
 */
namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    /// <summary>
    /// Null until a place is saved, and null again after a save without a ship. PutBack takes null
    /// as nothing to restore.
    /// </summary>
    MGData_Transform? rememberedPlace;

    void AddAids()
    {
        DevLog.Listen();
        GameObject.Add<MGDebugHotkeyLite>();
        GameObject.Add<Screenshot>();
        GameObject.Add<MGSupportTest>();
    }

    /// <summary>
    /// Toggles by the group's own isShown flag, so the panel keeps no second copy of that state.
    /// GetOrAdd creates the group on the first use for a ship and finds the same one on later
    /// clicks.
    /// </summary>
    public void ShowPivots()
    {
        if (Ship is not { } ship)
            return;
        MGDebugSpriteGroup group = ship.GameObject.GetOrAdd<MGDebugSpriteGroup>();
        if (group.isShown)
            group.HideDebug();
        else
            group.ShowDebug();
    }

    /// <summary>
    /// Saving without a ship discards the earlier place instead of keeping it.
    /// </summary>
    public void RememberPlace() => rememberedPlace = Ship is { } ship ? new MGData_Transform(ship.Transform) : null;

    public void PutBack()
    {
        // Needs both a ship and a saved place. The field is not cleared, so the same place can be
        // restored repeatedly.
        if (Ship is { } ship)
            rememberedPlace?.SetData(ship.Transform, isLocal: false);
    }

    public void OnShowReporter() => DevWindow.Open<DevLog>();

    public void OnClickUpbVisualizer() => DevWindow.Open<UPB_CacheVisualizer>();

    public void OnClickDataEditor() => DevWindow.Open<MGDataEditor>();
}
