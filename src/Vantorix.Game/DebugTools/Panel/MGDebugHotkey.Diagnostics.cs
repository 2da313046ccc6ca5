/*
 * Gathers the panel's diagnostic helpers: extra tool components, frame counters that are made and
 * destroyed on demand, and handlers that open developer windows or act on the current ship. The
 * ship handlers check for a ship first and change nothing on it when there is none.
 */
namespace Vantorix.Game;

public partial class MGDebugHotkey
{
    MGData_Transform? rememberedPlace;

    void AddTools()
    {
        DevLog.Listen();
        GameObject.Add<MGDebugHotkeyLite>();
        GameObject.Add<Screenshot>();
        GameObject.Add<MGSupportTest>();
    }

    /// <summary>Starts or stops counting frames and reporting slow ones.</summary>
    void MeasurePerformance(bool on)
    {
        if (on)
        {
            SingletonObjects.MakePersistent<FPSCounter>(nameof(FPSCounter));
            SingletonObjects.MakePersistent<MGPerformanceMonitor>(nameof(MGPerformanceMonitor));
            return;
        }
        FPSCounter.instance?.GameObject.Destroy();
        MGPerformanceMonitor.instance?.GameObject.Destroy();
    }

    /// <summary>
    /// Empty while no live counter exists, so the text needs no separate check for whether
    /// measuring is on.
    /// </summary>
    static string Speed =>
        FPSCounter.instance is { } counter && counter.IsAlive()
            ? $"{counter.frameRate}, on average {counter.avgFrameRate}"
            : "";

    public void ShowPivots()
    {
        if (Ship is not { } ship)
            return;
        // The first use adds the group to the ship; later uses find the same one and toggle it by
        // its isShown flag.
        MGDebugSpriteGroup group = ship.GameObject.GetOrAdd<MGDebugSpriteGroup>();
        if (group.isShown)
            group.HideDebug();
        else
            group.ShowDebug();
    }

    /// <summary>
    /// Without a ship this discards the place remembered before, and RestorePlace then has nothing
    /// to apply.
    /// </summary>
    public void RememberPlace() => rememberedPlace = Ship is { } ship ? new MGData_Transform(ship.Transform) : null;

    public void RestorePlace()
    {
        if (Ship is { } ship)
            rememberedPlace?.SetData(ship.Transform, isLocal: false);
    }

    public void OnShowReporter() => DevWindow.Open<DevLog>();

    public void OnClickUpbVisualizer() => DevWindow.Open<UPB_CacheVisualizer>();

    public void OnClickDataEditor() => DevWindow.Open<MGDataEditor>();
}
