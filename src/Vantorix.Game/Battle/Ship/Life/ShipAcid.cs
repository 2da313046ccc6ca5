namespace Vantorix.Game;

/// <summary>Acid that gradually covers the ship, and destroys it in the end. Amounts are shares of the ship, 0 to 1.</summary>
public sealed class ShipAcid(PlayerShip ship)
{
    public const float MaxShakenOff = 0.3f;
    public const float ShakenOffPerSwing = 0.15f;
    public const float PerSecond = 0.15f;
    public const float PerHit = 0.015f;

    const float MaxChangePerSecond = 0.4f;

    float amount;

    /// <summary>Sum of all changes in this frame. They are applied together at its end.</summary>
    float pendingChange;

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
}
