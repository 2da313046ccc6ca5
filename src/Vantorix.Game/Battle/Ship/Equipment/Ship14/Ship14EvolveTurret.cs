namespace Vantorix.Game;

/// <summary>The additional gun of the evolved ship 14, which fires a fan of crystals.</summary>
public class Ship14EvolveTurret : Component
{
    public BaseShot Shot = null!;

    public void Fire()
    {
        Shot.Damage = PlayerController.Instance.Weapons.Get<Ship14Weapon>().BaseDamage;
        Shot.FireShot();
    }
}
