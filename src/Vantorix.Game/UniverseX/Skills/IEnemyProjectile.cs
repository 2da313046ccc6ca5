namespace Vantorix.Game;

/// <summary>
/// Something that an enemy has fired at the ship. Skills can find out which enemy it was, and remove the projectile.
/// </summary>
public interface IEnemyProjectile
{
    Enemy? Source { get; }
    GameObject GameObject { get; }
    Transform OwnTransform { get; }
    void Despawn();
}
