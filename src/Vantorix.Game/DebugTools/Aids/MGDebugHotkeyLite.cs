/*
 * Polls four keys per frame and passes pause, bomb and suicide on to MGDebugHotkey, so these have
 * no effect while it has no instance. Slow motion is requested from TimeScale directly. A living
 * MGScreenshotManager turns all four keys off, since it reads F3 and F4 itself.
 */
namespace Vantorix.Game;

/// <summary>Battle hotkeys for developers. Only one acts per frame.</summary>
public sealed class MGDebugHotkeyLite : Component
{
    const string TimeScaleOwner = "MGDebugHotkeyLite";
    const float SlowScale = 0.05f;

    public Key pauseKey = Key.F1;
    public Key slowMotionKey = Key.F2;
    public Key suicideKey = Key.F3;
    public Key dropBombKey = Key.F4;

    protected override void Update()
    {
        // Scenes that are staged for screenshots use some of these keys in another way.
        if (MGScreenshotManager.instance.IsAlive())
            return;
        // The order decides when several keys go down in one frame: pause wins over slow motion,
        // then the bomb, then suicide.
        if (Input.KeyDown(pauseKey))
            SetPause();
        else if (Input.KeyDown(slowMotionKey))
            SetSlowMotion();
        else if (Input.KeyDown(dropBombKey) && GameManager.state == GameManager.State.Playing)
            DropBomb();
        else if (Input.KeyDown(suicideKey))
            Suicide();
    }

    public static void SetPause() => MGDebugHotkey.instance?.SetPause(TimeScale.Current > 0);

    static void SetSlowMotion()
    {
        // The current scale serves as the toggle's state: at 1 the key requests 0.05, and at 0.05
        // it releases that request.
        if (TimeScale.Current >= 1)
            TimeScale.Request(TimeScaleOwner, SlowScale);
        else
            TimeScale.Release(TimeScaleOwner);
    }

    public static void DropBomb()
    {
        Log.Info("Bomb");
        MGDebugHotkey.instance?.DropBomb();
    }

    public static void Suicide() => MGDebugHotkey.instance?.Suicide();
}
