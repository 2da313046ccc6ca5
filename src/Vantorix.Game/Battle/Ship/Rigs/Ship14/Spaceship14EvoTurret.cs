namespace Vantorix.Game;

/// <summary>The gun that ship 14 brings out when it evolves: a fan of crystals.</summary>
public class Spaceship14EvoTurret : Component
{
    public SkarvelBaseShot shot = null!;

    public void Attack()
    {
        shot.damage = PlayerController.Instance.GetDmg14(-1);
        shot.Shot();
    }
}
