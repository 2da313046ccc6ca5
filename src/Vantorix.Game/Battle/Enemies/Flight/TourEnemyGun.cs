namespace Vantorix.Game;

/// <summary>
/// The gun of an enemy that tours a list of points. Its attack fires once, and then sends the enemy to the next point.
/// </summary>
public partial class TourEnemyGun : Component
{
    public LinearShot? GunShot;
    public Animator? Animator;
    public EnemyFlight EnemyFlight = null!;

    public void SetAttackState(int index) => Animator?.SetInt("Attack", index);

    public void Next()
    {
        SetAttackState(0);
        EnemyFlight.MoveToNextPoint();
    }

    public void StartShot() => GunShot?.FireShot();
}
