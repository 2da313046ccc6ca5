using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The weapon of a ship: what it fires at each power level, how often, and how much damage that does. Most tables are
/// by power level, 0 to 15. Their last entry is for super mode.
/// </summary>
/// <param name="ship">The number of the ship, from 1.</param>
public abstract class ShipWeapon(PlayerController controller, int ship)
{
    /// <summary>Index of super mode in the tables by power level.</summary>
    protected const int SuperLevel = WeaponPower.SuperLevel;
    protected const int MaxLevel = WeaponPower.MaxLevel;

    /// <summary>Scale of the large bullets. In super mode, all bullets are large.</summary>
    protected const float LargeBulletScale = 1.3f;

    /// <summary>How much longer the shield of an evolve lasts than the evolved form.</summary>
    protected const float ShieldAfterEvolveSeconds = 0.5f;

    /// <summary>Where the shots of several ships start, relative to the ship.</summary>
    protected static readonly Vector2 NosePosition = new(0, 1);
    protected static readonly Vector2 MainShotOffset = new(0, 0.7f);

    /// <summary>The number of the ship, from 1.</summary>
    public readonly int ShipNumber = ship;

    protected readonly PlayerController Controller = controller;

    protected PlayerShip Ship => Controller.Ship;
    protected Transform Transform => Controller.Transform;
    protected int Skin => BattleSkins.GetSkinRef(ShipNumber);

    /// <summary>Whether the player flies this ship at the moment.</summary>
    protected bool IsFlown => Controller.CurrentShip == ShipNumber;

    /// <summary>Whether the ship wears one of the skins that change its weapon.</summary>
    protected bool HasSkinAbility => SkinKind.Find(Skin) is { HasSpecialAbility: true };

    /// <summary>Whether the ship is evolved at a level that changes its weapon.</summary>
    protected bool IsWeaponEvolved => Ship.IsEvolved && Ship.EvolveStage > 1;
    protected bool IsSuper => Controller.SuperMode.IsActive;

    /// <summary>The actual power level, even in super mode.</summary>
    protected int PowerLevel => Controller.Power.Level;

    /// <summary>The power level for looking up tables, including the entry for super mode.</summary>
    protected int TableLevel => Controller.Power.TableLevel;
    protected ShotStrength ShotStrength => Controller.Power.ShotStrength;

    /// <summary>Damage factor of the equipped super wing, which only works in super mode.</summary>
    protected float SuperWingFactor => IsSuper ? Controller.SuperMode.WingDamageFactor : 1;

    /// <summary>Factor by which acid on the ship lengthens the time between shots.</summary>
    protected float AcidSlowdown => Controller.Weapons.AcidFactor;

    /// <summary>The lasers of the ship, if its skin has any.</summary>
    protected List<ShipBeam> Beams => Controller.CurrentSkin?.Beams ?? [];

    /// <summary>The power level that the size of the lasers shows.</summary>
    protected int LaserPower => IsSuper ? SuperLevel : PowerLevel;

    protected float SkinFactor => Controller.Damage.GetSkinFactor(ShipNumber, Skin);

    /// <summary>The sound of a shot, and how it is played.</summary>
    public abstract ShotSound Sound { get; }

    /// <summary>Seconds between two shots.</summary>
    public virtual float ShotInterval => IsSuper ? 0.12f : 0.115f;

    public virtual bool HasLaser => false;
    public virtual bool HasHomingShots => false;

    /// <summary>Whether the ship can collect power beyond its cap, and block some attacks.</summary>
    public virtual bool CanOvercharge => false;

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

    /// <summary>Whether the ship glows as if it were carrying an electro bomb.</summary>
    public virtual bool GlowsElectrically => false;

    /// <summary>Factor on the damage of all shots.</summary>
    public virtual float DamageFactor => 1;

    /// <summary>Damage factors by power level; null if they are always 1.</summary>
    public virtual float[]? PowerFactors => null;

    /// <summary>The effect of a hit on an ordinary enemy. Null if there is none.</summary>
    public virtual string? SmallEnemyImpact => "EffBossHit";

    /// <summary>The effect of a hit on a boss or another large enemy.</summary>
    public virtual string LargeEnemyImpact => "EffBossHit";

    /// <summary>Another effect, on everything that flinches from a hit. Null if there is none.</summary>
    public virtual string? FlinchEffect => null;

