namespace Vantorix.Game;

/// <summary>
/// What keeps hits off the ship for some time: shields, the shield or bomb booster, and short invulnerability after a
/// hit.
/// </summary>
public sealed class ShipProtection
{
    const float BriefSeconds = 2;

    // In game time.
    double invulnerableUntil;
    double shieldedUntil;

    /// <summary>Whether ship 9 is charging a fireball. Nothing can hit it meanwhile.</summary>
    public bool IsChargingFireball;

    public bool IsInvulnerable => invulnerableUntil >= Time.Now;
    public bool HasTimedShield => shieldedUntil >= Time.Now;

    /// <summary>
    /// Whether ordinary hits have no effect. The protection also keeps off heat, cold, acid and poison.
    /// </summary>
    public bool IsActive =>
        HasTimedShield || IsInvulnerable || IsChargingFireball || CurrentBattle.IsShieldOrBombActive;

    /// <summary>Whether the shield or the invulnerability lasts for that time or longer.</summary>
    public bool LastsFor(float seconds) => Math.Max(invulnerableUntil, shieldedUntil) >= Time.Now + seconds;

    /// <summary>Extends the invulnerability; never shortens it.</summary>
    public void ExtendInvulnerability(float seconds) =>
        invulnerableUntil = Math.Max(invulnerableUntil, Time.Now + seconds);

    /// <summary>Extends the shield; never shortens it.</summary>
    public void ExtendShield(float seconds) => shieldedUntil = Math.Max(shieldedUntil, Time.Now + seconds);

    /// <summary>Makes the ship invulnerable for a moment, without showing the safe zone.</summary>
    internal void ProtectBriefly() => ExtendInvulnerability(BriefSeconds);

    public void Clear()
    {
        invulnerableUntil = 0;
        shieldedUntil = 0;
        CurrentBattle.IsShieldOrBombActive = false;
        BombAndShield.ExistingInstance?.Shield?.SetActive(false);
    }
}
