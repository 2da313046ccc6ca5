namespace Vantorix.Game;

/// <summary>
/// Acid that gradually covers the ship, and destroys it in the end. The player can shake it off by moving the ship from
/// side to side. Amounts are shares of the ship, 0 to 1.
/// </summary>
public sealed class ShipAcid(PlayerShip ship)
{
    public const float AmountPerSecond = 0.15f;
    public const float AmountPerHit = 0.015f;

    const float MaxChangePerSecond = 0.4f;
    const float MaxShakenOff = 0.3f;
    const float ShakenOffPerUnit = 0.15f;

    float amount;

    /// <summary>Sum of all changes in this frame. They are applied together at its end.</summary>
    float pendingChange;

    /// <summary>Horizontal position in the last physics step; null before the first one.</summary>
    float? lastX;

    /// <summary>
    /// The longest step to the side during the current swing; negative to the left. A swing lasts until the ship turns
    /// to the other side.
    /// </summary>
    float longestStepX;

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
    /// Shakes acid off when the ship turns to the other side. The longest step before the turn counts, because the ship
    /// slows down at its end.
    /// </summary>
    internal void TrackSwings()
    {
        float x = ship.Transform.Position.X;
        float stepX = x - (lastX ?? x);
        lastX = x;
        // The ship only moves in updates, and there can be several physics steps between two of them.
        if (stepX == 0)
            return;
        bool hasTurned = Math.Sign(stepX) == -Math.Sign(longestStepX);
        if (hasTurned)
            ShakeOff(Math.Abs(longestStepX) + Math.Abs(stepX));
        if (hasTurned || Math.Abs(stepX) > Math.Abs(longestStepX))
            longestStepX = stepX;
    }

    /// <param name="movement">How far the ship has moved in one step before the turn, and in one after it.</param>
    void ShakeOff(float movement)
    {
        if (Amount <= 0)
            return;
        Amount -= Math.Clamp(ShakenOffPerUnit * movement, 0, MaxShakenOff);
        if (Amount <= 0.01f)
            ship.Controller.Debuffs.Remove(PlayerDebuff.Corroded);
    }
}
