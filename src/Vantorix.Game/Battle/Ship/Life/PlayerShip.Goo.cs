using System.Collections;

namespace Vantorix.Game;

/// <summary>
/// Two things that hold the ship: acid, which gradually covers it and finally destroys it, and ice, which stops it for
/// a moment.
/// </summary>
public partial class PlayerShip
{
    // All amounts of acid are shares of the ship that it covers, 0 to 1.
    public static float MaxAcidShakenOff = 0.3f;
    public static float AcidShakenOffPerSwing = 0.15f;
    public static float MaxAcidChangePerSecond = 0.4f;
    public static float AcidPerSecond = 0.15f;
    public static float AcidPerHit = 0.015f;

    const float MovementFreezeSeconds = 1.5f;

    /// <summary>Sum of all changes in this frame. They are applied together at its end.</summary>
    public float PendingAcid;

    /// <summary>Ice shown around a ship that cannot move.</summary>
    public GameObject? IceAroundShip;

    float acidAmount;
    Routine? movementFreezeRoutine;

    /// <summary>How much of the ship is covered, 0 to 1. It dies at 1.</summary>
    public float AcidAmount
    {
        get => acidAmount;
        set
        {
            if (IsProtected && value > acidAmount)
                return;
            acidAmount = Math.Clamp(value, 0, 1);
            BattleManager.Instance.Hud?.SetAcid(acidAmount);
            if (acidAmount >= 1 && !IsDead)
                Die(forced: false);
        }
    }

    public void AddAcid(float delta) => PendingAcid += delta;

    /// <summary>Applies the changes of this frame. Their sum is limited, whatever caused them.</summary>
    void ApplyPendingAcid()
    {
        if (PendingAcid == 0)
            return;
        float maxChange = MaxAcidChangePerSecond * Time.Delta;
        float change = Math.Clamp(PendingAcid, -maxChange, maxChange);
        PendingAcid = 0;
        AcidAmount += change;
    }

    /// <summary>Encases the ship in ice. It can neither move nor fire until the ice is gone.</summary>
    public void FreezeMovement()
    {
        StopRoutine(movementFreezeRoutine);
        movementFreezeRoutine = StartRoutine(KeepMovementFrozen());
    }

    IEnumerator KeepMovementFrozen()
    {
        Controller.FreezeWeapon(MovementFreezeSeconds);
        IceAroundShip?.SetActive(true);
        Controller.CanMove = false;
        yield return Wait.Seconds(MovementFreezeSeconds);
        EndMovementFreeze();
    }

    void EndMovementFreeze()
    {
        bool isFrozen = IceAroundShip is { IsActiveItself: true } || movementFreezeRoutine is { IsDone: false };
        if (!isFrozen)
            return;
        Controller.CanMove = true;
        IceAroundShip?.SetActive(false);
    }
}
