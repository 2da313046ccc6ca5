namespace Vantorix.Game;

/// <summary>
/// What distinguishes a ship, apart from what it fires. Most traits belong to one or two ships, whose weapons override
/// them.
/// </summary>
public abstract partial class ShipWeapon
{
    public virtual bool HasLaser => false;
    public virtual bool HasHomingShots => false;

    /// <summary>Whether the ship can collect power beyond its cap, and block some attacks.</summary>
    public virtual bool CanOvercharge => false;

    /// <summary>Whether the ship glows as if it were carrying an electro bomb.</summary>
    public virtual bool GlowsElectrically => false;

    /// <summary>How long the ship stays evolved.</summary>
    public virtual float EvolvedSeconds => 6;

    /// <summary>Whether the small gunships of the evolved ship stay with it, although their time is up.</summary>
    public virtual bool KeepsEvolveDrones => false;

    /// <summary>How long ships that drop while this one is evolved cannot be collected.</summary>
    public virtual float ShipPickupDelay => 0.5f;

    /// <summary>Whether cold cannot harm the ship at the moment.</summary>
    public virtual bool IsImmuneToCold => false;

    /// <summary>Whether the ship is so well protected at the moment that the bot need not evade.</summary>
    public virtual bool CanIgnoreDangers => false;

    /// <summary>Whether the ship keeps off the drones that opponents in matches send.</summary>
    public virtual bool RepelsOpponentDrones => false;

    /// <summary>The effect of a hit on an ordinary enemy. Null if there is none.</summary>
    public virtual string? SmallEnemyImpact => "BossHit";

    /// <summary>The effect of a hit on a boss or another large enemy.</summary>
    public virtual string LargeEnemyImpact => "BossHit";

    /// <summary>Another effect, on everything that flinches from a hit. Null if there is none.</summary>
    public virtual string? FlinchEffect => null;

    /// <summary>
    /// Whether shots can take a share of an enemy's health while the player flies this ship. With other ships, they
    /// deal their usual damage.
    /// </summary>
    public virtual bool HasPercentDamage => false;

    /// <summary>
    /// Returns the factor for a target. It belongs here if all damage of the ship needs it, and not only that of shots.
    /// </summary>
    public virtual float GetFactorAgainst(Enemy target) => 1;

    /// <summary>Whether this shot removes most enemy bullets, and sets off bombs.</summary>
    public virtual bool ClearsMostBullets(PlayerBullet shot) => false;

    /// <summary>Whether this shot removes all enemy bullets, and sets off bombs.</summary>
    public virtual bool ClearsAllBullets(PlayerBullet shot) => false;
}
