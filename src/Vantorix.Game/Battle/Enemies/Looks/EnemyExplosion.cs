namespace Vantorix.Game;

/// <summary>The explosion of a large enemy. For a boss it is repeated over two seconds.</summary>
public partial class EnemyExplosion : Component
{
    /// <summary>The explosion that all enemies share. It has a cached object of its own.</summary>
    const string SharedExplosion = "Explosion";

    /// <summary>Empty for no explosion.</summary>
    public string ExplosionTemplate = SharedExplosion;

    /// <summary>Whether an explosion of another kind comes from a pool.</summary>
    public bool ShouldPool;
    public bool IsBoss;

    bool IsShared => ExplosionTemplate == SharedExplosion;

    bool IsPooled => !IsShared && (ShouldPool || ExplosionTemplate == "EnemyDeath");

    public void Explode()
    {
        if (ExplosionTemplate == "")
            return;
        if (IsPooled)
            BattlePool.Spawn(ExplosionTemplate, Transform.Position, Transform.Rotation);
        else
            ShowExplosion();
        if (IsBoss)
        {
            CallLater(nameof(ShowExplosion), 1);
            CallLater(nameof(ShowExplosion), 2);
        }
    }

    public void ShowExplosion()
    {
        if (IsShared)
            Explosions.Play(ExplosionTemplate, Transform.Position);
        else
            Templates.Create(ExplosionTemplate, Transform.Position, Transform.Rotation);
    }
}
