namespace Vantorix.Game;

/// <summary>What a weapon does when something happens to the ship. Each weapon overrides only what it needs.</summary>
public abstract partial class ShipWeapon
{
    /// <summary>Called when the player switches to this ship, or to another skin of it.</summary>
    public virtual void Prepare() { }

    /// <summary>Called when the player flies another ship from now on.</summary>
    public virtual void PutAway(ShipWeapon next) { }

    /// <summary>
    /// Shows the power level in the size of the lasers. Called whenever it changes, and when super mode starts or ends.
    /// </summary>
    public virtual void ResizeLasers() { }

    /// <summary>Called when the transformation into the evolved form begins.</summary>
    /// <param name="seconds">How long the ship will stay evolved.</param>
    public virtual void StartEvolving(float seconds) { }

    /// <summary>Called when the transformation is over.</summary>
    /// <inheritdoc cref="StartEvolving"/>
    public virtual void FinishEvolving(float seconds) { }

    /// <summary>Called when the ship begins to transform back.</summary>
    public virtual void EndEvolving() { }

    public virtual void EndSuperMode() { }

    /// <summary>Called when the shield of ship 12 starts, which other ships can get from an item.</summary>
    public virtual void OnShip12ShieldStarted() { }

    /// <summary>Called when the shield of ship 8 or ship 12 ends, whatever ship had it.</summary>
    public virtual void OnShieldEnded() { }

    /// <summary>
    /// Called when a partner in a match uses the skill of this ship, which helps the player. The player can fly any
    /// ship.
    /// </summary>
    public virtual void ApplyPartnerSkill(float seconds) { }

    /// <summary>Starts a second life when the ship would be lost. Returns false if it has none left.</summary>
    /// <param name="restartGuard">Whether to renew the guard of a ship that is already in its second life.</param>
    public virtual bool TryStartSecondLife(bool restartGuard) => false;

    /// <summary>Ends everything that must not go on in the next life.</summary>
    public virtual void Reset() { }
}
