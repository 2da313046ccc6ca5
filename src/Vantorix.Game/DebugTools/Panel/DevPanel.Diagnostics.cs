/*
 * Adds the helper components to the panel's object and offers tools for measuring and inspecting a
 * run. MeasurePerformance creates and destroys two persistent objects, and FrameRateText reads one
 * of them. The pivot and position tools act on the current ship and do nothing visible without
 * one.
 */
namespace Vantorix.Game;

// Hotkeys, performance and windows with details.
public partial class DevPanel
{
    SavedTransform? rememberedPlace;

    void AddTools()
    {
        LogWindow.StartListening();
        GameObject.Add<BattleHotkeys>();
        GameObject.Add<ScreenshotButton>();
        GameObject.Add<SupportDecoder>();
    }

    /// <summary>Starts or stops counting frames and reporting slow ones.</summary>
    void MeasurePerformance(bool on)
    {
        if (on)
        {
            SingletonObjects.MakePersistent<FrameRateCounter>(nameof(FrameRateCounter));
            SingletonObjects.MakePersistent<PerformanceMonitor>(nameof(PerformanceMonitor));
            return;
        }
        FrameRateCounter.Instance?.GameObject.Destroy();
        PerformanceMonitor.Instance?.GameObject.Destroy();
    }

    /// <summary>
    /// Empty while nothing is measured; the counter must pass Exists() as well as the null check.
    /// </summary>
    static string FrameRateText =>
        FrameRateCounter.Instance is { } counter && counter.Exists()
            ? $"{counter.FrameRate}, on average {counter.AverageFrameRate}"
            : "";

    public void TogglePivots()
    {
        if (Controller is not { } ship)
            return;
        // The tinter stays on the ship after its first use, so its IsShown tells the next call
        // which way to switch.
        SpriteGroupTinter tinter = ship.GameObject.GetOrAdd<SpriteGroupTinter>();
        if (tinter.IsShown)
            tinter.HideTints();
        else
            tinter.ShowTints();
    }

    /// <summary>
    /// Without a ship this clears an earlier place, and RestorePlace then has no effect.
    /// </summary>
    public void RememberPlace() => rememberedPlace = Controller is { } ship ? new SavedTransform(ship.Transform) : null;

    public void RestorePlace()
    {
        if (Controller is { } ship)
            rememberedPlace?.RestoreTo(ship.Transform, isLocal: false);
    }

    public void OpenLog() => DevWindow.Open<LogWindow>();

    public void OpenProfileLog() => DevWindow.Open<ProfileLogWindow>();

    public void OpenDataEditor() => DevWindow.Open<SaveDataEditor>();
}
