namespace Vantorix.Game;

/// <summary>What an enemy has sent out against the ship: skills can trace it back, and take it away.</summary>
public interface IDealDamageable
{
    Enemy? Source { get; }
    GameObject GameObject { get; }
    Transform mTransform { get; }
    void Despawn();
    void Des();
}
