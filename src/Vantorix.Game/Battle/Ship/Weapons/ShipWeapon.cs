using System.Numerics;

namespace Vantorix.Game;

/// <summary>
/// The weapon of a ship: what it fires at each power level, how often, and how much damage that does. It also knows
/// what else distinguishes the ship, and reacts to what happens to it.
/// </summary>
/// <remarks>
/// Most tables are by power level, 0 to 15, and their last entry is for super mode. <see cref="TableLevel"/> is their
/// index. <see cref="PowerLevel"/> is the level that the ship has reached, even while it is in super mode.
/// </remarks>
/// <param name="ship">The number of the ship, from 1.</param>
public abstract partial class ShipWeapon(PlayerController controller, int ship)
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
    protected int Skin => BattleSkins.GetSkin(ShipNumber);

    /// <summary>Whether the player flies this ship at the moment.</summary>
    protected bool IsFlown => Controller.CurrentShip == ShipNumber;

    /// <summary>Whether the ship wears one of the skins that change its weapon.</summary>
    protected bool HasSkinAbility => SkinKind.Find(Skin) is { HasSpecialAbility: true };

    /// <summary>Whether the ship is evolved at a level that changes its weapon.</summary>
    protected bool IsWeaponEvolved => Ship.IsEvolved && Ship.EvolveStage > 1;
    protected bool IsSuper => Controller.SuperMode.IsActive;

    /// <summary>The power level that the ship has reached, from 0. In Guardian battles, it can exceed 15.</summary>
    protected int PowerLevel => Controller.Power.Level;

    /// <summary>Index in the tables by power level: 0 to 15, or that of super mode.</summary>
    protected int TableLevel => Controller.Power.TableLevel;

    /// <summary>The power level that the size of the lasers shows. Like the real one, it can exceed 15.</summary>
    protected int LaserSizeLevel => IsSuper ? SuperLevel : PowerLevel;
    protected ShotStrength ShotStrength => Controller.Power.ShotStrength;

    /// <summary>Damage factor of the equipped super wing, which only works in super mode.</summary>
    protected float SuperWingFactor => IsSuper ? Controller.SuperMode.WingDamageFactor : 1;

    /// <summary>Factor by which acid on the ship lengthens the time between shots.</summary>
    protected float AcidSlowdown => Controller.Weapons.AcidFactor;

    /// <summary>The lasers of the ship, if its skin has any.</summary>
    protected List<ShipBeam> Beams => Controller.CurrentSkin?.Beams ?? [];

    protected float SkinFactor => Controller.Damage.GetSkinFactor(ShipNumber, Skin);

    /// <summary>The sound of a shot, and how it is played.</summary>
    public abstract ShotSound Sound { get; }

    /// <summary>Seconds between two shots.</summary>
    public virtual float ShotInterval => IsSuper ? 0.12f : 0.115f;

    /// <summary>Factor on the damage of all shots.</summary>
    public virtual float DamageFactor => 1;

    /// <summary>Damage factors by power level; null if they are always 1.</summary>
    public virtual float[]? PowerFactors => null;

    /// <summary>Fires one shot of everything that shares the main timer.</summary>
    public abstract void Fire();

    /// <summary>Fires what has a timer of its own. Called in every update in which the ship may fire.</summary>
    public virtual void FireSideWeapons() { }

    /// <summary>Advances the timers, even while the player flies another ship.</summary>
    public virtual void UpdateTimers(float delta) { }

    /// <summary>Fires the shots whose delay is over, even while the player flies another ship.</summary>
    public virtual void ReleaseDelayedShots(float delta) { }

    /// <inheritdoc cref="ShotDamage.Calculate"/>
    public float CalculateDamage(float baseDamage, float weaponFactor = 1) =>
        Controller.Damage.Calculate(this, baseDamage, weaponFactor);

    /// <summary>Returns the value for the actual power level from a table, even in super mode.</summary>
    internal float GetValueAtPower(float[] table) => table[Math.Clamp(PowerLevel, 0, table.Length - 1)];

    /// <summary>
    /// Scales a bullet of a ship that has only few bullets at power levels 0 and 1, which are larger there. In super
    /// mode, all bullets are large.
    /// </summary>
    /// <param name="scale">The scale from power level 2 on.</param>
    protected void ScaleByPower(PlayerBullet bullet, float scale, float scaleAtLevel0, float scaleAtLevel1)
    {
        float scaleAtPower = TableLevel switch
        {
            0 => scaleAtLevel0,
            1 => scaleAtLevel1,
            SuperLevel => LargeBulletScale,
            _ => scale,
        };
        if (scaleAtPower != 1)
            bullet.SetAlphaAndScale(1, scaleAtPower);
    }

    protected Transform? FindTargetOnLeft() => ShotTargets.FindNearest(Transform, preferredSide: -1);

    protected Transform? FindTargetOnRight() => ShotTargets.FindNearest(Transform, preferredSide: 1);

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
