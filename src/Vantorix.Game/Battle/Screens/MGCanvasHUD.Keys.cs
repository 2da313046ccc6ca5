using System.Numerics;

namespace Vantorix.Game;

// Keyboard and mouse control of the bomb, the shield and the slow motion. Also hides the mouse pointer over the field.
public partial class MGCanvasHUD
{
    const Key BombKey = Key.Q, ShieldKey = Key.E, SlowKey = Key.Space;
    const float PointerRests = 1.2f, ShownToKeys = 0.8f;

    bool hasFreeHands;
    Vector2 pointerAt;
    float pointerStill;

    void ListenToKeys()
    {
        bool isFlying = GameManager.isPlaying && TimeScale.Current > 0;
        WatchPointer(isFlying);
        if (!isFlying)
            return;
        if (hasFreeHands ? Input.PointerDown && !Input.CatchesPointer : Input.CatchesPointer || Input.Steering != Vector2.Zero)
            ChangeHands();
        if ((Input.KeyDown(BombKey) || (Input.CatchesPointer && Input.SecondDown)) && IsOffered(buttonBomb))
            OnClickBomb();
        if (Input.KeyDown(ShieldKey) && IsOffered(buttonShield))
            OnClickShield();
        // The keyboard and a captured mouse have no pointer to release, so they start slow motion directly. While there are mines to place, the same
        // input only places a mine.
        if ((Input.KeyDown(SlowKey) || (Input.CatchesPointer && Input.PointerDown)) && isAllowed && UIGameplay.instance is not { numBulletCircle: > 0 })
            GameManager.Instance.ActivateSlowMotion();
    }

    static bool IsOffered(Button? button) => isAllowed && button is { GameObject.Active: true };

    /// <summary>
    /// Switches between steering with the pointer and with the keyboard or a captured mouse. The latter cannot show the buttons by releasing the
    /// pointer, so the buttons stay docked in the corners.
    /// </summary>
    void ChangeHands()
    {
        hasFreeHands = !hasFreeHands;
        SetItemButtonAnchor(hasFreeHands || ItemManager.GetDockItem() != 0);
        if (hasFreeHands && isAllowed)
            Fade(cgBoosters, ShownToKeys, 0.2f);
    }

    /// <summary>
    /// Captures the mouse while there is a ship to steer. Otherwise hides the pointer while it is pressed or idle, because it would only cover
    /// bullets.
    /// </summary>
    void WatchPointer(bool isFlying)
    {
        Input.CatchesPointer = !ItemManager.isHeld && IsSteered;
        pointerStill = Input.Pointer == pointerAt ? pointerStill + Time.UnscaledDelta : 0;
        pointerAt = Input.Pointer;
        Input.HidesPointer = isFlying && (pointerStill > PointerRests || (Input.PointerHeld && PlayerController.instanceExists && PlayerController.Instance.CheckTouch));
    }

    static bool IsSteered => GameManager.state is GameManager.State.Playing or GameManager.State.WaitWin && GameManager.Instance.countMove is 1 or 2
        && !ItemManager.isPause && TimeScale.Current > 0 && UIGameplay.instance is { isShowSaveMe: false }
        && PopupManager.Instance.popupStacks.Count == 0 && !MGDebugHotkey.instance.IsAlive();
}
