namespace Vantorix.Game;

/// <summary>
/// The gun of an enemy that tours a list of points. Its attack fires once, and then sends the enemy to the next point.
/// </summary>
public partial class TourEnemyGun : Component
{
    public LinearShot? GunShot;
    public Animator? Animator;
    public EnemyFlight EnemyFlight = null!;

    /// <summary>
    /// Starts the animation of the attack (1), which then calls the other two methods, or ends it (0).
    /// </summary>
    public void SetAttackState(int state) => Animator?.SetInt("Attack", state);

    public void Next()
    {
        SetAttackState(0);
        EnemyFlight.MoveToNextPoint();
    }

    public void StartShot() => GunShot?.FireShot();
}
