using System.Numerics;

namespace Vantorix.Game;

// Keyboard and mouse control of the bomb, the shield and the slow motion. Also hides the mouse pointer over the field.
public partial class BattleHud
{
    const Key BombKey = Key.Q;
    const Key ShieldKey = Key.E;
    const Key SlowMotionKey = Key.Space;
    const float PointerHideDelay = 1.2f;
    const float ButtonAlphaWithoutPointer = 0.8f;

    bool isSteeredWithoutPointer;
    Vector2 lastPointerPosition;
    float pointerIdleSeconds;

    void HandleKeys()
    {
        bool isFlying = BattleManager.IsPlaying && GameSpeed.Current > 0;
        CaptureOrHidePointer(isFlying);
        if (!isFlying)
            return;
        bool hasUsedPointer = Input.WasPointerPressed && !Input.CapturesPointer;
        bool hasSteeredWithoutPointer = Input.CapturesPointer || Input.Steering != Vector2.Zero;
        bool hasChangedDevice = isSteeredWithoutPointer ? hasUsedPointer : hasSteeredWithoutPointer;
        if (hasChangedDevice)
            SwitchSteering();
        bool isBombPressed = Input.WasKeyPressed(BombKey) || (Input.CapturesPointer && Input.WasRightButtonPressed);
        if (isBombPressed && IsOffered(BombButton))
            ClickBomb();
        if (Input.WasKeyPressed(ShieldKey) && IsOffered(ShieldButton))
            ClickShield();
        // The keyboard and a captured mouse have no pointer to release, so they start slow motion directly. While there
        // are mines to place, the same input only places a mine.
        bool isSlowPressed = Input.WasKeyPressed(SlowMotionKey) || (Input.CapturesPointer && Input.WasPointerPressed);
        if (isSlowPressed && CanUseBoosters && MineCounter.MinesLeft == 0)
            BattleManager.Instance.SlowMotion.Start();
    }

    static bool IsOffered(Button? button) => CanUseBoosters && button is { GameObject.IsActive: true };

    /// <summary>
    /// Switches between steering with the pointer and with the keyboard or a captured mouse. The latter cannot show the
    /// buttons by releasing the pointer, so the buttons stay docked in the corners.
    /// </summary>
    void SwitchSteering()
    {
        isSteeredWithoutPointer = !isSteeredWithoutPointer;
        SetButtonsDocked(isSteeredWithoutPointer || GameSettings.AreBoosterButtonsDocked());
        if (isSteeredWithoutPointer && CanUseBoosters)
            Fade(BoosterButtons, ButtonAlphaWithoutPointer, 0.2f);
    }

    /// <summary>
    /// Captures the mouse while there is a ship to steer. Otherwise hides the pointer while it is pressed or idle,
    /// because it would only cover bullets. With the developers' panel, the mouse is never captured: the pointer is
    /// needed there, and steers the ship while the left button is held.
    /// </summary>
    void CaptureOrHidePointer(bool isFlying)
    {
        Input.CapturesPointer = !GameSettings.ShouldHoldToMove && CanSteer;
        bool hasPointerMoved = Input.PointerPosition != lastPointerPosition;
        pointerIdleSeconds = hasPointerMoved ? 0 : pointerIdleSeconds + Time.UnscaledDelta;
        lastPointerPosition = Input.PointerPosition;
        bool isIdle = pointerIdleSeconds > PointerHideDelay;
        bool isSteering =
            Input.IsPointerHeld
            && PlayerController.HasInstance
            && PlayerController.Instance.Steering.IsSteeredByPointer;
        Input.HidesPointer = isFlying && (isIdle || isSteering);
    }

    static bool CanSteer =>
        BattleManager.State is BattleState.Playing or BattleState.WaitingForWin
        && BattleManager.Instance.FlightPhase is FlightPhase.FlyingIn or FlightPhase.InPlay
        && !CurrentBattle.IsPaused
        && GameSpeed.Current > 0
        && BattleScreen.Instance is { Revives.IsOffered: false }
        && PopupManager.Instance.OpenPopups.Count == 0
        && !DevPanel.Instance.Exists();
}
