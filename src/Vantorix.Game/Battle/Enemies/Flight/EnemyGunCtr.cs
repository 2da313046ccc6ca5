namespace Vantorix.Game;

/// <summary>
/// The gun of an enemy that tours a list of points. Its attack fires once, and then sends the enemy to the next point.
/// </summary>
public partial class EnemyGunCtr : Component
{
    public SkarvelLinearShot? patternShot;
    public Animator? anim;
    public EnemyFly enemFly = null!;

    public void SetAnim(int index) => anim?.SetInt("Attack", index);

    public void Next()
    {
        SetAnim(0);
        enemFly.MoveTele();
    }

    public void StartShot() => patternShot?.Shot();
}
