/*
 * Polls the keys once per frame and hands pause, bomb and ship kill to DevPanel, so these do
 * nothing while it has no instance. Slow motion goes straight to GameSpeed, and Alt+O spawns a
 * pickup in a battle. Alt+O is checked before the test for ScreenshotHotkeys, so it also works
 * while that exists, unlike the other keys.
 */
namespace Vantorix.Game;

/// <summary>Battle hotkeys for developers.</summary>
public sealed class BattleHotkeys : Component
{
    /// <summary>
    /// Request and Release must use the same name, so that the release ends this class's own
    /// request.
    /// </summary>
    const string TimeScaleOwner = "BattleHotkeys";
    const float SlowScale = 0.05f;

    public Key PauseKey = Key.F1;
    public Key SlowMotionKey = Key.F2;
    public Key KillShipKey = Key.F3;
    public Key DropBombKey = Key.F4;

    protected override void Update()
    {
        if (Input.IsKeyHeld(Key.Alt) && Input.WasKeyPressed(Key.O) && BattleManager.HasInstance)
            DropShipInRareSkin();
        // Scenes that are staged for screenshots use some of these keys in another way.
        if (ScreenshotHotkeys.Instance.Exists())
            return;
        if (Input.WasKeyPressed(PauseKey))
            TogglePause();
        else if (Input.WasKeyPressed(SlowMotionKey))
            ToggleSlowMotion();
        else if (Input.WasKeyPressed(DropBombKey) && BattleManager.State == BattleState.Playing)
            DropBomb();
        else if (Input.WasKeyPressed(KillShipKey))
            KillShip();
    }

    static void DropShipInRareSkin()
    {
        const int Ship = 9;
        const int RareSkin = 5;
        Pools.Spawn<Pickup>("Pickup", new Vector2(0, -0.5f)).SetType(Pickup.GetTypeForShip(Ship), forcedSkin: RareSkin);
    }

    /// <summary>
    /// Any speed above 0 counts as running, so slow motion can be paused too, and the same key
    /// resumes.
    /// </summary>
    public static void TogglePause() => DevPanel.Instance?.Speed.SetPaused(GameSpeed.Current > 0);

    static void ToggleSlowMotion()
    {
        // At any speed below 1, even one that this class didn't request, the key only releases its
        // own request.
        if (GameSpeed.Current >= 1)
            GameSpeed.Request(TimeScaleOwner, SlowScale);
        else
            GameSpeed.Release(TimeScaleOwner);
    }

    public static void DropBomb()
    {
        Log.Info("Bomb");
        DevPanel.Instance?.Battle.DropBomb();
    }

    public static void KillShip() => DevPanel.Instance?.Battle.KillShip();
}
