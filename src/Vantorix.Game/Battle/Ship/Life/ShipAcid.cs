using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// Acid that gradually covers the ship, and destroys it in the end. The player can shake it off by moving the ship from
/// side to side. Amounts are shares of the ship, 0 to 1.
/// </summary>
public sealed class ShipAcid(PlayerShip ship)
{
    public const float PerSecond = 0.15f;
    public const float PerHit = 0.015f;

    const float MaxChangePerSecond = 0.4f;
    const float MaxShakenOff = 0.3f;
    const float ShakenOffPerSwing = 0.15f;

    float amount;

    /// <summary>Sum of all changes in this frame. They are applied together at its end.</summary>
    float pendingChange;

    Vector2 lastPosition;

    /// <summary>The longest step to the side during the current swing.</summary>
    float fastestStepX;

    /// <summary>How much of the ship is covered. A protected ship cannot be covered further.</summary>
    public float Amount
    {
        get => amount;
        set
        {
            if (ship.Protection.IsActive && value > amount)
                return;
            amount = Math.Clamp(value, 0, 1);
            BattleManager.Instance.Hud?.SetAcid(amount);
            if (amount >= 1 && !ship.IsDead)
                ship.Die(forced: false);
        }
    }

    public void Add(float change) => pendingChange += change;

    /// <summary>Applies the changes of this frame. Their sum is limited, whatever caused them.</summary>
    internal void ApplyPendingChange()
    {
        if (pendingChange == 0)
            return;
        float maxChange = MaxChangePerSecond * Time.Delta;
        float change = Math.Clamp(pendingChange, -maxChange, maxChange);
        pendingChange = 0;
        Amount += change;
    }

    /// <summary>
    /// Shakes acid off when the ship turns to the other side. Measures each swing by its fastest step, because the ship
    /// slows down before it turns.
    /// </summary>
    internal void TrackSwings()
    {
        Vector2 position = ship.Transform.Position;
        bool hasLastPosition = lastPosition.LengthSquared() >= 1e-10f;
        float stepX = hasLastPosition ? position.X - lastPosition.X : 0;
        lastPosition = position;
        // The ship only moves in updates, and there can be several physics steps between two of them.
        if (stepX == 0)
            return;
        bool isSameSwing = fastestStepX * stepX >= 0;
        if (isSameSwing)
        {
            if (Math.Abs(stepX) > Math.Abs(fastestStepX))
                fastestStepX = stepX;
            return;
        }
        ShakeOff(Math.Abs(stepX - fastestStepX));
        fastestStepX = stepX;
    }

    void ShakeOff(float power)
    {
        if (Amount <= 0)
            return;
        Amount -= Math.Clamp(ShakenOffPerSwing * power, 0, MaxShakenOff);
        if (Amount <= 0.01f)
            ship.Controller.Debuffs.Remove(PlayerDebuff.Corroded);
    }
}
