namespace Vantorix.Game;

/// <summary>The additional gun of the evolved ship 14, which fires a fan of crystals.</summary>
public class Spaceship14EvoTurret : Component
{
    public SkarvelBaseShot shot = null!;

    public void Attack()
    {
        shot.damage = PlayerController.Instance.GetDmg14(-1);
        shot.Shot();
    }
}
