using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Goo that covers the ship, slows its weapon and finally kills it. Also the short movement freeze caused by a frozen
/// bullet.
/// </summary>
public partial class Player
{
    public static float gooMaxShakeDec = 0.3f;
    public static float gooShakeMult = 0.15f;
    public static float gooPerSecMax = 0.4f;
    public static float gooPerSec = 0.15f;
    public static float gooPerHit = 0.015f;

    const float MovementFreezeSeconds = 1.5f;

    public float gooInFrame;

    /// <summary>Ice shown around a ship that cannot move.</summary>
    public GameObject? frozenSpr;

    float _gooAmount;
    Routine? movementFreezeRoutine;

    /// <summary>How much of the ship is covered, 0 to 1. It dies at 1.</summary>
    public float gooAmount
    {
        get => _gooAmount;
        set
        {
            if (IsProtected && value > _gooAmount)
                return;
            _gooAmount = Math.Clamp(value, 0, 1);
            GameManager.Instance.hud?.SetTemperature(_temperature, _gooAmount);
            if (_gooAmount >= 1 && !isDead)
                Die(false);
        }
    }

    public void AddGooInFrame(float delta) => gooInFrame += delta;

    void ApplyGoo()
    {
        if (gooInFrame == 0)
            return;
        float maxChange = gooPerSecMax * Time.Delta;
        float change = Math.Clamp(gooInFrame, -maxChange, maxChange);
        gooInFrame = 0;
        gooAmount += change;
    }

    public void BeFrozenMove()
    {
        StopRoutine(movementFreezeRoutine);
        movementFreezeRoutine = StartRoutine(WaitRefreshMove());
    }

    IEnumerator WaitRefreshMove()
    {
        playerCtrl.FreezeWeapon(MovementFreezeSeconds);
        frozenSpr?.SetActive(true);
        playerCtrl.canMove = false;
        yield return Wait.Seconds(MovementFreezeSeconds);
        EndMovementFreeze();
    }

    void EndMovementFreeze()
    {
        if (frozenSpr is not { ActiveSelf: true } && movementFreezeRoutine is not { IsDone: false })
            return;
        playerCtrl.canMove = true;
        frozenSpr?.SetActive(false);
    }
}
