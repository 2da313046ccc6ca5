namespace Vantorix.Game;

/// <summary>
/// The gun of an enemy that tours a list of points. At each point, the enemy calls <see cref="StartAttack"/>. The
/// animation of the attack then calls the other two methods.
/// </summary>
public class TourEnemyGun : Component
{
    const string AttackVariable = "Attack";

    public LinearShot? GunShot;
    public Animator? Animator;
    public EnemyFlight EnemyFlight = null!;

    public void StartAttack() => Animator?.SetInt(AttackVariable, 1);

    public void StartShot() => GunShot?.FireShot();

    /// <summary>Ends the attack, and sends the enemy to the next point.</summary>
    public void Advance()
    {
        Animator?.SetInt(AttackVariable, 0);
        EnemyFlight.Tour.Start();
    }
}
