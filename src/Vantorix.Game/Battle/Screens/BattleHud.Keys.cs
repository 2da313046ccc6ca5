using System.Numerics;

namespace Vantorix.Game;

// Keyboard and mouse control of the bomb, the shield and the slow motion. Also hides the mouse pointer over the field.
//
// The player steers either with a visible pointer, or without one: with the keyboard, or with a captured mouse, whose
// pointer is hidden. A visible pointer also controls the boosters: when the player releases it, time slows down and
// their buttons appear. Without a pointer, keys do this, and the buttons stay docked in the corners.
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
        if (HasChangedSteering())
            SwitchSteering();
        UseBoostersByKey();
    }

    /// <summary>Returns whether the player has begun to steer in the other way, with or without a pointer.</summary>
    bool HasChangedSteering()
    {
        if (isSteeredWithoutPointer)
            return Input.WasPointerPressed && !Input.CapturesPointer;
        return Input.CapturesPointer || Input.Steering != Vector2.Zero;
    }

    void SwitchSteering()
    {
        isSteeredWithoutPointer = !isSteeredWithoutPointer;
        SetButtonsDocked(isSteeredWithoutPointer || GameSettings.AreBoosterButtonsDocked());
        if (isSteeredWithoutPointer && CanUseBoosters)
            Fade(BoosterButtons, ButtonAlphaWithoutPointer, 0.2f);
    }

    void UseBoostersByKey()
    {
        bool isBombPressed = Input.WasKeyPressed(BombKey) || (Input.CapturesPointer && Input.WasRightButtonPressed);
        if (isBombPressed && IsOffered(BombButton))
            ClickBomb();
        if (Input.WasKeyPressed(ShieldKey) && IsOffered(ShieldButton))
            ClickShield();
        bool isSlowPressed = Input.WasKeyPressed(SlowMotionKey) || (Input.CapturesPointer && Input.WasPointerPressed);
        // While the player has mines, the same input places one instead.
        if (isSlowPressed && CanUseBoosters && MineCounter.MinesLeft == 0)
            BattleManager.Instance.SlowMotion.Start();
    }

    static bool IsOffered(Button? button) => CanUseBoosters && button is { GameObject.IsActive: true };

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
        && BattleScreen.Instance is { ReviveDialog.IsOpen: false }
        && PopupManager.Instance.OpenPopups.Count == 0
        && !DevPanel.Instance.Exists();
}
