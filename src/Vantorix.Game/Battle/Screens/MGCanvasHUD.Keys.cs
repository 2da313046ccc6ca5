using System.Numerics;

namespace Vantorix.Game;

// Whoever flies by keys has bomb and shield under the other hand, and no pointer lies on the field.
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
        // Who steers without a finger has none to lift. Where both mean a mine, they mean only that.
        if ((Input.KeyDown(SlowKey) || (Input.CatchesPointer && Input.PointerDown)) && isAllowed && UIGameplay.instance is not { numBulletCircle: > 0 })
            GameManager.Instance.ActivateSlowMotion();
    }

    static bool IsOffered(Button? button) => isAllowed && button is { GameObject.Active: true };

    /// <summary>Neither keys nor a free mouse have a finger that is lifted to offer the buttons: they stay in their corners.</summary>
    void ChangeHands()
    {
        hasFreeHands = !hasFreeHands;
        SetItemButtonAnchor(hasFreeHands || ItemManager.GetDockItem() != 0);
        if (hasFreeHands && isAllowed)
            Fade(cgBoosters, ShownToKeys, 0.2f);
    }

    /// <summary>The mouse is the ship's as long as there is one to steer. Held or at rest, its arrow would only hide bullets.</summary>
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