    /// <summary>
    /// Whether shots can take a share of an enemy's health while the player flies this ship. With other ships, they
    /// deal their usual damage.
    /// </summary>
    public virtual bool HasPercentDamage => false;

    /// <summary>Whether this shot removes most enemy bullets, and sets off bombs.</summary>
    public virtual bool IsBulletClearer(PlayerBullet shot) => false;

    /// <summary>Whether this shot removes all enemy bullets, and sets off bombs.</summary>
    public virtual bool IsTotalBulletClearer(PlayerBullet shot) => false;

    /// <summary>Fires one shot of everything that shares the main timer.</summary>
    public abstract void Fire();

    /// <summary>Fires what has a timer of its own. Called in every update in which the ship may fire.</summary>
    public virtual void FireSideWeapons() { }

    /// <summary>Advances the timers, even while the player flies another ship.</summary>
    public virtual void UpdateTimers(float delta) { }

    /// <summary>Fires the shots whose delay is over, even while the player flies another ship.</summary>
    public virtual void ReleaseDelayedShots(float delta) { }

    /// <summary>Called when the player switches to this ship, or to another skin of it.</summary>
    public virtual void Prepare() { }

    /// <summary>Called when the player flies another ship from now on.</summary>
    public virtual void PutAway(ShipWeapon next) { }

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

    /// <summary>Starts a second life when the ship would be lost. Returns false if it has none left.</summary>
    /// <param name="restartGuard">Whether to renew the guard of a ship that is already in its second life.</param>
    public virtual bool TryStartSecondLife(bool restartGuard) => false;

    /// <summary>
    /// Helps the player in a match because a partner flies this ship with the skin for it. The player can fly any ship.
    /// </summary>
    public virtual void HelpPartner(float seconds) { }

    /// <summary>
    /// Shows the power level in the size of the lasers. Called whenever it changes, and when super mode starts or ends.
    /// </summary>
    public virtual void ResizeLasers() { }

    /// <summary>Ends everything that must not go on in the next life.</summary>
    public virtual void Reset() { }

    /// <summary>
    /// Returns the factor for a target. It belongs here if all damage of the ship needs it, and not only that of shots.
    /// </summary>
    public virtual float GetFactorAgainst(Enemy target) => 1;

    /// <inheritdoc cref="ShotDamage.Calculate"/>
    public float CalculateDamage(float baseDamage, float weaponFactor = 1) =>
        Controller.Damage.Calculate(this, baseDamage, weaponFactor);

    /// <summary>Returns the value for the actual power level from a table, even in super mode.</summary>
    internal float GetValueAtPower(float[] table) => table[Math.Clamp(PowerLevel, 0, table.Length - 1)];

    /// <summary>
    /// Scales a bullet of a ship that has only few bullets at the first two power levels, which are larger there. In
    /// super mode, all bullets are large.
    /// </summary>
    /// <param name="scaleStep">
    /// How much smaller the bullets of the second power level are than those of the first.
    /// </param>
    protected void ScaleByPower(PlayerBullet bullet, float scale, float firstLevelScale, float scaleStep)
    {
        int level = TableLevel;
        if (IsSuper)
            scale = LargeBulletScale;
        if (level < 2)
            bullet.SetAlphaAndScale(1, firstLevelScale - scaleStep * level);
        else if (scale != 1)
            bullet.SetAlphaAndScale(1, scale);
    }

    protected Transform? FindTargetOnLeft() => ShotTargets.FindNearest(Transform, side: -1);

    protected Transform? FindTargetOnRight() => ShotTargets.FindNearest(Transform, side: 1);

    /// <summary>Counts a timer down. Returns true and restarts it when it has run out.</summary>
    internal static bool CountDownAndRestart(ref float timer, float interval)
    {
        if (timer > 0)
        {
            timer -= Time.Delta;
            return false;
        }
        timer = interval;
        return true;
    }

    /// <summary>Builds a table of factors by power level. Levels 3 to 10 use the value of level 12.</summary>
    protected static float[] CreateFactorsByPower(float[] levels0To2, float[] levels11To15, float super)
    {
        float level12 = levels11To15[1];
        return [.. levels0To2, .. Enumerable.Repeat(level12, 8), .. levels11To15, super];
    }

    protected static float[] CreateDamageByPower(float[] levels0To7, float[] levels8To15, float super) =>
        [.. levels0To7, .. levels8To15, super];
}
