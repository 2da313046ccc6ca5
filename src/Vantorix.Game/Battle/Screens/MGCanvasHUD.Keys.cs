using System.Numerics;

namespace Vantorix.Game;

// Keyboard and mouse control of the bomb, the shield and the slow motion. Also hides the mouse pointer over the field.
public partial class MGCanvasHUD
{
    const Key BombKey = Key.Q;
    const Key ShieldKey = Key.E;
    const Key SlowKey = Key.Space;
    const float PointerIdleSeconds = 1.2f;
    const float KeyControlAlpha = 0.8f;

    bool hasNoPointer;
    Vector2 lastPointer;
    float pointerIdleTime;

    void HandleKeys()
    {
        bool isFlying = GameManager.isPlaying && TimeScale.Current > 0;
        UpdatePointer(isFlying);
        if (!isFlying)
            return;
        bool hasChangedSteering = hasNoPointer
            ? Input.PointerDown && !Input.CapturesPointer
            : Input.CapturesPointer || Input.Steering != Vector2.Zero;
        if (hasChangedSteering)
            SwitchSteering();
        bool isBombPressed = Input.KeyDown(BombKey) || (Input.CapturesPointer && Input.RightButtonDown);
        if (isBombPressed && IsOffered(buttonBomb))
            OnClickBomb();
        if (Input.KeyDown(ShieldKey) && IsOffered(buttonShield))
            OnClickShield();
        // The keyboard and a captured mouse have no pointer to release, so they start slow motion directly. While there
        // are mines to place, the same input only places a mine.
        bool isSlowPressed = Input.KeyDown(SlowKey) || (Input.CapturesPointer && Input.PointerDown);
        if (isSlowPressed && isAllowed && UIGameplay.instance is not { numBulletCircle: > 0 })
            GameManager.Instance.ActivateSlowMotion();
    }

    static bool IsOffered(Button? button) => isAllowed && button is { GameObject.Active: true };

    /// <summary>
    /// Switches between steering with the pointer and with the keyboard or a captured mouse. The latter cannot show the
    /// buttons by releasing the pointer, so the buttons stay docked in the corners.
    /// </summary>
    void SwitchSteering()
    {
        hasNoPointer = !hasNoPointer;
        SetItemButtonAnchor(hasNoPointer || ItemManager.GetDockItem() != 0);
        if (hasNoPointer && isAllowed)
            Fade(cgBoosters, KeyControlAlpha, 0.2f);
    }

    /// <summary>
    /// Captures the mouse while there is a ship to steer. Otherwise hides the pointer while it is pressed or idle,
    /// because it would only cover bullets.
    /// </summary>
    void UpdatePointer(bool isFlying)
    {
        Input.CapturesPointer = !ItemManager.isHoldToMove && CanSteer;
        pointerIdleTime = Input.Pointer == lastPointer ? pointerIdleTime + Time.UnscaledDelta : 0;
        lastPointer = Input.Pointer;
        bool isIdle = pointerIdleTime > PointerIdleSeconds;
        bool isSteering = Input.PointerHeld && PlayerController.instanceExists && PlayerController.Instance.CheckTouch;
        Input.HidesPointer = isFlying && (isIdle || isSteering);
    }

    static bool CanSteer =>
        GameManager.state is GameManager.State.Playing or GameManager.State.WaitWin
        && GameManager.Instance.countMove is ShipPhase.FlyingIn or ShipPhase.InPlay
        && !ItemManager.isPause
        && TimeScale.Current > 0
        && UIGameplay.instance is { isShowSaveMe: false }
        && PopupManager.Instance.popupStacks.Count == 0
        && !MGDebugHotkey.instance.IsAlive();
}
