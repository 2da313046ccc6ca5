using System.Numerics;

namespace Vantorix.Game;

/// <summary>The weapon of a ship: what it fires at each power level, and how much damage that does.</summary>
/// <param name="ship">The number of the ship, from 1.</param>
public abstract class ShipWeapon(PlayerController controller, int ship)
{
    /// <summary>Index of super mode in the tables by power level.</summary>
    protected const int SuperModePower = WeaponPower.SuperLevel;

    /// <summary>Start of the main shots of several ships, relative to the ship.</summary>
    protected static readonly Vector2 MainShotOffset = new(0, 0.7f);

    protected readonly PlayerController Controller = controller;

    protected PlayerShip Ship => Controller.Ship;
    protected Transform Transform => Controller.Transform;
    protected int Skin => BattleSkins.OfShip(ship);

    /// <summary>Whether the ship wears one of the skins that change its weapon.</summary>
    protected bool HasSkinAbility => Skins.HasSpecialAbility(Skin);

    protected bool IsSuper => Controller.SuperMode.IsActive;

    /// <summary>The power level for tables, whose last entry is for super mode.</summary>
    protected int TablePower => Controller.Power.TableLevel;
    protected ShotStrength ShotStrength => Controller.Power.ShotStrength;

    /// <summary>Scale of the large bullets. In super mode, all bullets are large.</summary>
    protected float LargeBulletScale => Controller.LargeBulletScale;

    /// <summary>Damage factor of the equipped super wing, which only applies in super mode.</summary>
    protected float SuperWingFactor => Controller.SuperWingDamageFactor;

    /// <summary>Fires one shot of everything that the ship has.</summary>
    public abstract void Fire();

    /// <inheritdoc cref="ShotDamage.OfShot"/>
    protected float ShotDamage(float baseDamage, float weaponFactor = 1) =>
        Controller.Damage.OfShot(ship, baseDamage, weaponFactor);

    protected Transform? FindTargetOnLeft() => ShotTargets.FindNearest(Transform, side: -1);

    protected Transform? FindTargetOnRight() => ShotTargets.FindNearest(Transform, side: 1);
}
