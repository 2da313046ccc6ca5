using System.Numerics;

namespace Vantorix.Game;

// Whoever flies by keys has bomb and shield under the other hand, and no pointer lies on the field.
public partial class MGCanvasHUD
{
    const Key BombKey = Key.Q, ShieldKey = Key.E;
    const float PointerRests = 1.2f, ShownToKeys = 0.8f;

    bool fliesByKeys;
    Vector2 pointerAt;
    float pointerStill;

    void ListenToKeys()
    {
        bool isFlying = GameManager.isPlaying && TimeScale.Current > 0;
        WatchPointer(isFlying);
        if (!isFlying)
            return;
        if (fliesByKeys ? Input.PointerDown : Input.Steering != Vector2.Zero)
            ChangeHands();
        if (Input.KeyDown(BombKey) && IsOffered(buttonBomb))
            OnClickBomb();
        if (Input.KeyDown(ShieldKey) && IsOffered(buttonShield))
            OnClickShield();
    }

    static bool IsOffered(Button? button) => isAllowed && button is { GameObject.Active: true };

    /// <summary>Keys have no finger that is lifted to offer the buttons: they stay in their corners.</summary>
    void ChangeHands()
    {
        fliesByKeys = !fliesByKeys;
        SetItemButtonAnchor(fliesByKeys || ItemManager.GetDockItem() != 0);
        if (fliesByKeys && isAllowed)
            Fade(cgBoosters, ShownToKeys, 0.2f);
    }

    /// <summary>While it steers or rests it would only hide bullets.</summary>
    void WatchPointer(bool isFlying)
    {
        pointerStill = Input.Pointer == pointerAt ? pointerStill + Time.UnscaledDelta : 0;
        pointerAt = Input.Pointer;
        Input.HidesPointer = isFlying && (pointerStill > PointerRests || (PlayerController.instanceExists && PlayerController.Instance.CheckTouch));
    }
}
