namespace Vantorix.Game;

/// <summary>Lets the mode's skills act on an enemy or a rock.</summary>
[Unbuilt("the roguelite mode")]
public partial class UniverseXImpact : Component
{
    public static Action<Transform, Enemy>? _OnEnemyDie;

    public Stone? stone;

    public void Initialize(Enemy enemy, EnemyFly? enemyFly) { }

    /// <summary>True when the projectile flies on.</summary>
    public bool PenetrateImpact(BulletController projectile, Transform node) => false;
}
